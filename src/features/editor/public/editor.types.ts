import { CameraSource } from '@capacitor/camera';
import { FlashcardEditData } from '@/models/flashcard-edit';
import { FlashcardImage } from '@/models/flashcard-image';

/** Which set of features a rich-text editor has. */
export const RichtextEditorType = { FLASHCARD: 'flashcard', SUMMARY: 'summary' } as const;
export type RichtextEditorType = (typeof RichtextEditorType)[keyof typeof RichtextEditorType];

/** One image of one text field. It lies beside the text, and joins its HTML when the card is saved. */
export interface LocalFlashcardImage {
  readonly flashcardImageId: number;
  /** Ties the image to its place in the HTML. */
  readonly localID: number;
  /** Where it can be shown from. */
  readonly source: string;
  /** The strokes of a sketch, else empty. */
  readonly xfdfString: string;
}

/** An image together with the data that was sent, which the device keeps as well. */
export interface UploadedFlashcardImageInfo {
  readonly flashcardImage: FlashcardImage;
  readonly blob: Blob;
}

export interface FlashcardImageUploadedEvent {
  readonly newImage: LocalFlashcardImage;
  readonly blob: Blob;
  readonly cameraSource?: CameraSource;
  readonly isSketch: boolean;
}

/** What the editor hands to the page that saves it. */
export interface CreateOrUpdateFlashcardPayload extends FlashcardEditData {
  readonly previousTagIds: readonly number[];
  readonly uploadedFlashcardImageInfos: readonly UploadedFlashcardImageInfo[];
  readonly deletedFlashcardImageIds: readonly number[];
}
