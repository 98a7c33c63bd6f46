import { Injectable, inject } from '@angular/core';
import { MessageService } from '@/core/bus/message.service';
import { OfflineChangesEvent } from '@/core/bus/sync-event';
import { DatabaseService } from './database/database.service';
import { Transaction } from './database/sql-database';
import { TimeslotCreatedOfflineAction } from './offline-action';
import { OfflineActionsRepository, StudysetPlace } from './offline-actions.repository';

/** Changes what the device keeps without the server. */
@Injectable({ providedIn: 'root' })
export class OfflineActionsService {
  private readonly databaseService = inject(DatabaseService);
  private readonly offlineActionsRepository = inject(OfflineActionsRepository);
  private readonly messageService = inject(MessageService);

  /**
   * For a change and the record of it, with which the server will hear of it: both are written, or neither.
   */
  async change<Result>(
    studyset: StudysetPlace,
    work: (transaction: Transaction) => Result | Promise<Result>,
  ): Promise<Result> {
    const result = await this.databaseService.transaction(work);
    this.announceChange(studyset);
    return result;
  }

  /** Screens hear that the root studyset holds changes. */
  announceChange({ id, parentId }: StudysetPlace): void {
    this.messageService.sendSyncEvent(new OfflineChangesEvent({ studysetId: parentId || id }));
  }

  async onStudysetTimeslotCreated(feature: string, studysetId: number, start: Date, end: Date): Promise<void> {
    const action = new TimeslotCreatedOfflineAction(feature, start, end);
    await this.databaseService.executeSql(this.offlineActionsRepository.insertForStudyset({ id: studysetId }, action));
  }
  async onGlobalTimeslotCreated(feature: string, start: Date, end: Date): Promise<void> {
    const action = new TimeslotCreatedOfflineAction(feature, start, end);
    await this.databaseService.executeSql(this.offlineActionsRepository.insertGlobal(action));
  }
}
