import { Injectable } from '@angular/core';

export interface SyncRequestOptions {
  /** The user has asked for it, and waits. */
  readonly manualSync: boolean;
  /** Allowed this time, whatever the settings say. */
  readonly downloadViaMobileNetwork: boolean;
}

@Injectable({ providedIn: 'root' })
export class StudysetSynchronizationService {
  /** Fails when the studyset could not be brought up to date. */
  async synchronizeStudyset(studysetId: number, options: Partial<SyncRequestOptions> = {}): Promise<void> {
    // The exchange itself does not exist yet.
    throw new Error(`Studyset ${studysetId} cannot be synchronised with ${JSON.stringify(options)}`);
  }
}
