/*
 * Reads slides from the backend's JSON and builds changes of a single slide. The mapper and the
 * update builder share one key mapping, so a renamed backend key has to be changed in one place
 * only. The rating state is the one field with a setter here.
 */
import { KeyMapping, mapperOf, readList } from '@/core/util/key-mapping';
import { ModelUpdateBuilder } from '@/core/util/model-update-builder';
import { FeedbackState } from './feedback-state';

/** One page of a document. */
export interface Slide {
  readonly id: number;
  readonly slidesetId: number;
  readonly state: FeedbackState;
  /** Counted from 1. */
  readonly slideNumber: number;
}

const SlideKeyMapping: KeyMapping<Slide> = {
  id: 'id',
  slidesetId: 'slideset_id',
  state: 'state',
  slideNumber: 'slide_number',
};

const SlideMapper = mapperOf<Slide>(SlideKeyMapping, { state: FeedbackState.UNRATED });

export const Slide = {
  ...SlideMapper,
  listFromJson: (json: unknown): Slide[] => readList(json, SlideMapper.fromJson),
};

export class SlideUpdateBuilder extends ModelUpdateBuilder<Slide> {
  constructor(slide: Slide) {
    super(SlideKeyMapping, slide);
  }

  get slide(): Slide {
    return this.instance as Slide;
  }

  /**
   * Returns the builder, so that calls can be chained.
   */
  state(state: FeedbackState): this {
    return this.setKeyInBodyAndInstance('state', state);
  }
}
