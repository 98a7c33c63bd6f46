import { Injectable, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import {
  Observable,
  ReplaySubject,
  combineLatest,
  concat,
  defer,
  distinctUntilChanged,
  filter,
  ignoreElements,
  map,
  switchMap,
} from 'rxjs';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { MessageService } from '@/core/bus/message.service';
import { SyncEvent, SyncEventType } from '@/core/bus/sync-event';
import { LoggerService } from '@/core/errors/logger.service';
import { OfflineErrorType } from '@/core/errors/offline-mode.error';
import { ServerContactService } from '@/core/http/server-contact.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { NetworkService } from '@/core/platform/network.service';
import { PlatformService } from '@/core/platform/platform.service';
import { injectLazily } from '@/core/util/inject-lazily';
import { SyncInfoService } from '@/data/device/sync-info.service';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { AnalyticsService } from '@/session/analytics.service';
import { StudysetSynchronizationService, SyncRequestOptions } from '@/session/sync/studyset-synchronization.service';
import { SyncState } from '@/ui/kit/sync-button/sync-state';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { UtilsService } from '@/ui/overlays/utils.service';

interface SyncDisplay {
  readonly syncState: SyncState;
  readonly syncTextTranslationKey: string;
  /** Stands behind the text, such as the name of a subtopic. */
  readonly syncTextSuffix: string;
  /** A second line, already translated. */
  readonly syncSubText: string;
  /** What a tap on the second line does. */
  readonly syncSubAction?: () => void;
}

const Synchronized: SyncDisplay = {
  syncState: SyncState.SYNCHRONIZED,
  syncTextTranslationKey: 'SUBJECT_CARD.SYNCHRONIZED',
  syncTextSuffix: '',
  syncSubText: '',
};
const NotSynchronized: SyncDisplay = {
  ...Synchronized,
  syncState: SyncState.NOT_SYNCHRONIZED,
  syncTextTranslationKey: 'SUBJECT_CARD.NOT_SYNCHRONIZED',
};
const Queued: SyncDisplay = {
  ...Synchronized,
  syncState: SyncState.IN_PROGRESS,
  syncTextTranslationKey: 'SUBJECT_CARD.SYNC_PENDING',
};

/**
 * Whether one studyset is kept on the device, and the switch that changes it. Provided by each card and page that shows
 * a studyset; all follow the same sync events.
 */
@Injectable()
export class SubjectCardSyncStore {
  private readonly syncInfoService = inject(SyncInfoService);
  private readonly syncDataDeletionService = injectLazily(() =>
    import('@/data/device/sync-data-deletion.service').then((m) => m.SyncDataDeletionService),
  );
  private readonly studysetSynchronizationService = inject(StudysetSynchronizationService);
  private readonly studysetsStoreFacade = inject(StudysetsStoreFacade);
  private readonly messageService = inject(MessageService);
  private readonly networkService = inject(NetworkService);
  private readonly platformService = inject(PlatformService);
  private readonly translationService = inject(TranslationService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly utilsService = inject(UtilsService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly loggerService = inject(LoggerService);

  private readonly studysetId$ = new ReplaySubject<number>(1);
  private readonly studysetId = toSignal(this.studysetId$);
  private readonly display = signal(NotSynchronized);
  private readonly isSwitchedOn = signal(false);
  /** The user waits for the first download. */
  private readonly isManualSync = signal(false);
  /** What the user has agreed to holds for another try. */
  private mayUseMobileNetwork = false;
  private readonly isConnected = toSignal(
    combineLatest([inject(AppStoreFacade).connectionInfo$, inject(ServerContactService).isLost$]).pipe(
      map(([{ isConnected }, isServerLost]) => isConnected && !isServerLost),
    ),
    { initialValue: true },
  );

  readonly studyset = toSignal(this.studysetId$.pipe(switchMap((id) => this.studysetsStoreFacade.studysetById(id))));

  readonly syncViewModel = computed(() => {
    const display = this.display();
    const { syncState } = display;
    const disabled = this.isDisabled();
    const isBusy = syncState === SyncState.IN_PROGRESS || syncState === SyncState.DELETING;
    return {
      ...display,
      /** The studyset cannot be opened or acted on at the moment. */
      disabled,
      displaySyncIcon: syncState !== SyncState.NOT_SYNCHRONIZED,
      isSwitchedOn: this.isSwitchedOn(),
      isSwitchDisabled: isBusy || disabled || !this.platformService.isDevice,
    };
  });

  constructor() {
    this.studysetId$
      .pipe(
        distinctUntilChanged(),
        switchMap((id) => concat(this.loadState(id), this.eventsOf(id))),
        takeUntilDestroyed(),
      )
      .subscribe((event) => this.handleEvent(event));
  }

  setStudysetId(studysetId: number): void {
    this.studysetId$.next(studysetId);
  }

  /** The user has moved the switch. */
  toggle(isOn: boolean): void {
    this.isSwitchedOn.set(isOn);
    this.analyticsService.trackEvent({ action: `subjects_sync_toggle_${isOn}` });
    if (!isOn) return this.askForRemoval();
    if (this.networkService.hasWifiConnection() || this.syncInfoService.getDownloadViaMobileNetwork())
      return void this.synchronize({ manualSync: true });
    if (this.networkService.isConnected()) this.askForMobileDownload();
  }

  private readonly isDisabled = computed(() => {
    const { syncState } = this.display();
    const isFirstDownload = this.isManualSync() && syncState === SyncState.IN_PROGRESS;
    // What lies on the device can be used, also while an update waits for the network
    if (!this.isConnected())
      return syncState !== SyncState.SYNCHRONIZED && (this.isManualSync() || !this.isSwitchedOn());
    const isUnknownToServer = (this.studysetId() ?? 0) < 0;
    const isBeingCreated = isUnknownToServer && (syncState === SyncState.IN_PROGRESS || syncState === SyncState.ERROR);
    return isFirstDownload || isBeingCreated;
  });

  private loadState(id: number): Observable<never> {
    return defer(() => {
      this.mayUseMobileNetwork = false;
      return this.showStateOnDevice(id);
    }).pipe(ignoreElements());
  }

  private async showStateOnDevice(id: number): Promise<void> {
    try {
      const isKept = await this.syncInfoService.getSyncInfoForStudyset(id);
      // Another studyset may be shown by now
      if (id !== this.studysetId()) return;
      this.display.set(isKept ? Synchronized : NotSynchronized);
      this.isSwitchedOn.set(isKept);
    } catch (error) {
      this.loggerService.error(error);
    }
  }

  /** An exchange that only sends changes ends like any other, with nothing kept on the device. */
  private async correctStateOnDevice(id: number): Promise<void> {
    // What was said since then, as of missing pictures, stays
    const isKept = await this.syncInfoService.getSyncInfoForStudyset(id).catch(() => true);
    if (id !== this.studysetId()) return;
    this.isSwitchedOn.set(isKept);
    if (!isKept) this.display.set(NotSynchronized);
  }

  private eventsOf(id: number): Observable<SyncEvent> {
    return this.messageService.onSyncEvent().pipe(filter(({ data }) => data.studysetId === id));
  }

  private handleEvent(event: SyncEvent): void {
    const { syncState } = this.display();
    this.change({ syncSubAction: undefined });
    if (event.type === SyncEventType.SYNC_DATA_REMOVED) {
      this.isSwitchedOn.set(false);
      return this.change(NotSynchronized);
    }
    if (event.type === SyncEventType.SYNC_IN_PROGRESS && !event.data.syncInProgress && event.data.syncSuccessful) {
      this.change(Synchronized);
      return void this.correctStateOnDevice(event.data.studysetId);
    }
    if (!this.isManualSync() && syncState === SyncState.NOT_SYNCHRONIZED) return;

    switch (event.type) {
      case SyncEventType.SYNC_QUEUED:
        return this.change(Queued);
      case SyncEventType.SYNC_IN_PROGRESS:
        return event.data.syncInProgress ? this.change(this.running()) : this.showFailure();
      case SyncEventType.SUBTOPIC_SYNC_IN_PROGRESS:
        if (syncState === SyncState.IN_PROGRESS)
          this.change({ ...this.running(), syncTextSuffix: `(${event.data.name})` });
        return;
      case SyncEventType.IMAGES_DOWNLOAD_PROGRESS: {
        const { imagesDownloadedCount, totalImagesCount } = event.data;
        return this.change({
          syncSubText: imagesDownloadedCount
            ? `${imagesDownloadedCount} / ${totalImagesCount} ${this.translate('IMAGES_DOWNLOADED')}`
            : this.translate('DOWNLOADING_IMAGES'),
        });
      }
      case SyncEventType.OFFLINE_CHANGES:
        return this.change({ syncSubText: this.translate('SYNCHRONIZED_OFFLINE_CHANGES') });
      case SyncEventType.SYNC_DATA_PENDING:
        return this.change({
          syncSubText: this.translate('SYNCHRONIZED_DATA_PENDING'),
          syncSubAction: () => {
            if (this.platformService.isDevice) void this.synchronize({ downloadViaMobileNetwork: true });
          },
        });
    }
  }

  private running(): SyncDisplay {
    const textKey = this.isManualSync() ? 'INITIAL_SYNC_IN_PROGRESS' : 'SYNC_IN_PROGRESS';
    return { ...Queued, syncTextTranslationKey: `SUBJECT_CARD.${textKey}` };
  }

  private showFailure(): void {
    const isConnected = this.isConnected();
    this.change({
      syncState: SyncState.ERROR,
      syncTextTranslationKey: 'SUBJECT_CARD.SYNC_FAILED',
      syncTextSuffix: '',
      syncSubText: isConnected ? this.translate('RETRY_SYNC') : '',
      syncSubAction: isConnected ? () => this.retry() : undefined,
    });
  }

  private retry(): void {
    this.analyticsService.trackEvent({ action: 'subjects_sync_retry' });
    // A first download that has failed has switched itself off
    void this.synchronize({
      manualSync: !this.isSwitchedOn(),
      downloadViaMobileNetwork: this.mayUseMobileNetwork,
    });
  }

  private async synchronize({
    manualSync = false,
    downloadViaMobileNetwork = false,
  }: Partial<SyncRequestOptions>): Promise<void> {
    const studysetId = this.studysetId();
    if (studysetId === undefined) return;
    this.isSwitchedOn.set(true);
    this.isManualSync.set(manualSync);
    this.mayUseMobileNetwork = downloadViaMobileNetwork;
    try {
      const { syncAllowed } = await this.syncInfoService.isSyncAllowed();
      if (!syncAllowed)
        return this.utilsService.showOfflineErrorAlert(OfflineErrorType.OFFLINE_MODE_UNAVAILABLE, () =>
          this.isSwitchedOn.set(false),
        );
    } catch (error) {
      return this.loggerService.error(error);
    }
    this.analyticsService.trackEvent({ action: 'subjects_sync_synchronize' });
    try {
      await this.studysetSynchronizationService.synchronizeStudyset(studysetId, {
        manualSync,
        downloadViaMobileNetwork,
      });
    } catch {
      this.showFailure();
      if (manualSync) this.isSwitchedOn.set(false);
    } finally {
      this.analyticsService.trackEvent({ action: 'subjects_sync_synchronize_complete' });
      this.isManualSync.set(false);
    }
  }

  private askForMobileDownload(): void {
    void this.customDialogService.showSimpleDialog({
      textTranslationKey: 'SUBJECT_CARD.DOWNLOAD_IN_MOBILE_NETWORK_MESSAGE',
      confirmButtonTranslationKey: 'GLOBAL.CONTINUE',
      confirmHandler: () => void this.synchronize({ manualSync: true, downloadViaMobileNetwork: true }),
      cancelHandler: () => this.isSwitchedOn.set(false),
    });
  }

  private askForRemoval(): void {
    void this.customDialogService.showSimpleDialog({
      textTranslationKey: 'OFFLINE_MODE.REMOVE_SYNCHRONIZATION.MESSAGE',
      confirmButtonTranslationKey: 'OFFLINE_MODE.REMOVE_SYNCHRONIZATION.DELETE',
      isDestructive: true,
      confirmHandler: () => void this.removeFromDevice(),
      cancelHandler: () => this.isSwitchedOn.set(true),
    });
  }

  private async removeFromDevice(): Promise<void> {
    const studysetId = this.studysetId();
    if (studysetId === undefined) return;
    this.analyticsService.trackEvent({ action: 'subjects_sync_remove_synchronized_data' });
    this.change({
      syncState: SyncState.DELETING,
      syncTextTranslationKey: 'SUBJECT_CARD.DELETING',
      syncTextSuffix: '',
    });
    const isRemoved = await this.syncDataDeletionService.removeSynchronizedData(studysetId).catch(() => false);
    this.display.set(isRemoved ? NotSynchronized : Synchronized);
    this.isSwitchedOn.set(!isRemoved);
  }

  private change(changes: Partial<SyncDisplay>): void {
    this.display.update((display) => ({ ...display, ...changes }));
  }

  private translate(key: string): string {
    return this.translationService.get(`SUBJECT_CARD.${key}`);
  }
}

export type SyncViewModel = ReturnType<SubjectCardSyncStore['syncViewModel']>;
