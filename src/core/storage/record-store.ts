import { inject } from '@angular/core';
import { LoggerService } from '@/core/errors/logger.service';
import { BrowserStorageService } from './browser-storage.service';
import { AppStorageKey } from './storage-keys';

const NAME = 'records';

/**
 * Records that outlive the app, in a database of the browser: for what has no room in the local storage. Where there is
 * none it keeps nothing, and says so in the log alone.
 */
export class RecordStore<Row> {
  private readonly browserStorageService = inject(BrowserStorageService);
  private readonly loggerService = inject(LoggerService);
  private database?: Promise<IDBDatabase>;

  constructor(
    private readonly name: string,
    /** The field by which a row is known. */
    private readonly keyPath: keyof Row & string,
    /** True in the local storage while there may be rows: the start of the app need not open the database then. */
    private readonly flag: (typeof AppStorageKey)[keyof typeof AppStorageKey],
  ) {}

  async getAll(): Promise<readonly Row[]> {
    return (await this.run('readonly', (store) => store.getAll() as IDBRequest<Row[]>)) ?? [];
  }
  async put(row: Row): Promise<void> {
    this.browserStorageService.setItemLocalStorage(this.flag, true);
    await this.run('readwrite', (store) => store.put(row));
  }
  async delete(key: IDBValidKey): Promise<void> {
    await this.run('readwrite', (store) => store.delete(key));
  }
  async clear(): Promise<void> {
    this.browserStorageService.removeItemLocalStorage(this.flag);
    await this.run('readwrite', (store) => store.clear());
  }

  private async run<Result>(
    mode: IDBTransactionMode,
    ask: (store: IDBObjectStore) => IDBRequest<Result>,
  ): Promise<Result | undefined> {
    try {
      const transaction = (await (this.database ??= this.open())).transaction(NAME, mode);
      const request = ask(transaction.objectStore(NAME));
      // Does not wait for the page, which may be closed in this very moment
      transaction.commit();
      await new Promise<void>((resolve, reject) => {
        transaction.oncomplete = () => resolve();
        transaction.onabort = () => reject(transaction.error);
      });
      return request.result;
    } catch (error) {
      this.loggerService.warn(`The database "${this.name}" does not work:`, error);
      return undefined;
    }
  }

  private open(): Promise<IDBDatabase> {
    return new Promise((resolve, reject) => {
      const request = indexedDB.open(this.name, 1);
      request.onupgradeneeded = () => request.result.createObjectStore(NAME, { keyPath: this.keyPath });
      request.onsuccess = () => resolve(request.result);
      request.onerror = () => reject(request.error);
    });
  }
}
