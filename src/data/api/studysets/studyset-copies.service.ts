/*
 * Merges studysets from the server with those stored on the device, and keeps the stored ones in
 * step after changes. For lists the device copy wins, and what was deleted offline is left out.
 * For a single studyset the server's state is written over the copy unless offline edits are still
 * waiting for it. The queue of offline actions decides both questions.
 */
import { Injectable, inject } from '@angular/core';
import { LoggerService } from '@/core/errors/logger.service';
import { Studyset } from '@/models/studyset';
import { CrossTableQueryService } from '@/data/device/cross-table-query.service';
import { OfflineActionType } from '@/data/device/offline-action';
import { StudysetOfflineActionsRepository } from '@/data/device/studyset-offline-actions.repository';
import { StudysetsRepository } from '@/data/device/studysets.repository';
import { SyncDataDeletionService } from '@/data/device/sync-data-deletion.service';
import { SyncInfoService } from '@/data/device/sync-info.service';

/** Brings what the server knows together with the copies on the device, which hold changes that it has not seen. */
@Injectable({ providedIn: 'root' })
export class StudysetCopiesService {
  private readonly studysetsRepository = inject(StudysetsRepository);
  private readonly studysetOfflineActionsRepository = inject(StudysetOfflineActionsRepository);
  private readonly crossTableQueryService = inject(CrossTableQueryService);
  private readonly syncInfoService = inject(SyncInfoService);
  private readonly syncDataDeletionService = inject(SyncDataDeletionService);
  private readonly loggerService = inject(LoggerService);

  /**
   * Only copies of studysets that are to be synchronized take part. Others come from the server's
   * list as they are.
   */
  async mergeIntoStudysets(studysets: readonly Studyset[]): Promise<Studyset[]> {
    const ids = await this.crossTableQueryService.getAllStudysetIdsToSync();
    return this.merge(studysets, await this.studysetsRepository.getItemsWithPrimaryKeys(ids));
  }
  async mergeIntoSubtopics(parentId: number, subtopics: readonly Studyset[]): Promise<Studyset[]> {
    return this.merge(subtopics, await this.studysetsRepository.getSubtopicsForStudyset(parentId));
  }

  /** After a change that the server has taken. Never fails: the change is made. */
  async refresh(studyset: Studyset): Promise<Studyset> {
    try {
      // Writing over a copy with waiting edits would hide them from the user. The caller gets the
      // server's studyset in either case, even when the device fails.
      if (!(await this.hasOfflineEdits(studyset))) await this.studysetsRepository.updateItem(studyset);
    } catch (error) {
      this.loggerService.error(error);
    }
    return studyset;
  }

  /** With its subtopics, their cards and what was changed in them. */
  async remove({ id }: Pick<Studyset, 'id'>): Promise<void> {
    // The synchronized data and its queued actions go first. If that fails, the promise rejects
    // and the studyset itself is still there.
    if (await this.syncInfoService.isSynchronized(id))
      await this.syncDataDeletionService.removeSynchronizedDataAndDeleteAllOfflineActions(id);
    await this.studysetsRepository.deleteStudyset(id);
  }

  /**
   * Copies come first, then what only the server has. With 1, 2 and 3 from the server, copies of 2
   * and 4, and 3 deleted offline, the result is 2, 4, 1. A copy that the server does not list,
   * like 4, is kept.
   */
  private async merge(fromServer: readonly Studyset[], copies: readonly Studyset[]): Promise<Studyset[]> {
    const copiedIds = new Set(copies.map(({ id }) => id));
    // The server goes on listing a studyset until it learns of the deletion, so without this the
    // studyset would come back.
    const deletedIds = new Set(await this.studysetOfflineActionsRepository.getIdsOfOfflineDeletedStudysets());
    return [...copies, ...fromServer.filter(({ id }) => !copiedIds.has(id))].filter(({ id }) => {
      if (deletedIds.has(id)) this.loggerService.debug(`splicing offline deleted studyset with id ${id}`);
      return !deletedIds.has(id);
    });
  }

  private async hasOfflineEdits({ id, parentId }: Studyset): Promise<boolean> {
    // Edits of subtopics are queued under a type of their own. Asking for the wrong one would find
    // nothing, and the copy would be overwritten.
    const type = parentId ? OfflineActionType.SUBTOPIC_EDITED : OfflineActionType.STUDYSET_EDITED;
    return (await this.studysetOfflineActionsRepository.getStudysetOfflineActionJsonsOfType(id, type)).length > 0;
  }
}
