import { mapperOf, readList } from '@/core/util/key-mapping';

/** A picture, sketch or formula in a text of a flashcard. */
export interface FlashcardImage {
  readonly id: number;
  /** Chosen when it was uploaded: the texts name the image by it, in the attribute `localid`. */
  readonly localId: number;
  /** Where it can be loaded from, for a while. */
  readonly source: string;
  readonly flashcardId?: number;
  /** The strokes of a sketch, to edit it again. */
  readonly xfdfString?: string;
  /** The source of a formula. */
  readonly mathml?: string;
  readonly width?: number;
  readonly imageString?: string;
}

const FlashcardImageMapper = mapperOf<FlashcardImage>({
  id: 'id',
  localId: 'localID',
  source: 'presigned_url',
  flashcardId: 'flashcardinfo',
  xfdfString: 'xfdfString',
  mathml: 'math_ml',
  width: 'width',
  imageString: 'image_string',
});

export const FlashcardImage = {
  ...FlashcardImageMapper,
  listFromJson: (json: unknown): FlashcardImage[] => readList(json, FlashcardImageMapper.fromJson),
};

/** One image of one text field of the editor. It lies beside the text, and joins its HTML when the card is saved. */
export interface LocalFlashcardImage {
  readonly flashcardImageId: number;
  /** Ties the image to its place in the HTML. */
  readonly localID: number;
  /** Where it can be shown from. */
  readonly source: string;
  /** The strokes of a sketch, else empty. */
  readonly xfdfString: string;
}

/** An image of a flashcard as the device keeps it. */
export interface FlashcardImageFileInfo {
  readonly flashcardImageId: number;
  readonly localID: number;
  readonly flashcardId: number;
  readonly fileName: string;
  /** Below the app's data directory. */
  readonly relativePath: string;
  readonly xfdfString?: string;
}

export const FlashcardImageFileInfo = mapperOf<FlashcardImageFileInfo>({
  flashcardImageId: 'flashcard_image_id',
  localID: 'local_id',
  flashcardId: 'flashcard_id',
  fileName: 'file_name',
  relativePath: 'relative_path',
  xfdfString: 'xfdfString',
});

/** One that a card was given to show it by. */
export interface StoredFlashcardImage extends FlashcardImageFileInfo {
  /** Where the app can load the file from, until its next start. */
  readonly source: string;
}
