import { ModelUpdateBuilder } from '@/core/util/model-update-builder';
import { KeyMapping, mapperOf, readList } from '@/core/util/key-mapping';
import { SharedState } from './shared-state';

/** How far the server is with a document. The values are the server's. */
export const SlidesetStatus = {
  WAITING_FOR_UPLOAD: 'WAITING_FOR_UPLOAD',
  CONVERTING: 'CONVERTING',
  /** Can be opened already. */
  PROCESSING: 'PROCESSING',
  SUCCESS: 'SUCCESS',
  ERROR_WITH_UPLOAD: 'ERROR_WITH_UPLOAD',
  ERROR_WITH_CONVERSION: 'ERROR_WITH_CONVERSION',
  ERROR_WITH_PASSWORD: 'ERROR_WITH_PASSWORD',
  ERROR_WITH_PROCESSING: 'ERROR_WITH_PROCESSING',
} as const;
export type SlidesetStatus = (typeof SlidesetStatus)[keyof typeof SlidesetStatus];

/** Where a file goes, outside the backend. */
export interface PresignedPost {
  readonly url: string;
  /** Sent before the file, in this order. */
  readonly fields: Readonly<Record<string, string>>;
}

/** A document in a studyset: one PDF file. */
export interface Slideset {
  readonly id: number;
  readonly name: string;
  /** Address of the file, for a limited time. */
  readonly source?: string;
  /** Every studyset that holds it. */
  readonly studysetIds: readonly number[];
  readonly userCount?: number;
  readonly password?: string;
  readonly fileSize?: number;
  /** How many pages it has. */
  readonly slidesCount?: number;
  /** The page at which the user last closed it. */
  readonly currentSlide?: number;
  readonly flashcardCount?: number;
  /** Address of a preview, once the server has one. */
  readonly thumbnail?: string;
  readonly sharedState?: SharedState;
  readonly lastUsed?: string;
  readonly status?: SlidesetStatus;
  /** Was a PDF from the start. */
  readonly isConverted?: boolean;
  /** The server has this very file already. */
  readonly isReuploaded?: boolean;
  /** Only in the answer that creates it. */
  readonly presignedPost?: PresignedPost;
}

export const SlidesetKeyMapping: KeyMapping<Slideset> = {
  id: 'id',
  name: 'name',
  source: 'presigned_url',
  studysetIds: 'studysets',
  userCount: 'user_count',
  password: 'password',
  fileSize: 'file_size',
  slidesCount: 'slides_count',
  currentSlide: 'current_slide',
  flashcardCount: 'flashcards',
  thumbnail: 'thumbnail_url',
  sharedState: 'shared',
  lastUsed: 'last_used',
  status: 'status',
  isConverted: 'is_converted',
  isReuploaded: 'is_reuploaded',
  presignedPost: 'presigned_post',
};

const SlidesetMapper = mapperOf<Slideset>(SlidesetKeyMapping);

export const Slideset = {
  ...SlidesetMapper,
  listFromJson: (json: unknown): Slideset[] => readList(json, SlidesetMapper.fromJson),
};

/** Cannot be opened yet. */
export function isSlidesetInProgress({ status }: Slideset): boolean {
  return status === SlidesetStatus.WAITING_FOR_UPLOAD || status === SlidesetStatus.CONVERTING;
}

const THUMBNAIL_FALLBACKS = 8;

/** For documents without a preview; neighbours differ when they are counted through. */
export function getSlidesetThumbnailFallback(index: number): string {
  return `assets/documents/svgs/thumbnail_fallbacks/fallback_0${index % THUMBNAIL_FALLBACKS}.svg`;
}

export class SlidesetUpdateBuilder extends ModelUpdateBuilder<Slideset> {
  constructor(slideset: Slideset) {
    super(SlidesetKeyMapping, slideset);
  }

  get slideset(): Slideset {
    return this.instance as Slideset;
  }

  name(name: string): this {
    return this.setKeyInBodyAndInstance('name', name);
  }
  password(password: string): this {
    return this.setKeyInBodyAndInstance('password', password);
  }
  currentSlide(page: number): this {
    return this.setKeyInBodyAndInstance('currentSlide', page);
  }
  slidesCount(count: number): this {
    return this.setKeyInBodyAndInstance('slidesCount', count);
  }
  source(address: string): this {
    return this.setInInstance('source', address);
  }

  // The screen takes these from the server's answer

  lastUsed(time: string): this {
    return this.setInBody('lastUsed', time);
  }
  sharedState(sharedState: SharedState): this {
    return this.setInBody('sharedState', sharedState);
  }
}
