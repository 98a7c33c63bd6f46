/*
 * Holds the changes made offline as rows in three separate lists: for flashcards, for studysets
 * and for what belongs to neither. Inserting appends a row, so reading by type returns the actions
 * in the order in which they were made. Deleting filters the list by the ids stored beside the
 * action, not by its payload. Each change puts a new array in place of the old one, so an array
 * read earlier does not change.
 */
import { Injectable } from '@angular/core';
import { Json } from '@/core/util/key-mapping';
import { FlashcardOfflineActionsRepository } from './flashcard-offline-actions.repository';
import { GlobalOfflineActionsRepository } from './global-offline-actions.repository';
import { OfflineAction, OfflineActionType } from './offline-action';
import { StudysetOfflineActionsRepository } from './studyset-offline-actions.repository';

/**
 * An action with the ids it is filed under. Global rows have none of them, and parentId is set
 * only if the caller of insertStudysetOfflineAction passes it.
 */
interface Row {
  readonly action: OfflineAction;
  readonly studysetId?: number;
  readonly parentId?: number;
  readonly flashcardId?: number;
}

/**
 * Without a studysetId this matches just the rows that have none, which is how the global
 * repository uses it.
 */
function jsonsOfType(rows: readonly Row[], type: OfflineActionType, studysetId?: number): Json[] {
  return rows
    .filter(({ action, ...row }) => action.type === type && row.studysetId === studysetId)
    .map(({ action }) => action.toJson());
}

@Injectable({ providedIn: 'root' })
export class InMemoryFlashcardOfflineActionsRepository extends FlashcardOfflineActionsRepository {
  /**
   * Public because InMemoryCrossTableQueryService reads it, too.
   */
  rows: readonly Row[] = [];

  async insertFlashcardOfflineAction(studysetId: number, flashcardId: number, action: OfflineAction): Promise<void> {
    this.rows = [...this.rows, { studysetId, flashcardId, action }];
  }
  async getAllFlashcardOfflineActionJsonsOfType(studysetId: number, type: OfflineActionType): Promise<Json[]> {
    return jsonsOfType(this.rows, type, studysetId);
  }
  async deleteAllOfflineActionsForFlashcardId(flashcardId: number): Promise<void> {
    this.rows = this.rows.filter((row) => row.flashcardId !== flashcardId);
  }
  async deleteAllOfflineActionsWithStudysetIds(studysetIds: readonly number[]): Promise<void> {
    this.rows = this.rows.filter(({ studysetId = 0 }) => !studysetIds.includes(studysetId));
  }
  async deleteAllOfflineActions(): Promise<void> {
    this.rows = [];
  }
}

@Injectable({ providedIn: 'root' })
export class InMemoryStudysetOfflineActionsRepository extends StudysetOfflineActionsRepository {
  rows: readonly Row[] = [];

  async insertStudysetOfflineAction(studysetId: number, action: OfflineAction, parentId?: number): Promise<void> {
    this.rows = [...this.rows, { studysetId, parentId, action }];
  }
  async getStudysetOfflineActionJsonsOfType(studysetId: number, type: OfflineActionType): Promise<Json[]> {
    return jsonsOfType(this.rows, type, studysetId);
  }
  async getIdsOfOfflineDeletedStudysets(): Promise<number[]> {
    return this.rows
      .filter(({ action }) => action.type === OfflineActionType.STUDYSET_DELETED)
      .map(({ studysetId }) => studysetId as number);
  }
  async deleteAllOfflineActionsForStudysetIds(studysetIds: readonly number[]): Promise<void> {
    // A row also goes when its parent is listed: { studysetId: 9, parentId: 4 } is removed for
    // [4], even if 9 is no longer known as a subtopic. A missing parentId counts as 0, so 0 must
    // not be among the ids.
    this.rows = this.rows.filter(
      ({ studysetId = 0, parentId = 0 }) => !studysetIds.includes(studysetId) && !studysetIds.includes(parentId),
    );
  }
  async deleteAllOfflineActions(): Promise<void> {
    this.rows = [];
  }
}

@Injectable({ providedIn: 'root' })
export class InMemoryGlobalOfflineActionsRepository extends GlobalOfflineActionsRepository {
  private rows: readonly Row[] = [];

  async insertGlobalOfflineAction(action: OfflineAction): Promise<void> {
    this.rows = [...this.rows, { action }];
  }
  async getGlobalOfflineActionJsonsOfType(type: OfflineActionType): Promise<Json[]> {
    return jsonsOfType(this.rows, type);
  }
  async deleteAllGlobalOfflineActions(): Promise<void> {
    this.rows = [];
  }
}
