/*
 * Keeps whole flashcards in a map by id and passes each deletion on to the in-memory skeletons.
 * Which studysets a card belongs to is read from the card's own studysetIds, so the id given to
 * insertItem is not used.
 */
import { Injectable, inject } from '@angular/core';
import { Flashcard } from '@/models/flashcard';
import { FlashcardsRepository } from './flashcards.repository';
import { InMemoryFlashcardSkeletonsRepository } from './in-memory-flashcard-skeletons.repository';

/** Stands in for the device's database: in tests, and in a browser, which has none. */
@Injectable({ providedIn: 'root' })
export class InMemoryFlashcardsRepository extends FlashcardsRepository {
  private readonly skeletons = inject(InMemoryFlashcardSkeletonsRepository);
  private readonly byId = new Map<number, Flashcard>();

  async getFlashcardsByIds(ids: readonly number[]): Promise<Flashcard[]> {
    // The result follows the order of the ids asked for, and unknown ids are left out.
    return ids.map((id) => this.byId.get(id)).filter((flashcard) => !!flashcard);
  }
  async insertItem(_studysetId: number, flashcard: Flashcard): Promise<Flashcard> {
    this.byId.set(flashcard.id, flashcard);
    return flashcard;
  }
  async updateItem(flashcard: Flashcard): Promise<Flashcard> {
    if (this.byId.has(flashcard.id)) this.byId.set(flashcard.id, flashcard);
    return flashcard;
  }
  async deleteFlashcard(id: number): Promise<void> {
    // An unknown id throws before the skeletons are touched.
    if (!this.byId.delete(id)) throw new Error(`No flashcard with flashcardId ${id} found in database`);
    this.skeletons.deleteItem(id);
  }
  async removeAllFlashcardsForStudyset(studysetId: number): Promise<void> {
    for (const { id, studysetIds } of this.byId.values())
      if (studysetIds.every((other) => other === studysetId)) await this.deleteFlashcard(id);
  }
  protected async updateFlashcardMappings(): Promise<void> {
    // Here a card itself says where it belongs.
  }
  protected async getNextOfflineId(): Promise<number> {
    // Offline ids are negative and count downwards: keys 12 and -3 give -4. The 0 makes an empty
    // map start at -1.
    return Math.min(0, ...this.byId.keys()) - 1;
  }
}
