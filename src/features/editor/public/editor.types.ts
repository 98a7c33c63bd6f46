import { CameraSource } from '@capacitor/camera';
import { FlashcardEditData } from '@/models/flashcard-edit';
import { FlashcardImage, LocalFlashcardImage } from '@/models/flashcard-image';

export type { LocalFlashcardImage };

/** Which set of features a rich-text editor has. */
export const RichtextEditorType = { FLASHCARD: 'flashcard', SUMMARY: 'summary' } as const;
export type RichtextEditorType = (typeof RichtextEditorType)[keyof typeof RichtextEditorType];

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
  readonly uploadedFlashcardImageInfos: readonly UploadedFlashcardImageInfo[];
  readonly deletedFlashcardImageIds: readonly number[];
}
