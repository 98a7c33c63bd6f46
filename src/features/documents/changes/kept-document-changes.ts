import { Injectable, inject } from '@angular/core';
import { LoggerService } from '@/core/errors/logger.service';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { KeptDocumentChange } from './document-change';

const STORE = 'changes';

/**
 * Changes that outlive the app. An hour of drawing has no room in the local storage, so they lie in a database of the
 * browser; where there is none, they live as long as the app.
 */
@Injectable({ providedIn: 'root' })
export class KeptDocumentChanges {
  private readonly browserStorageService = inject(BrowserStorageService);
  private readonly loggerService = inject(LoggerService);
  private database?: Promise<IDBDatabase>;

  async getAll(): Promise<readonly KeptDocumentChange[]> {
    const request = await this.run('readonly', (store) => store.getAll());
    return (request?.result as KeptDocumentChange[] | undefined) ?? [];
  }
  async put(change: KeptDocumentChange): Promise<void> {
    // Read at the start of the app, which then need not open the database
    this.browserStorageService.setItemLocalStorage(AppStorageKey.HAS_UNSAVED_DOCUMENT_CHANGES, true);
    await this.run('readwrite', (store) => store.put(change));
  }
  async delete(key: string): Promise<void> {
    await this.run('readwrite', (store) => store.delete(key));
  }
  async clear(): Promise<void> {
    this.browserStorageService.removeItemLocalStorage(AppStorageKey.HAS_UNSAVED_DOCUMENT_CHANGES);
    await this.run('readwrite', (store) => store.clear());
  }

  private async run<Result>(
    mode: IDBTransactionMode,
    ask: (store: IDBObjectStore) => IDBRequest<Result>,
  ): Promise<IDBRequest<Result> | undefined> {
    try {
      const transaction = (await (this.database ??= open())).transaction(STORE, mode);
      const request = ask(transaction.objectStore(STORE));
      // Does not wait for the page, which may be closed in this very moment
      transaction.commit();
      await new Promise<void>((resolve, reject) => {
        transaction.oncomplete = () => resolve();
        transaction.onabort = () => reject(transaction.error);
      });
      return request;
    } catch (error) {
      this.loggerService.warn('Changes of documents cannot be kept:', error);
      return undefined;
    }
  }
}

function open(): Promise<IDBDatabase> {
  return new Promise((resolve, reject) => {
    const request = indexedDB.open('document-changes', 1);
    request.onupgradeneeded = () => request.result.createObjectStore(STORE, { keyPath: 'key' });
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });
}
