import { Injectable, inject } from '@angular/core';
import { AuthStore } from '@/core/auth/auth.store';
import { FeedbackState } from '@/models/feedback-state';
import { Flashcard } from '@/models/flashcard';
import { FlashcardFactory } from '@/models/flashcard.factory';
import { FlashcardImage } from '@/models/flashcard-image';
import { Studyset } from '@/models/studyset';
import { fromDeviceDatabase } from './device-database';
import { FlashcardSkeletonsRepository } from './flashcard-skeletons.repository';
import { OfflineFlashcardEdit } from './offline-action';
import { OfflineActionsService, StudysetPlace } from './offline-actions.service';

/**
 * The flashcards of the studysets that are kept on the device. One card can belong to several of them. What is changed
 * offline is recorded for the next synchronisation; make one card at a time, or two get the same id.
 */
@Injectable({ providedIn: 'root', useFactory: () => fromDeviceDatabase(FlashcardsRepository) })
export abstract class FlashcardsRepository {
  private readonly flashcardSkeletonsRepository = inject(FlashcardSkeletonsRepository);
  private readonly offlineActionsService = inject(OfflineActionsService);
  private readonly authStore = inject(AuthStore);

  /** In the order of the ids; those that the device lacks are left out. */
  abstract getFlashcardsByIds(ids: readonly number[]): Promise<Flashcard[]>;
  /** Adds the card to the studyset, and replaces what the device knew of it. */
  abstract insertItem(studysetId: number, flashcard: Flashcard): Promise<Flashcard>;
  /** Changes nothing when the device lacks the card. */
  abstract updateItem(flashcard: Flashcard): Promise<Flashcard>;
  /** Takes the card out of every studyset, with its images. Rejects when the device lacks it. */
  abstract deleteFlashcard(id: number): Promise<void>;
  /** Cards that other studysets hold as well stay with those. */
  abstract removeAllFlashcardsForStudyset(studysetId: number): Promise<void>;
  protected abstract updateFlashcardMappings(
    sourceStudysetId: number,
    targetStudysetId: number,
    ids: readonly number[],
  ): Promise<void>;
  /** -1, or one below the lowest id that the device has. */
  protected abstract getNextOfflineId(): Promise<number>;

  async createFlashcardOffline(studyset: StudysetPlace, newFlashcard: OfflineFlashcardEdit): Promise<Flashcard> {
    const { questionHtml, answerFlashcardEntries, sharedState, tagIds } = newFlashcard;
    const flashcard = FlashcardFactory.create({
      id: await this.getNextOfflineId(),
      sharedState,
      studysetIds: [studyset.id],
      questionFlashcardEntry: { text: questionHtml, isCorrect: true },
      answerFlashcardEntries,
      creator: this.authStore.userId,
      tagIds,
    });
    await this.insertItem(studyset.id, flashcard);
    await this.flashcardSkeletonsRepository.createFlashcardSkeleton(flashcard);
    await this.offlineActionsService.onFlashcardCreatedOffline(studyset, flashcard.id, newFlashcard);
    return flashcard;
  }

  /** Hints and explanation stay as they were: the synchronisation cannot carry them. */
  async updateFlashcardOffline(
    studyset: StudysetPlace,
    flashcard: Flashcard,
    edit: OfflineFlashcardEdit & { readonly flashcardImages: readonly FlashcardImage[] },
  ): Promise<Flashcard> {
    const { questionHtml, answerFlashcardEntries, sharedState, flashcardImages, tagIds } = edit;
    const edited = await this.updateItem({
      ...flashcard,
      questionFlashcardEntry: { text: questionHtml, isCorrect: true },
      answerFlashcardEntries,
      sharedState,
      flashcardImages,
      tagIds,
    });
    await this.offlineActionsService.onFlashcardUpdatedOffline(studyset, flashcard.id, edit);
    return edited;
  }

  async updateFlashcardStateOffline(
    studyset: StudysetPlace,
    flashcard: Flashcard,
    state: FeedbackState,
  ): Promise<Flashcard> {
    const rated = await this.updateItem({ ...flashcard, state });
    await this.offlineActionsService.onFlashcardStateUpdatedOffline(studyset, flashcard.id, state);
    return rated;
  }

  async updateFlashcardTagsOffline(
    studyset: StudysetPlace,
    flashcard: Flashcard,
    tagIds: readonly number[],
  ): Promise<Flashcard> {
    const tagged = await this.updateItem({ ...flashcard, tagIds });
    await this.offlineActionsService.onFlashcardTaggedOffline(studyset, flashcard.id, tagIds);
    return tagged;
  }

  /** Moves cards from one studyset to another; both must be kept on the device. */
  async updateStudysetsOfFlashcardsWithIds(
    { id: sourceId }: Pick<Studyset, 'id'>,
    { studysetId: targetId }: { readonly studysetId: number },
    ids: readonly number[],
  ): Promise<void> {
    await this.updateFlashcardMappings(sourceId, targetId, ids);
    for (const flashcard of await this.getFlashcardsByIds(ids)) {
      const studysetIds = flashcard.studysetIds.map((id) => (id === sourceId ? targetId : id));
      await this.updateItem({ ...flashcard, studysetIds });
    }
    await this.flashcardSkeletonsRepository.updateStudysetIdsProperty(sourceId, targetId, ids);
  }
}
