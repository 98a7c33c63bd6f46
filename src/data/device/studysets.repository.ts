import { Injectable, inject } from '@angular/core';
import { injectLazily } from '@/core/util/inject-lazily';
import { Studyset } from '@/models/studyset';
import { StudysetFactory } from '@/models/studyset.factory';
import { fromDeviceDatabase } from './device-database';
import { OfflineStudysetsRepository } from './offline-studysets.repository';

export interface OfflineStudysetCreation {
  readonly name: string;
  readonly colorId: number;
  readonly shared: boolean;
  readonly maintopicId?: number;
  readonly examDate?: string;
}

/**
 * The user's studyset list, and the studysets and subtopics that are kept on the device whole. What is changed offline
 * is recorded for the next synchronisation; make one studyset at a time, or two get the same id.
 */
@Injectable({ providedIn: 'root', useFactory: () => fromDeviceDatabase(StudysetsRepository) })
export abstract class StudysetsRepository {
  private readonly offlineStudysetsRepository = inject(OfflineStudysetsRepository);
  private readonly offlineActionsService = injectLazily(() =>
    import('./offline-actions.service').then((m) => m.OfflineActionsService),
  );

  /** The user's own root studysets and favourites. Rejects with an offline error when there is none. */
  abstract getStudysets(): Promise<Studyset[]>;
  abstract getStudyset(id: number): Promise<Studyset | undefined>;
  abstract getSubtopicsForStudyset(id: number): Promise<Studyset[]>;
  /** In no order; those that the device lacks are left out. */
  abstract getItemsWithPrimaryKeys(ids: readonly number[]): Promise<Studyset[]>;

  /** Makes the list on the device equal to this one, which comes back sorted by id. */
  abstract synchronize(studysets: readonly Studyset[]): Promise<Studyset[]>;
  abstract insertOrUpdateItem(studyset: Studyset): Promise<Studyset>;
  /** Changes nothing when the device lacks the studyset. */
  abstract updateItem(studyset: Studyset): Promise<Studyset>;
  /** Its subtopics go, too. */
  abstract deleteStudyset(id: number): Promise<void>;
  abstract deleteAllStudysets(): Promise<void>;
  /** -1, or one below the lowest id that the device has. */
  protected abstract getNextOfflineId(): Promise<number>;

  async updateStudysetOffline(studyset: Studyset): Promise<Studyset> {
    await this.updateItem(studyset);
    await (studyset.parentId
      ? this.offlineActionsService.onSubtopicEditedOffline(studyset)
      : this.offlineActionsService.onStudysetEditedOffline(studyset));
    return studyset;
  }

  async createStudysetOffline({ maintopicId = 0, ...creation }: OfflineStudysetCreation): Promise<Studyset> {
    const studyset = await this.keepNewStudyset({
      ...creation,
      maintopicId: maintopicId > 0 ? maintopicId : undefined,
    });
    await this.offlineActionsService.onStudysetCreatedOffline(studyset);
    return studyset;
  }

  async createSubtopicOffline(parentId: number, name: string): Promise<Studyset> {
    const subtopic = await this.keepNewStudyset({ name, parentId });
    await this.offlineActionsService.onSubtopicCreatedOffline(subtopic);
    return subtopic;
  }

  private async keepNewStudyset(fields: Partial<Studyset>): Promise<Studyset> {
    const studyset = StudysetFactory.create({ ...fields, id: await this.getNextOfflineId() });
    await this.insertOrUpdateItem(studyset);
    await this.offlineStudysetsRepository.createIfNotExists(studyset.id);
    return studyset;
  }
}
