import { Injectable } from '@angular/core';
import { Flashcard } from '@/models/flashcard';
import { FlashcardImageFileInfo } from '@/models/flashcard-image';
import { FlashcardImageRepository } from './flashcard-image.repository';

/** Stands in for the device's database: in tests, and in a browser, which has none. It leaves the texts alone. */
@Injectable({ providedIn: 'root' })
export class InMemoryFlashcardImageRepository extends FlashcardImageRepository {
  private readonly byImageId = new Map<number, FlashcardImageFileInfo>();

  async setFlashcardImageFileInfosForSingleFlashcard(flashcard: Flashcard): Promise<Flashcard> {
    const fileInfos = flashcard.flashcardImages.map(({ id }) => this.byImageId.get(id)).filter((info) => !!info);
    return fileInfos.length ? { ...flashcard, flashcardImageFileInfos: fileInfos } : flashcard;
  }
  async saveToDatabase(fileInfo: FlashcardImageFileInfo): Promise<void> {
    this.byImageId.set(fileInfo.flashcardImageId, fileInfo);
  }
  async deleteFlashcardImageWithId(id: number): Promise<void> {
    this.byImageId.delete(id);
  }
}
