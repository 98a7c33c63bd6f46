import { Injectable, inject } from '@angular/core';
import { BrowserStorageService } from './browser-storage.service';
import { SharedStorageKey } from './storage-keys';

export const CounterKey = {
  MANUALLY_CREATED_FLASHCARDS: 'manuallyCreatedFlashcards',
  CREATE_SUMMARY: 'create_summary',
  UPLOAD_DOCUMENT: 'upload_document',
} as const;
export type CounterKey = (typeof CounterKey)[keyof typeof CounterKey];

/** Counts what was done on this device since the app was installed, as for hints that only beginners need. */
@Injectable({ providedIn: 'root' })
export class CounterService {
  private readonly browserStorageService = inject(BrowserStorageService);

  get(key: CounterKey): number {
    return this.counters[key] ?? 0;
  }

  /** Gives the new count. */
  add(key: CounterKey, amount = 1): number {
    const count = this.get(key) + amount;
    this.browserStorageService.setItemLocalStorage(SharedStorageKey.COUNTER, { ...this.counters, [key]: count });
    return count;
  }

  private get counters(): Partial<Record<CounterKey, number>> {
    return this.browserStorageService.getItemLocalStorage(SharedStorageKey.COUNTER) ?? {};
  }
}
