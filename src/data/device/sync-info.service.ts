import { Injectable, inject } from '@angular/core';
import {
  EMPTY,
  Observable,
  catchError,
  distinctUntilChanged,
  filter,
  from,
  map,
  merge,
  startWith,
  switchMap,
} from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { MessageService } from '@/core/bus/message.service';
import { StudysetMessageService } from '@/core/bus/studyset-message.service';
import { OfflineChangesEvent, SyncEvent, SyncEventType } from '@/core/bus/sync-event';
import { LoggerService } from '@/core/errors/logger.service';
import { OfflineErrorType, OfflineModeError } from '@/core/errors/offline-mode.error';
import { PlatformService } from '@/core/platform/platform.service';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { injectLazily } from '@/core/util/inject-lazily';

export interface SyncAllowance {
  readonly syncAllowed: boolean;
  readonly syncAvailable: boolean;
}

/** Which studysets are kept on the device whole, so that they can be used and changed without a connection. */
@Injectable({ providedIn: 'root' })
export class SyncInfoService {
  private readonly platformService = inject(PlatformService);
  private readonly offlineStudysetsRepository = injectLazily(() =>
    import('./offline-studysets.repository').then((m) => m.OfflineStudysetsRepository),
  );
  private readonly crossTableQueryService = injectLazily(() =>
    import('./cross-table-query.service').then((m) => m.CrossTableQueryService),
  );
  private readonly messageService = inject(MessageService);
  private readonly loggerService = inject(LoggerService);
  private readonly authStore = inject(AuthStore);
  private readonly browserStorageService = inject(BrowserStorageService);

  private readonly changes$ = merge(
    inject(StudysetMessageService).onStudysetListChanged(),
    this.messageService.onSyncEvent().pipe(filter(changesWhatIsKept)),
  );
  /** Asked for every studyset of a list, so read once until something changes. */
  private offlineStudysetIds: Promise<ReadonlySet<number>> | undefined;
  private isAnnouncingChanges = false;

  readonly hasSynchronizedStudysets$: Observable<boolean>;

  constructor() {
    this.changes$.subscribe(() => (this.offlineStudysetIds = undefined));
    this.hasSynchronizedStudysets$ = this.changes$.pipe(
      startWith(undefined),
      switchMap(() => from(this.getOfflineStudysetIds()).pipe(catchError(() => EMPTY))),
      map((ids) => ids.size > 0),
      startWith(false),
      distinctUntilChanged(),
    );
  }

  /** Always false in a browser, which has no database. */
  async isSynchronized(studysetId: number): Promise<boolean> {
    return (await this.getOfflineStudysetIds()).has(studysetId);
  }

  /** Whether the device has the studyset whole, and something in it that the server does not know yet. */
  async isAheadOfServer(studysetId: number): Promise<boolean> {
    return (await this.isSynchronized(studysetId)) && this.crossTableQueryService.hasOfflineChanges(studysetId);
  }

  /** Whether something would be lost with what the device keeps. */
  async hasUnsentChanges(): Promise<boolean> {
    if (!this.platformService.isDevice) return false;
    try {
      return (await this.crossTableQueryService.getStudysetIdsWithOfflineChanges()).length > 0;
    } catch (error) {
      this.loggerService.error(error);
      return false;
    }
  }

  /** For a screen that shows a studyset: it also hears, by sync events, which studysets hold offline changes. */
  async getSyncInfoForStudyset(studysetId: number): Promise<boolean> {
    const isSynchronized = await this.isSynchronized(studysetId);
    void this.announceOfflineChanges();
    return isSynchronized;
  }

  /** Without a fallback, or with one that counts as false, the promise fails with an offline error. */
  async runIfStudysetIsSynchronized<Result>(
    studysetId: number,
    work: () => Promise<Result>,
    { fallback }: { readonly fallback?: Result } = {},
  ): Promise<Result> {
    if (await this.isSynchronized(studysetId)) return work();
    if (fallback) return fallback;
    throw new OfflineModeError(OfflineErrorType.INTERNET_CONNECTION_REQUIRED);
  }

  async isSyncAllowed(): Promise<SyncAllowance> {
    return { syncAllowed: this.authStore.isUserLoggedIn, syncAvailable: true };
  }

  getDownloadViaMobileNetwork(): boolean {
    return this.browserStorageService.getItemLocalStorage(AppStorageKey.DOWNLOAD_VIA_MOBILE_NETWORK) ?? false;
  }

  private async announceOfflineChanges(): Promise<void> {
    if (this.isAnnouncingChanges || !this.platformService.isDevice) return;
    this.isAnnouncingChanges = true;
    try {
      for (const studysetId of await this.crossTableQueryService.getStudysetIdsWithOfflineChanges())
        this.messageService.sendSyncEvent(new OfflineChangesEvent({ studysetId }));
    } catch (error) {
      this.loggerService.error(error);
    } finally {
      this.isAnnouncingChanges = false;
    }
  }

  private async getOfflineStudysetIds(): Promise<ReadonlySet<number>> {
    if (!this.platformService.isDevice) return new Set();
    this.offlineStudysetIds ??= this.offlineStudysetsRepository.getOfflineStudysetIds().then((ids) => new Set(ids));
    try {
      return await this.offlineStudysetIds;
    } catch (error) {
      this.offlineStudysetIds = undefined;
      throw error;
    }
  }
}

function changesWhatIsKept(event: SyncEvent): boolean {
  return (
    event.type === SyncEventType.SYNC_DATA_REMOVED ||
    (event.type === SyncEventType.SYNC_IN_PROGRESS && !!event.data.syncSuccessful)
  );
}
