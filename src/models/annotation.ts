import { Json, KeyMapping, isList, mapperOf, readList } from '@/core/util/key-mapping';
import { ModelUpdateBuilder } from '@/core/util/model-update-builder';

/** Something drawn or written on a page of a document, as all clients of the server read it. */
export interface Annotation {
  readonly id: number;
  readonly slideId: number;
  /** The XFDF element of this one annotation. */
  readonly xfdfString: string;
  /** By which viewers know it. */
  readonly tronID: string;
}

const AnnotationKeyMapping: KeyMapping<Annotation> = {
  id: 'id',
  slideId: 'slide_id',
  xfdfString: 'xfdfString',
  tronID: 'tronID',
};

const { fromJson } = mapperOf<Annotation>(AnnotationKeyMapping);

export const Annotation = {
  fromJson,
  listFromJson: (json: unknown): Annotation[] =>
    readList(isList(json) ? json : (json as Json)['annotations'], fromJson),
};

export class AnnotationUpdateBuilder extends ModelUpdateBuilder<Annotation> {
  constructor(annotation: Annotation) {
    super(AnnotationKeyMapping, annotation);
  }

  get annotation(): Annotation {
    return this.instance as Annotation;
  }

  xfdfString(xfdfString: string): this {
    return this.setKeyInBodyAndInstance('xfdfString', xfdfString);
  }
}
