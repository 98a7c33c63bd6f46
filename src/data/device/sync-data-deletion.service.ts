import { Injectable, inject } from '@angular/core';
import { MessageService } from '@/core/bus/message.service';
import { SyncDataRemovedEvent } from '@/core/bus/sync-event';
import { SentryService } from '@/core/errors/sentry.service';
import { PlatformService } from '@/core/platform/platform.service';
import { FlashcardsRepository } from './flashcards.repository';
import { OfflineActionDeletionService } from './offline-action-deletion.service';
import { OfflineStudysetsRepository } from './offline-studysets.repository';
import { StudysetsRepository } from './studysets.repository';

/** Takes studysets off the device. */
@Injectable({ providedIn: 'root' })
export class SyncDataDeletionService {
  private readonly flashcardsRepository = inject(FlashcardsRepository);
  private readonly offlineStudysetsRepository = inject(OfflineStudysetsRepository);
  private readonly studysetsRepository = inject(StudysetsRepository);
  private readonly offlineActionDeletionService = inject(OfflineActionDeletionService);
  private readonly messageService = inject(MessageService);
  private readonly platformService = inject(PlatformService);
  private readonly sentryService = inject(SentryService);

  /** Subtopics go first. False when the studyset itself could not be removed; changes made offline stay. */
  async removeSynchronizedData(studysetId: number): Promise<boolean> {
    for (const { id } of await this.studysetsRepository.getSubtopicsForStudyset(studysetId))
      await this.removeSingleStudyset(id);
    return this.removeSingleStudyset(studysetId);
  }

  async removeSynchronizedDataAndDeleteAllOfflineActions(studysetId: number): Promise<void> {
    await this.removeSynchronizedData(studysetId);
    await this.offlineActionDeletionService.deleteAllOfflineActionsForStudyset(studysetId);
  }

  /** For a logout: nothing may be left for the next user. Never fails. */
  async removeAllSynchronizedData(): Promise<void> {
    try {
      for (const id of await this.offlineStudysetsRepository.getOfflineStudysetIds())
        await this.removeSingleStudyset(id);
      await this.offlineActionDeletionService.deleteAllOfflineActions();
      await this.studysetsRepository.deleteAllStudysets();
    } catch (error) {
      this.sentryService.reportToSentry('Error in removeAllSynchronizedData:', error);
    }
  }

  private async removeSingleStudyset(id: number): Promise<boolean> {
    try {
      if (this.platformService.isDevice) {
        await this.flashcardsRepository.removeAllFlashcardsForStudyset(id);
        await this.offlineStudysetsRepository.deleteOfflineStudyset(id);
      }
      this.messageService.sendSyncEvent(new SyncDataRemovedEvent({ studysetId: id }));
      return true;
    } catch (error) {
      this.sentryService.reportToSentry(`Error removing synchronized data for studyset with id ${id}:`, error);
      return false;
    }
  }
}
