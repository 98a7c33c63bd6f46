import { Injectable } from '@angular/core';
import { fromDeviceDatabase } from './device-database';

/** Questions about studyset ids that no single table answers. */
@Injectable({ providedIn: 'root', useFactory: () => fromDeviceDatabase(CrossTableQueryService) })
export abstract class CrossTableQueryService {
  /** Root studysets that are kept on the device or hold changes, deleted ones among them. In no order. */
  abstract getAllStudysetIdsToSync(): Promise<number[]>;
  /** Subtopics among them; learning time alone is no change. */
  abstract getStudysetIdsWithOfflineChanges(): Promise<number[]>;
}
