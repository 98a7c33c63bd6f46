import { Injectable, inject } from '@angular/core';
import { MessageService } from '@/core/bus/message.service';
import { LoggerService } from '@/core/errors/logger.service';
import { PlatformService } from '@/core/platform/platform.service';
import { Flashcard } from '@/models/flashcard';
import { FlashcardImageRepository } from '@/data/device/flashcard-image.repository';
import { FlashcardOfflineActionsRepository } from '@/data/device/flashcard-offline-actions.repository';
import { FlashcardSkeletonsRepository } from '@/data/device/flashcard-skeletons.repository';
import { FlashcardsRepository } from '@/data/device/flashcards.repository';
import { OfflineActionsService, StudysetPlace } from '@/data/device/offline-actions.service';
import { SyncInfoService } from '@/data/device/sync-info.service';

/** Keeps the device's copies of flashcards as the server has them, in studysets that the device keeps. */
@Injectable({ providedIn: 'root' })
export class FlashcardCopiesService {
  private readonly syncInfoService = inject(SyncInfoService);
  private readonly flashcardsRepository = inject(FlashcardsRepository);
  private readonly flashcardSkeletonsRepository = inject(FlashcardSkeletonsRepository);
  private readonly flashcardImageRepository = inject(FlashcardImageRepository);
  private readonly flashcardOfflineActionsRepository = inject(FlashcardOfflineActionsRepository);
  private readonly offlineActionsService = inject(OfflineActionsService);
  private readonly messageService = inject(MessageService);
  private readonly platformService = inject(PlatformService);
  private readonly loggerService = inject(LoggerService);

  /** Points the texts of the cards to the device's images. */
  attachImages(studysetId: number, flashcards: readonly Flashcard[]): Promise<readonly Flashcard[]> {
    return this.ifKept(studysetId, flashcards, () =>
      this.flashcardImageRepository.setFlashcardImageFileInfosForFlashcards(flashcards),
    );
  }
  add(studysetId: number, flashcard: Flashcard): Promise<Flashcard> {
    return this.ifKept(studysetId, flashcard, async () => {
      await this.flashcardsRepository.insertItem(studysetId, flashcard);
      await this.flashcardSkeletonsRepository.createFlashcardSkeleton(flashcard);
      return flashcard;
    });
  }
  update(studysetId: number, flashcard: Flashcard): Promise<Flashcard> {
    return this.ifKept(studysetId, flashcard, () => this.flashcardsRepository.updateItem(flashcard));
  }
  /** For new texts: they have to point to the device's images, too. */
  updateTexts(studysetId: number, flashcard: Flashcard): Promise<Flashcard> {
    return this.ifKept(studysetId, flashcard, async () =>
      this.flashcardsRepository.updateItem(
        await this.flashcardImageRepository.setFlashcardImageFileInfosForSingleFlashcard(flashcard),
      ),
    );
  }

  /** With what was changed in it offline. A server that does not know yet is told by the next synchronisation. */
  async delete(studyset: StudysetPlace, flashcardId: number, doesServerKnow: boolean): Promise<void> {
    if (this.platformService.isDevice) {
      if (await this.hasCopy(studyset.id, flashcardId)) await this.flashcardsRepository.deleteFlashcard(flashcardId);
      await this.flashcardOfflineActionsRepository.deleteAllOfflineActionsForFlashcardId(flashcardId);
      if (!doesServerKnow && flashcardId > 0)
        await this.offlineActionsService.onFlashcardDeletedOffline(studyset, flashcardId);
    }
    this.messageService.sendOnDeletedFlashcardWithId({ studysetId: studyset.id, flashcardId });
  }
  /** One that cannot be deleted does not keep the others. */
  async deleteAll(studyset: StudysetPlace, flashcardIds: readonly number[], doesServerKnow: boolean): Promise<void> {
    for (const id of flashcardIds)
      try {
        await this.delete(studyset, id, doesServerKnow);
      } catch (error) {
        this.loggerService.error(error);
      }
  }

  /** A destination that the device keeps gets cards from elsewhere with its next synchronisation. */
  async move(source: StudysetPlace, destination: { readonly studysetId: number }, ids: readonly number[]) {
    const [isSourceKept, isDestinationKept] = await Promise.all([
      this.syncInfoService.isSynchronized(source.id),
      this.syncInfoService.isSynchronized(destination.studysetId),
    ]);
    this.loggerService.debug('### source studyset synchronized: ', isSourceKept);
    this.loggerService.debug('### target studyset synchronized: ', isDestinationKept);
    if (isSourceKept && isDestinationKept)
      await this.flashcardsRepository.updateStudysetsOfFlashcardsWithIds(source, destination, ids);
    else if (isSourceKept) await this.deleteAll(source, ids, true);
  }

  private ifKept<Value extends object>(studysetId: number, value: Value, work: () => Promise<Value>): Promise<Value> {
    return this.syncInfoService.runIfStudysetIsSynchronized(studysetId, work, { fallback: value });
  }

  /** Cards that were linked in or made elsewhere have none until the next synchronisation. */
  private async hasCopy(studysetId: number, flashcardId: number): Promise<boolean> {
    if (!(await this.syncInfoService.isSynchronized(studysetId))) return false;
    return (await this.flashcardsRepository.getFlashcardsByIds([flashcardId])).length > 0;
  }
}
