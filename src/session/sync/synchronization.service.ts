import { Injectable } from '@angular/core';
import { SynchronizationBaseService } from '@/data/device/synchronization-base.service';

@Injectable({ providedIn: 'root' })
export class SynchronizationService extends SynchronizationBaseService {
  init(): void {
    // The exchange itself does not exist yet.
  }

  async triggerSynchronizeAll(): Promise<void> {
    // The exchange itself does not exist yet.
  }
}
