/*
 * Works out which studysets have something to synchronise by combining the action rows of two
 * in-memory repositories with the offline studysets. It keeps no data of its own, so each answer
 * reflects what those repositories hold at the time of the call.
 */
import { Injectable, inject } from '@angular/core';
import { uniqueElements } from '@/core/util/lists';
import { CrossTableQueryService } from './cross-table-query.service';
import {
  InMemoryFlashcardOfflineActionsRepository,
  InMemoryStudysetOfflineActionsRepository,
} from './in-memory-offline-actions.repositories';
import { OfflineActionType } from './offline-action';
import { OfflineStudysetsRepository } from './offline-studysets.repository';
import { StudysetsRepository } from './studysets.repository';

/** Stands in for the device's database: in tests, and in a browser, which has none. */
@Injectable({ providedIn: 'root' })
export class InMemoryCrossTableQueryService extends CrossTableQueryService {
  private readonly studysetsRepository = inject(StudysetsRepository);
  private readonly offlineStudysetsRepository = inject(OfflineStudysetsRepository);
  /**
   * Injected as the concrete classes because their rows are read directly.
   */
  private readonly actionsRepositories = [
    inject(InMemoryStudysetOfflineActionsRepository),
    inject(InMemoryFlashcardOfflineActionsRepository),
  ];

  async getAllStudysetIdsToSync(): Promise<number[]> {
    const changedIds = this.rows.map(({ studysetId = 0 }) => studysetId);
    const ids = uniqueElements([...changedIds, ...(await this.offlineStudysetsRepository.getOfflineStudysetIds())]);
    // Only top-level studysets are returned: if 4 and 9 are found and 9 has parentId 4, the result
    // is [4]. An id for which no studyset comes back stays in.
    const subtopics = (await this.studysetsRepository.getItemsWithPrimaryKeys(ids)).filter(({ parentId }) => parentId);
    const subtopicIds = new Set(subtopics.map(({ id }) => id));
    return ids.filter((id) => !subtopicIds.has(id));
  }

  async getStudysetIdsWithOfflineChanges(): Promise<number[]> {
    // A recorded timeslot alone does not make a studyset count as changed.
    const changes = this.rows.filter(({ action }) => action.type !== OfflineActionType.TIMESLOT_CREATED);
    return uniqueElements(changes.map(({ studysetId = 0 }) => studysetId));
  }

  /**
   * Must be read afresh on each use, since the repositories replace their rows array with every
   * change.
   */
  private get rows() {
    return this.actionsRepositories.flatMap(({ rows }) => rows);
  }
}
