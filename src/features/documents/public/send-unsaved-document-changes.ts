import { Injector, inject } from '@angular/core';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { AppStorageKey } from '@/core/storage/storage-keys';

/** Those that were left when the app was closed. */
export async function sendUnsavedDocumentChanges(): Promise<void> {
  const injector = inject(Injector);
  if (!inject(BrowserStorageService).getItemLocalStorage(AppStorageKey.HAS_UNSAVED_DOCUMENT_CHANGES)) return;
  const { DocumentChangesService } = await import('../changes/document-changes.service');
  injector.get(DocumentChangesService);
}
