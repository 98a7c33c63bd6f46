import { Injectable } from '@angular/core';
import { Json } from '@/core/util/key-mapping';
import { fromDeviceDatabase } from './device-database';
import { OfflineAction, OfflineActionType } from './offline-action';

/** Changes of studysets and subtopics that wait for a synchronisation. */
@Injectable({ providedIn: 'root', useFactory: () => fromDeviceDatabase(StudysetOfflineActionsRepository) })
export abstract class StudysetOfflineActionsRepository {
  abstract insertStudysetOfflineAction(studysetId: number, action: OfflineAction, parentId?: number): Promise<void>;
  abstract getStudysetOfflineActionJsonsOfType(studysetId: number, type: OfflineActionType): Promise<Json[]>;
  /** Subtopics among them. */
  abstract getIdsOfOfflineDeletedStudysets(): Promise<number[]>;
  /** Also those that were recorded with one of them as the parent. */
  abstract deleteAllOfflineActionsForStudysetIds(studysetIds: readonly number[]): Promise<void>;
  abstract deleteAllOfflineActions(): Promise<void>;
}
