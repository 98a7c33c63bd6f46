/*
 * Loads the ratings service on demand, and only if local storage holds something under
 * UNSAVED_RATINGS.
 */
import { Injector, inject } from '@angular/core';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { AppStorageKey } from '@/core/storage/storage-keys';

/** Those that were left when the app was closed. */
export async function sendUnsavedRatings(): Promise<void> {
  // Taken before the await, since inject() no longer works after it.
  const injector = inject(Injector);
  if (!inject(BrowserStorageService).getItemLocalStorage(AppStorageKey.UNSAVED_RATINGS)) return;
  const { UnsavedRatingsService } = await import('../ratings/unsaved-ratings.service');
  injector.get(UnsavedRatingsService);
}
