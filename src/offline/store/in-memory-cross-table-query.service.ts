/*
 * Works out which studysets need synchronising, from in-memory repositories instead of a database
 * query. It joins the ids that have waiting changes with those kept offline, then drops the ones
 * that turn out to be subtopics.
 */
import { Injectable, inject } from '@angular/core';
import { CrossTableQueryService } from './cross-table-query.service';
import {
  InMemoryFlashcardOfflineActionsRepository,
  InMemoryStudysetOfflineActionsRepository,
} from './in-memory-offline-actions.repositories';
import { OfflineStudysetsRepository } from './offline-studysets.repository';
import { StudysetsRepository } from './studysets.repository';

/** Stands in for the device's database: in tests, and in a browser, which has none. */
@Injectable({ providedIn: 'root' })
export class InMemoryCrossTableQueryService extends CrossTableQueryService {
  private readonly studysetsRepository = inject(StudysetsRepository);
  private readonly offlineStudysetsRepository = inject(OfflineStudysetsRepository);
  private readonly actionsRepositories = [
    inject(InMemoryStudysetOfflineActionsRepository),
    inject(InMemoryFlashcardOfflineActionsRepository),
  ];

  async getAllStudysetIdsToSync(): Promise<number[]> {
    // A change without a studyset id is entered under 0.
    const changedIds = this.actionsRepositories.flatMap(({ rows }) => rows.map(({ studysetId }) => studysetId ?? 0));
    // The set removes duplicates and keeps the first occurrence, so changed studysets come before
    // those that are merely offline.
    const ids = [...new Set([...changedIds, ...(await this.offlineStudysetsRepository.getOfflineStudysetIds())])];
    const subtopics = (await this.studysetsRepository.getItemsWithPrimaryKeys(ids)).filter(({ parentId }) => parentId);
    const subtopicIds = new Set(subtopics.map(({ id }) => id));
    // Filtering the ids, not the studysets found, keeps an id that has no stored studyset. With
    // [4, 9, 12], where 9 has a parent, [4, 12] remains.
    return ids.filter((id) => !subtopicIds.has(id));
  }
}
