import { Injectable, inject } from '@angular/core';
import { StudysetMessageService } from '@/core/bus/studyset-message.service';
import { OfflineErrorType, OfflineModeError } from '@/core/errors/offline-mode.error';
import { Json } from '@/core/util/key-mapping';
import { Studyset } from '@/models/studyset';
import { isFavoriteOrOwnRootStudyset } from '@/models/studyset-predicates';
import { StudysetUpdateBuilder } from '@/models/studyset-update.builder';
import { StudysetFactory } from '@/models/studyset.factory';
import { CrossTableQueryService } from './cross-table-query.service';
import { DatabaseService } from './database/database.service';
import { getNextOfflineId } from './database/rows';
import {
  OfflineAction,
  StudysetCreatedOfflineAction,
  StudysetDeletedOfflineAction,
  StudysetEditedOfflineAction,
  StudysetPatchedOfflineAction,
  SubtopicCreatedOfflineAction,
  SubtopicEditedOfflineAction,
} from './offline-action';
import { OfflineActionsRepository } from './offline-actions.repository';
import { OfflineActionsService } from './offline-actions.service';
import { OfflineStudysetsRepository } from './offline-studysets.repository';
import { StudysetsRepository } from './studysets.repository';
import { SyncDataDeletionService } from './sync-data-deletion.service';
import { SyncInfoService } from './sync-info.service';

export interface OfflineStudysetCreation {
  readonly name: string;
  readonly colorId: number;
  readonly isShared: boolean;
  readonly maintopicId?: number;
  readonly examDate?: string;
}

/**
 * The user's studyset list, and the studysets and subtopics that the device keeps. It does what the online half does, and
 * records it for the next synchronisation; `mirror…` takes over what the server has said. Beside the synchronisation only
 * this service writes their rows.
 */
@Injectable({ providedIn: 'root' })
export class StudysetsOfflineService {
  private readonly databaseService = inject(DatabaseService);
  private readonly studysetsRepository = inject(StudysetsRepository);
  private readonly offlineStudysetsRepository = inject(OfflineStudysetsRepository);
  private readonly offlineActionsRepository = inject(OfflineActionsRepository);
  private readonly offlineActionsService = inject(OfflineActionsService);
  private readonly crossTableQueryService = inject(CrossTableQueryService);
  private readonly syncDataDeletionService = inject(SyncDataDeletionService);
  private readonly syncInfoService = inject(SyncInfoService);
  private readonly studysetMessageService = inject(StudysetMessageService);

  async getStudysets(): Promise<readonly Studyset[]> {
    const studysets = await this.studysetsRepository.getStudysets();
    if (!studysets.length) throw new OfflineModeError(OfflineErrorType.STUDYSETS_NOT_SYNCHRONIZED);
    return studysets;
  }
  async getStudyset(id: number): Promise<Studyset> {
    const studyset = await this.studysetsRepository.getStudyset(id);
    if (!studyset) throw new OfflineModeError(OfflineErrorType.INTERNET_CONNECTION_REQUIRED);
    return studyset;
  }
  getSubtopics(id: number): Promise<readonly Studyset[]> {
    return this.syncInfoService.runIfStudysetIsSynchronized(id, () =>
      this.studysetsRepository.getSubtopicsForStudyset(id),
    );
  }

  /** `more` is what the server takes of a new studyset, but not by the synchronisation. */
  createStudyset(
    { name, colorId, isShared, maintopicId = 0, examDate }: OfflineStudysetCreation,
    more: Json = {},
  ): Promise<Studyset> {
    const fields = {
      name,
      colorId,
      shared: isShared,
      maintopicId: maintopicId > 0 ? maintopicId : undefined,
      examDate,
    };
    return this.create(fields, (studyset) => [new StudysetCreatedOfflineAction(studyset), ...patches(more)]);
  }
  /** Fails with an offline error when the device does not keep the parent. */
  createSubtopic(parentId: number, name: string): Promise<Studyset> {
    return this.syncInfoService.runIfStudysetIsSynchronized(parentId, async () => {
      const { colorId, maintopicId, breadcrumbs } = await this.getStudyset(parentId);
      return this.create({ parentId, name, colorId, maintopicId, breadcrumbs }, () => [
        new SubtopicCreatedOfflineAction(name),
      ]);
    });
  }

  /** Also of one that the device does not keep: the next synchronisation sends the change all the same. */
  async updateStudyset(builder: StudysetUpdateBuilder): Promise<Studyset> {
    const { studyset } = builder;
    await this.offlineActionsService.change(studyset, (transaction) =>
      transaction.write(
        // One that was made with a connection has no row before the list has been fetched again
        ...this.studysetsRepository.insertItems([studyset]),
        ...this.studysetsRepository.updateItems([studyset]),
        ...editActions(builder).map((action) => this.offlineActionsRepository.insertForStudyset(studyset, action)),
      ),
    );
    return studyset;
  }

  /** One that was made offline leaves no trace, unless the server may have heard of it. */
  async deleteStudyset(studyset: Studyset): Promise<void> {
    if (studyset.id < 0) return this.syncDataDeletionService.deleteNewStudyset(studyset.id);
    await this.syncDataDeletionService.deleteStudyset(studyset.id, [
      this.offlineActionsRepository.insertForStudyset(studyset, new StudysetDeletedOfflineAction()),
    ]);
    if (studyset.parentId) this.offlineActionsService.announceChange(studyset);
  }

  // What the server has said.

  /** Gives the list as the user left it: with what was changed here, and without what was deleted. */
  mirrorStudysets(studysets: readonly Studyset[]): Promise<readonly Studyset[]> {
    return this.databaseService.transaction((transaction) => {
      transaction.write(
        ...this.studysetsRepository.insertItems(studysets),
        this.studysetsRepository.deleteItemsExcept(studysets.map(({ id }) => id)),
      );
      return this.studysetsRepository.getStudysets(transaction);
    });
  }
  /**
   * Of subtopics and of what others have made only what the device has anyway. So it is with what was made here: a screen can
   * be late, and would bring back what the server knows under another id by now.
   */
  async mirror(studyset: Studyset): Promise<void> {
    await this.databaseService.sqlBatch(
      isFavoriteOrOwnRootStudyset(studyset) && studyset.id > 0
        ? this.studysetsRepository.insertItems([studyset])
        : this.studysetsRepository.updateItems([studyset]),
    );
  }
  /** The answer to a change of these fields. While others wait, the rest of it is older than what the device has. */
  async mirrorUpdate(answer: Studyset, changes: Partial<Studyset>): Promise<Studyset> {
    const [changed] = await this.studysetsRepository.getChangedStudysets([answer.id]);
    const studyset = changed ? { ...changed, ...changes } : answer;
    await this.save(studyset);
    return studyset;
  }
  mirrorDeletion(id: number): Promise<void> {
    return this.syncDataDeletionService.deleteStudyset(id);
  }

  // What happened to the store.

  /** For counts and times, which change without the server. */
  async save(studyset: Studyset): Promise<void> {
    await this.databaseService.sqlBatch(this.studysetsRepository.updateItems([studyset]));
  }
  /** Changes that wait to be sent stay. */
  remove(id: number): Promise<void> {
    return this.syncDataDeletionService.removeStudyset(id);
  }

  // For what was read: as the user left it.

  async completeStudyset(studyset: Studyset): Promise<Studyset> {
    return (await this.studysetsRepository.getChangedStudysets([studyset.id]))[0] ?? studyset;
  }
  /** With those that were made here. */
  async completeSubtopics(parentId: number, subtopics: readonly Studyset[]): Promise<readonly Studyset[]> {
    const [changed, deletedIds] = await Promise.all([
      this.studysetsRepository.getChangedSubtopics(parentId),
      this.crossTableQueryService.getIdsOfOfflineDeletedStudysets(),
    ]);
    const replacedIds = new Set([...changed.map(({ id }) => id), ...deletedIds]);
    return [...changed, ...subtopics.filter(({ id }) => !replacedIds.has(id))];
  }

  /** Whether a change has to be made here, even with a connection: the server has to hear of changes in their order. */
  async isAheadOfServer(id: number): Promise<boolean> {
    return id < 0 || this.offlineActionsRepository.hasForStudyset(id);
  }

  private async create(
    fields: Partial<Studyset>,
    toActions: (studyset: Studyset) => readonly OfflineAction[],
  ): Promise<Studyset> {
    const created = await this.databaseService.transaction(async (transaction) => {
      const id = await getNextOfflineId(transaction, 'subject');
      const breadcrumbs = [...(fields.breadcrumbs ?? []), { studysetId: id, name: fields.name ?? '' }];
      const studyset = StudysetFactory.create({ ...fields, id, breadcrumbs });
      transaction.write(
        ...this.studysetsRepository.insertItems([studyset]),
        this.offlineStudysetsRepository.createIfNotExists(studyset.id),
        ...toActions(studyset).map((action) => this.offlineActionsRepository.insertForStudyset(studyset, action)),
      );
      return studyset;
    });
    this.studysetMessageService.sendOnStudysetListChanged();
    this.offlineActionsService.announceChange(created);
    return created;
  }
}

/** The synchronisation has keys for a few fields only. */
function editActions(builder: StudysetUpdateBuilder): OfflineAction[] {
  const { studyset } = builder;
  const { name, ...body } = builder.getBackendBody();
  if (studyset.parentId)
    return [...(name === undefined ? [] : [new SubtopicEditedOfflineAction(studyset.name)]), ...patches(body)];
  const { shared, colorId, exam_date: examDate, ...rest } = body;
  const hasEdits = [name, shared, colorId, examDate].some((value) => value !== undefined && value !== null);
  // No exam date at all has no key, either
  const more = examDate === null ? { ...rest, exam_date: null } : rest;
  return [...(hasEdits ? [new StudysetEditedOfflineAction(studyset)] : []), ...patches(more)];
}

function patches(body: Json): OfflineAction[] {
  return Object.values(body).some((value) => value !== undefined) ? [new StudysetPatchedOfflineAction(body)] : [];
}
