/*
 * Looks in local storage for two flags and imports the service behind a flag only when that flag
 * is set, so a start with nothing left over loads neither module. Resumed uploads are not waited
 * for.
 */
import { Injector, inject } from '@angular/core';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { AppStorageKey } from '@/core/storage/storage-keys';

/** Changes of documents, and files of new ones, that were left when the app was closed. */
export async function sendUnsavedDocumentChanges(): Promise<void> {
  // Taken before the first await, since inject() works only while the injection context is active;
  // later lookups go through this injector.
  const injector = inject(Injector);
  const browserStorageService = inject(BrowserStorageService);
  if (browserStorageService.getItemLocalStorage(AppStorageKey.HAS_UNSENT_DOCUMENTS)) {
    const { SlidesetUploadService } = await import('@/data/api/slidesets/slideset-upload.service');
    void injector.get(SlidesetUploadService).resumeUploads();
  }
  if (browserStorageService.getItemLocalStorage(AppStorageKey.HAS_UNSAVED_DOCUMENT_CHANGES)) {
    const { DocumentChangesService } = await import('../changes/document-changes.service');
    injector.get(DocumentChangesService);
  }
}
