/*
 * Starts the service for unsaved summaries, and loads its code only if storage holds something for
 * it.
 */
import { Injector, inject } from '@angular/core';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { AppStorageKey } from '@/core/storage/storage-keys';

/** What was being written when the app was closed. */
export async function sendUnsavedSummaries(): Promise<void> {
  // Taken before the await, after which inject() would throw for want of an injection context.
  const injector = inject(Injector);
  if (!inject(BrowserStorageService).getItemLocalStorage(AppStorageKey.UNSAVED_SUMMARIES)) return;
  const { UnsavedSummariesService } = await import('../summary-page/unsaved-summaries.service');
  injector.get(UnsavedSummariesService);
}
