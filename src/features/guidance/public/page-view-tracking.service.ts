import { Injectable } from '@angular/core';
import { PersistedComponentStore } from '@/core/component-store/persisted-component.store';
import { SharedStorageKey } from '@/core/storage/storage-keys';

/** How often the user has reached a page, by the pattern of its address. */
@Injectable({ providedIn: 'root' })
export class PageViewTrackingService extends PersistedComponentStore<Readonly<Record<string, number>>> {
  constructor() {
    super(SharedStorageKey.PAGE_VIEWS);
  }

  enableTracking(): void {
    // Nothing is counted yet
  }

  /** Somebody who is new has seen nothing yet. */
  reset(): void {
    this.setState({});
  }
}
