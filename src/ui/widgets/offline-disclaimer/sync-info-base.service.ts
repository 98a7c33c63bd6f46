import { Observable } from 'rxjs';

/** What the widgets ask of the device's database. */
export abstract class SyncInfoBaseService {
  /** Whether any studyset can be learned without a connection. */
  abstract readonly hasSynchronizedStudysets$: Observable<boolean>;
  abstract isSynchronized(studysetId: number): Promise<boolean>;
}
