import { Injectable } from '@angular/core';
import { fromDeviceDatabase } from './device-database';

/** Which studysets and subtopics are kept on the device whole, with their cards. */
@Injectable({ providedIn: 'root', useFactory: () => fromDeviceDatabase(OfflineStudysetsRepository) })
export abstract class OfflineStudysetsRepository {
  /** Then tells those who listen for changes of the studyset list, unless the studyset was kept already. */
  abstract createIfNotExists(studysetId: number): Promise<void>;
  abstract getOfflineStudysetIds(): Promise<number[]>;
  abstract deleteOfflineStudyset(studysetId: number): Promise<void>;
}
