import { Injectable, inject } from '@angular/core';
import { MessageService } from '@/core/bus/message.service';
import { uniqueElements } from '@/core/util/lists';
import { Flashcard } from '@/models/flashcard';
import { FlashcardSelectionInfo } from '@/models/flashcard-selection-info';
import { StudysetNumbersService } from '@/data/store/studysets/studyset-numbers.service';
import { TagNumbersService } from '@/data/store/tags/tag-numbers.service';
import type { StudysetPlace } from '@/data/device/offline-actions.repository';

type Tagged = Pick<Flashcard, 'tagIds'>;

/**
 * What follows from cards that came, went or moved: the counts of studysets and tags, and news for open lists. Whatever
 * goes through `FlashcardsProxyService` tells it by itself.
 */
@Injectable({ providedIn: 'root' })
export class FlashcardChangesService {
  private readonly messageService = inject(MessageService);
  private readonly studysetNumbersService = inject(StudysetNumbersService);
  private readonly tagNumbersService = inject(TagNumbersService);

  /** By the user, who may make many in a row: the editor tells the lists when it is left. */
  onCreated(studyset: StudysetPlace, flashcard: Flashcard, { tagIds }: Tagged): void {
    this.studysetNumbersService.incrementFlashcardsCount(studyset);
    this.tagNumbersService.onFlashcardCreated(studyset.id, tagIds);
    this.messageService.sendOnFlashcardCreated(flashcard);
  }

  /** By the server, without a request for each card. */
  onGenerated(studyset: StudysetPlace, amount: number): void {
    this.studysetNumbersService.incrementFlashcardsCount(studyset, amount);
    this.tellLists(studyset);
  }

  onTagsChanged({ id }: StudysetPlace, { tagIds, communityAppliedTagIds }: Flashcard, changed: Tagged): void {
    this.tagNumbersService.onFlashcardUpdated(id, {
      previousTagIds: uniqueElements([...tagIds, ...communityAppliedTagIds]),
      newTagIds: uniqueElements([...changed.tagIds, ...communityAppliedTagIds]),
    });
  }

  /** They stay where they were, too. */
  onLinked({ id, parentId }: StudysetPlace, flashcards: readonly FlashcardSelectionInfo[], amount: number): void {
    const knownToParent = flashcards.filter(({ studysetIds }) => parentId && studysetIds.includes(parentId)).length;
    this.studysetNumbersService.incrementFlashcardsCount({ id }, amount);
    if (parentId)
      this.studysetNumbersService.incrementFlashcardsCount({ id: parentId }, Math.max(amount - knownToParent, 0));
    this.tellLists({ id, parentId });
  }

  onMoved(source: StudysetPlace, destination: StudysetPlace, flashcards: readonly FlashcardSelectionInfo[]): void {
    // A studyset counts the cards of its subtopics, too: what stays below it does not change its count
    const staysInRoot = (source.parentId || source.id) === (destination.parentId || destination.id);
    if (!staysInRoot || source.parentId)
      this.studysetNumbersService.decrementFlashcardsCountBy(source, flashcards, { onlyUpdateSelf: staysInRoot });
    if (!staysInRoot || destination.parentId)
      this.studysetNumbersService.incrementFlashcardsCount(destination, flashcards.length, !staysInRoot);
    this.tagNumbersService.onFlashcardsRemoved(source.id, flashcards);
    this.tellLists(destination);
  }

  onDeleted(studyset: StudysetPlace, flashcards: readonly FlashcardSelectionInfo[]): void {
    this.studysetNumbersService.decrementFlashcardsCountBy(studyset, flashcards);
    this.tagNumbersService.onFlashcardsRemoved(studyset.id, flashcards);
    const flashcardIds = flashcards.map(({ flashcardId }) => flashcardId);
    this.messageService.sendOnDeletedFlashcards({ studysetId: studyset.id, flashcardIds });
  }

  private tellLists({ id, parentId }: StudysetPlace): void {
    this.messageService.sendOnAddedFlashcards({ studysetIds: parentId ? [id, parentId] : [id] });
  }
}
