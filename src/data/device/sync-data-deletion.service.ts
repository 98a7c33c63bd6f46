import { Injectable, inject } from '@angular/core';
import { MessageService } from '@/core/bus/message.service';
import { SyncDataRemovedEvent } from '@/core/bus/sync-event';
import { LoggerService } from '@/core/errors/logger.service';
import { SentryService } from '@/core/errors/sentry.service';
import { DatabaseService } from './database/database.service';
import { reserveIds } from './database/rows';
import { Statement } from './database/sql';
import { FlashcardImageRepository } from './flashcard-image.repository';
import { FlashcardsRepository } from './flashcards.repository';
import { OfflineActionsRepository } from './offline-actions.repository';
import { OfflineStudysetsRepository } from './offline-studysets.repository';
import { StudysetsRepository } from './studysets.repository';

/** Takes studysets off the device, always with their subtopics. Cards that others hold, too, stay with those. */
@Injectable({ providedIn: 'root' })
export class SyncDataDeletionService {
  private readonly databaseService = inject(DatabaseService);
  private readonly flashcardsRepository = inject(FlashcardsRepository);
  private readonly flashcardImageRepository = inject(FlashcardImageRepository);
  private readonly offlineActionsRepository = inject(OfflineActionsRepository);
  private readonly offlineStudysetsRepository = inject(OfflineStudysetsRepository);
  private readonly studysetsRepository = inject(StudysetsRepository);
  private readonly messageService = inject(MessageService);
  private readonly sentryService = inject(SentryService);
  private readonly loggerService = inject(LoggerService);

  /** Changes that wait to be sent stay. False when it has failed; then nothing has been removed. */
  async removeSynchronizedData(studysetId: number): Promise<boolean> {
    try {
      await this.remove(studysetId);
      return true;
    } catch (error) {
      this.loggerService.error(error);
      this.sentryService.reportToSentry(`Error removing synchronized data for studyset with id ${studysetId}:`, error);
      return false;
    }
  }

  async removeSynchronizedDataAndDeleteAllOfflineActions(studysetId: number): Promise<void> {
    await this.remove(studysetId, this.offlineActionsRepository.deleteForStudysets([studysetId]));
  }

  /** From the user's list, too. Changes that wait to be sent stay. */
  async removeStudyset(studysetId: number): Promise<void> {
    await this.remove(studysetId, [this.studysetsRepository.deleteItems([studysetId])]);
  }

  /** Nothing is left but what `more` writes. */
  async deleteStudyset(studysetId: number, more: readonly Statement[] = []): Promise<void> {
    await this.remove(studysetId, [
      ...this.offlineActionsRepository.deleteForStudysets([studysetId]),
      this.studysetsRepository.deleteItems([studysetId]),
      ...more,
    ]);
  }

  /** For one that was made here. Its creation stays when the server may have it, so that it is deleted there, too. */
  async deleteNewStudyset(studysetId: number): Promise<void> {
    await this.remove(studysetId, [
      ...this.offlineActionsRepository.deleteForUnsentStudysets([studysetId]),
      this.studysetsRepository.deleteItems([studysetId]),
    ]);
  }

  private async remove(studysetId: number, more: readonly Statement[] = []): Promise<void> {
    const { ids, images } = await this.databaseService.transaction(async (transaction) => {
      const ids = [...(await this.studysetsRepository.getSubtopicIds(studysetId, transaction)), studysetId];
      transaction.write(this.flashcardsRepository.deleteMappings({ studysetIds: ids }));
      const images = await this.flashcardsRepository.deleteUnmappedItems(transaction);
      transaction.write(
        this.offlineStudysetsRepository.deleteOfflineStudysets(ids),
        ...reserveIds({ subject: ids }),
        ...more,
      );
      return { ids, images };
    });
    await this.flashcardImageRepository.deleteFiles(images);
    for (const id of ids) this.messageService.sendSyncEvent(new SyncDataRemovedEvent({ studysetId: id }));
  }
}
