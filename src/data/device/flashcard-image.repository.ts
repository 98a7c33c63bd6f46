import { Injectable } from '@angular/core';
import { Flashcard } from '@/models/flashcard';
import { FlashcardImageFileInfo } from '@/models/flashcard-image';
import { fromDeviceDatabase } from './device-database';

/** The images that the device keeps as files. */
@Injectable({ providedIn: 'root', useFactory: () => fromDeviceDatabase(FlashcardImageRepository) })
export abstract class FlashcardImageRepository {
  /** Points the texts of the card to the files; a card without any comes back as it is. */
  abstract setFlashcardImageFileInfosForSingleFlashcard(flashcard: Flashcard): Promise<Flashcard>;
  abstract saveToDatabase(fileInfo: FlashcardImageFileInfo): Promise<void>;
  /** The file goes, too. */
  abstract deleteFlashcardImageWithId(id: number): Promise<void>;

  async setFlashcardImageFileInfosForFlashcards(flashcards: readonly Flashcard[]): Promise<Flashcard[]> {
    return Promise.all(flashcards.map((flashcard) => this.setFlashcardImageFileInfosForSingleFlashcard(flashcard)));
  }
}
