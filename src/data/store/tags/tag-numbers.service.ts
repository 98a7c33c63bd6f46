import { Injectable, inject } from '@angular/core';
import { uniqueElements } from '@/core/util/lists';
import { Flashcard } from '@/models/flashcard';
import { TagFlashcardUpdate } from './tag-counts';
import { TagsStoreFacade } from './tags-store.facade';

type TagsOfFlashcard = Pick<Flashcard, 'tagIds' | 'communityAppliedTagIds'>;

/** Keeps right how many flashcards carry a tag, so that no change of a card needs the tags fetched again. */
@Injectable({ providedIn: 'root' })
export class TagNumbersService {
  private readonly tagsStoreFacade = inject(TagsStoreFacade);

  onFlashcardCreated(studysetId: number, tagIds: readonly number[]): void {
    this.onFlashcardUpdated(studysetId, { newTagIds: tagIds });
  }
  onFlashcardRemoved(studysetId: number, tagIds: readonly number[], communityAppliedTagIds: readonly number[]): void {
    this.onFlashcardsRemoved(studysetId, [{ tagIds, communityAppliedTagIds }]);
  }
  onFlashcardsRemoved(studysetId: number, flashcards: readonly TagsOfFlashcard[]): void {
    this.onFlashcardUpdated(
      studysetId,
      flashcards.map(({ tagIds, communityAppliedTagIds }) => ({
        previousTagIds: uniqueElements([...tagIds, ...communityAppliedTagIds]),
      })),
    );
  }
  onFlashcardUpdated(studysetId: number, update: TagFlashcardUpdate | readonly TagFlashcardUpdate[]): void {
    this.tagsStoreFacade.applyTagsFlashcardCountUpdate(studysetId, update);
  }
}
