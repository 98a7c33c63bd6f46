import { ModelUpdateBuilder } from '@/core/util/model-update-builder';
import { Json, KeyMapping, fromJsonWithKeyMapping, mapperOf, readList } from '@/core/util/key-mapping';
import { AiGeneratedSource } from './ai-generated-source';
import { SharedState } from './shared-state';

/** A part of a note, as HTML in the form that `normalizeElementText` gives. */
export interface SummaryElement {
  readonly id: number;
  readonly text: string;
  /** The document and the page that it was made from. */
  readonly slidesetId?: number;
  readonly slideId?: number;
}

/** An image of a note. The HTML names it by its id, never by its address. */
export interface SummaryImage {
  readonly id: number;
  /** Address of the file, for a limited time. */
  readonly source: string;
  readonly slidesetId?: number;
  readonly width?: number;
  /** What a sketch was drawn from. */
  readonly xfdfString?: string;
  /** What a formula was set from. */
  readonly mathml?: string;
}

/** A note in a studyset; in those of the makers an explanation. */
export interface Summary {
  readonly created?: string;
  readonly documentSummary?: unknown;
  readonly name: string;
  readonly id: number;
  readonly pageCount?: number;
  readonly professorVote?: number;
  readonly sharedState?: SharedState;
  readonly summaryElements: readonly SummaryElement[];
  /** Ids of the elements. */
  readonly summaryElementsOrder: readonly number[];
  readonly summaryImages: readonly SummaryImage[];
  readonly updated?: string;
  /** Name of the template that it was made from. */
  readonly template?: string;
  /** The first words, without markup. */
  readonly preview?: string;
  readonly isCreator?: boolean;
  readonly aiGeneratedSource?: AiGeneratedSource;
  readonly hasSeoMapping?: boolean;
  readonly lastEditedAt?: string;
  readonly lastEditedBy?: string;
  /** How long somebody else keeps it locked, and who. */
  readonly editUntil?: string;
  readonly editUntilBy?: string;
  readonly hasPublishedSeoMapping?: boolean;
}

export const SummaryKeyMapping: KeyMapping<Summary> = {
  created: 'created',
  documentSummary: 'document_summary',
  name: 'name',
  id: 'id',
  pageCount: 'page_count',
  professorVote: 'professor_vote',
  sharedState: 'shared',
  summaryElements: 'summary_elements',
  summaryElementsOrder: 'summary_elements_order',
  summaryImages: 'summary_images',
  updated: 'updated',
  template: 'template',
  preview: 'preview',
  isCreator: 'is_creator',
  aiGeneratedSource: 'ai_generated',
  hasSeoMapping: 'has_seo_mapping',
  lastEditedAt: 'last_edited',
  lastEditedBy: 'last_edited_by_email',
  editUntil: 'edit_until',
  editUntilBy: 'edit_until_by',
  hasPublishedSeoMapping: 'has_published_seo_mapping',
};

const SummaryElementMapper = mapperOf<SummaryElement>({
  id: 'id',
  text: 'text',
  slidesetId: 'slideset_id',
  slideId: 'slide_id',
});
export const SummaryElement = {
  fromJson: SummaryElementMapper.fromJson,
  listFromJson: (json: unknown): SummaryElement[] => readList(json ?? [], SummaryElementMapper.fromJson),
};

const SummaryImageMapper = mapperOf<SummaryImage>({
  id: 'id',
  source: 'presigned_url',
  slidesetId: 'slideset',
  width: 'width',
  xfdfString: 'xfdfString',
  mathml: 'math_ml',
});
export const SummaryImage = {
  fromJson: SummaryImageMapper.fromJson,
  listFromJson: (json: unknown): SummaryImage[] => readList(json ?? [], SummaryImageMapper.fromJson),
};

function fromJson(json: Json): Summary {
  return fromJsonWithKeyMapping<Summary>({
    json,
    keyMapping: SummaryKeyMapping,
    overrides: {
      summaryElements: SummaryElement.listFromJson(json['summary_elements']),
      summaryImages: SummaryImage.listFromJson(json['summary_images']),
    },
    fallbacks: { summaryElementsOrder: [] },
  });
}
export const Summary = { fromJson, listFromJson: (json: unknown): Summary[] => readList(json, fromJson) };

/** The note that belongs to a document. */
export interface SlidesetSummary extends Pick<Summary, 'summaryElements' | 'summaryImages'> {
  readonly isCreator: true;
}
export const SlidesetSummary = {
  fromJson: (json: Json): SlidesetSummary => ({
    summaryElements: SummaryElement.listFromJson(json['summary_elements']),
    summaryImages: SummaryImage.listFromJson(json['summary_images']),
    isCreator: true,
  }),
};

export interface SummaryElementDiff {
  readonly summaryElement: SummaryElement;
  readonly hasChanged: boolean;
}

export class SummaryUpdateBuilder extends ModelUpdateBuilder<Summary> {
  constructor(summary: Summary) {
    super(SummaryKeyMapping, summary);
  }

  get summary(): Summary {
    return this.instance as Summary;
  }

  name(name: string): this {
    return this.setKeyInBodyAndInstance('name', name);
  }
  pageCount(pageCount: number): this {
    return this.setKeyInBodyAndInstance('pageCount', pageCount);
  }
  sharedState(sharedState: SharedState): this {
    return this.setInBody('sharedState', sharedState);
  }
  editedStatus({ editUntil, editUntilBy }: Pick<Summary, 'editUntil' | 'editUntilBy'>): this {
    return this.setInBody('editUntil', editUntil).setInBody('editUntilBy', editUntilBy);
  }
}

/** Says in the editor which element a block belongs to. Never stored. */
export const ELEMENT_ID_ATTRIBUTE = 'elementid';

export function stripElementIds(html: string): string {
  return html.replace(/(\s?)\belementid="\d+"(\s?)/gi, (_, before: string, after: string) =>
    before && after ? ' ' : '',
  );
}

/** Addresses of images last for a limited time only. Pictures that come with the app keep theirs. */
export function stripImageSources(html: string): string {
  return html.replace(/<img[^<>]*>/gi, (tag) =>
    tag.replace(/\ssrc="[^\s"]*"/i, (source) => (source.includes('assets') ? source : '')),
  );
}

/** The form in which the text of an element is stored and compared. */
export function normalizeElementText(html: string): string {
  return stripElementIds(stripImageSources(html));
}
