/*
 * Keeps one skeleton per flashcard in a map and finds those of a studyset through the studyset ids
 * that each skeleton carries. The studysets repository supplies the subtopics, so a query for a
 * parent covers their cards, too. InMemoryFlashcardsRepository calls deleteItem to keep this map
 * in step with its own.
 */
import { Injectable, inject } from '@angular/core';
import { FlashcardSkeleton } from '@/models/flashcard-skeleton';
import { FlashcardSkeletonsRepository } from './flashcard-skeletons.repository';
import { StudysetsRepository } from './studysets.repository';

/** Stands in for the device's database: in tests, and in a browser, which has none. */
@Injectable({ providedIn: 'root' })
export class InMemoryFlashcardSkeletonsRepository extends FlashcardSkeletonsRepository {
  private readonly studysetsRepository = inject(StudysetsRepository);
  private readonly byFlashcardId = new Map<number, FlashcardSkeleton>();

  async getFlashcardSkeletons(studysetId: number): Promise<FlashcardSkeleton[]> {
    const subtopics = await this.studysetsRepository.getSubtopicsForStudyset(studysetId);
    const ids = new Set([studysetId, ...subtopics.map(({ id }) => id)]);
    // Filtering the stored skeletons, rather than collecting them per studyset, returns a card
    // once even if it belongs to both the parent and a subtopic.
    return [...this.byFlashcardId.values()].filter(({ studysetIds }) => studysetIds.some((id) => ids.has(id)));
  }
  async updateItem(skeleton: FlashcardSkeleton): Promise<FlashcardSkeleton> {
    // An unknown skeleton is not added, yet the caller gets it back all the same.
    if (this.byFlashcardId.has(skeleton.flashcardId)) await this.insertItem(skeleton);
    return skeleton;
  }
  async updateItems(skeletons: readonly FlashcardSkeleton[]): Promise<readonly FlashcardSkeleton[]> {
    return Promise.all(skeletons.map((skeleton) => this.updateItem(skeleton)));
  }
  async updateStudysetIdsProperty(sourceId: number, targetId: number, flashcardIds: readonly number[]): Promise<void> {
    for (const skeleton of flashcardIds.map((id) => this.byFlashcardId.get(id)).filter((found) => !!found)) {
      // Only the source id is exchanged: moving from 4 to 9 turns [4, 7] into [9, 7]. The skeleton
      // is copied, so objects handed out earlier keep their old ids.
      const studysetIds = skeleton.studysetIds.map((id) => (id === sourceId ? targetId : id));
      await this.insertItem({ ...skeleton, studysetIds });
    }
  }
  /** As the database does when the card goes. */
  deleteItem(flashcardId: number): void {
    this.byFlashcardId.delete(flashcardId);
  }
  protected async insertItem(skeleton: FlashcardSkeleton): Promise<void> {
    this.byFlashcardId.set(skeleton.flashcardId, skeleton);
  }
}
