import { FlashcardImage, LocalFlashcardImage } from '@/models/flashcard-image';
import { FlashcardImageUploadedEvent, UploadedFlashcardImageInfo } from '../public/editor.types';

interface ImageChanges {
  /** All that the card has from now on. */
  readonly flashcardImages: readonly FlashcardImage[];
  readonly uploadedFlashcardImageInfos: readonly UploadedFlashcardImageInfo[];
  readonly deletedFlashcardImageIds: readonly number[];
}

/**
 * Knows which images a card has gained and lost, whichever way: a sketch that was drawn anew, or a hint that was removed,
 * takes its image along without a word.
 */
export class FlashcardImageTracker {
  private readonly shownIds = new Set<number>();
  private readonly uploads: UploadedFlashcardImageInfo[] = [];

  constructor(private readonly storedImages: readonly FlashcardImage[] = []) {}

  onUploaded({ newImage, blob }: FlashcardImageUploadedEvent): void {
    this.onShown([newImage]);
    this.uploads.push({ flashcardImage: toFlashcardImage(newImage), blob });
  }
  /** Each time the images of a field change. */
  onShown(images: readonly LocalFlashcardImage[]): void {
    for (const { flashcardImageId } of images) this.shownIds.add(flashcardImageId);
  }

  /** Takes the images of all fields. What no field has ever shown stays with the card. */
  getChanges(shownImages: readonly LocalFlashcardImage[]): ImageChanges {
    const ids = new Set(shownImages.map(({ flashcardImageId }) => flashcardImageId));
    const keptImages = this.storedImages.filter(({ id }) => ids.has(id) || !this.shownIds.has(id));
    const keptIds = new Set(keptImages.map(({ id }) => id));
    const newImages = shownImages.filter(({ flashcardImageId }) => !keptIds.has(flashcardImageId));
    return {
      flashcardImages: [...keptImages, ...newImages.map(toFlashcardImage)],
      uploadedFlashcardImageInfos: this.uploads.filter(({ flashcardImage }) => ids.has(flashcardImage.id)),
      deletedFlashcardImageIds: [...this.shownIds].filter((id) => !ids.has(id)),
    };
  }
}

function toFlashcardImage({ flashcardImageId, localID, source, xfdfString }: LocalFlashcardImage): FlashcardImage {
  return { id: flashcardImageId, localId: localID, source, xfdfString };
}
