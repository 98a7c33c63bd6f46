import { Injectable, forwardRef, inject } from '@angular/core';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { SharedStorageKey } from '@/core/storage/storage-keys';

/** Watches for tutorials to show. */
@Injectable({ providedIn: 'root', useExisting: forwardRef(() => ContextualTutorialMobileService) })
export abstract class ContextualTutorialService {
  /** A second call while it listens does nothing. */
  abstract listen(): void;
  abstract close(): void;
  /** Shows all of them anew, and from now on on this device: somebody has just signed up. */
  abstract reset(): void;
  abstract isEnabledDuringTesting(): boolean;
}

@Injectable({ providedIn: 'root' })
export class ContextualTutorialMobileService extends ContextualTutorialService {
  private readonly browserStorageService = inject(BrowserStorageService);

  listen(): void {
    // No tutorials yet
  }
  close(): void {
    // No tutorials yet
  }

  reset(): void {
    this.browserStorageService.setItemLocalStorage(SharedStorageKey.CONTEXTUAL_TUTORIAL_FEATURE_GROUP, true);
    this.close();
    this.browserStorageService.removeItemLocalStorage(SharedStorageKey.CONTEXTUAL_TUTORIALS);
    this.listen();
  }
  isEnabledDuringTesting(): boolean {
    return !!this.browserStorageService.getItemLocalStorage(SharedStorageKey.CONTEXTUAL_TUTORIAL_E2E);
  }
}
