import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { ConnectionState } from '@/core/app-state/app-state.slice';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { AuthStore } from '@/core/auth/auth.store';
import { LoggerService } from '@/core/errors/logger.service';
import { SentryService } from '@/core/errors/sentry.service';
import { ServerContactService } from '@/core/http/server-contact.service';
import { NetworkService } from '@/core/platform/network.service';
import { PlatformService } from '@/core/platform/platform.service';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { SyncInfoService } from '@/data/device/sync-info.service';
import { SynchronizationBaseService } from '@/data/device/synchronization-base.service';
import { GlobalSynchronizationService } from './global-synchronization.service';
import { StudysetSynchronizationService, SyncRequestOptions } from './studyset-synchronization.service';

/**
 * Brings device and server together when the connection comes back or gets better, when the server answers again, and
 * whenever the list of studysets has been fetched. One run at a time, and one more behind it.
 */
@Injectable({ providedIn: 'root' })
export class SynchronizationService extends SynchronizationBaseService {
  private readonly studysetSynchronizationService = inject(StudysetSynchronizationService);
  private readonly globalSynchronizationService = inject(GlobalSynchronizationService);
  private readonly syncInfoService = inject(SyncInfoService);
  private readonly appStoreFacade = inject(AppStoreFacade);
  private readonly userStoreFacade = inject(UserStoreFacade);
  private readonly authStore = inject(AuthStore);
  private readonly networkService = inject(NetworkService);
  private readonly serverContactService = inject(ServerContactService);
  private readonly platformService = inject(PlatformService);
  private readonly sentryService = inject(SentryService);
  private readonly loggerService = inject(LoggerService);

  private previousState?: ConnectionState;
  private isRunning = false;
  private runningUserId?: number;
  private isNextQueued = false;

  init(): void {
    this.appStoreFacade.connectionInfo$.subscribe(({ connectionState }) => this.onConnection(connectionState));
    this.serverContactService.returns$.subscribe(() => void this.triggerSynchronizeAll({}, { queueIfRunning: true }));
  }

  /** Never fails. `queueIfRunning` for a run that can do more than the one that is going. */
  async triggerSynchronizeAll(
    options: Partial<SyncRequestOptions> = {},
    { queueIfRunning = false }: { readonly queueIfRunning?: boolean } = {},
  ): Promise<void> {
    if (!this.platformService.isDevice || !this.authStore.isUserLoggedIn) return;
    try {
      await firstValueFrom(this.userStoreFacade.user$);
    } catch (error) {
      this.sentryService.reportToSentry('triggerSynchronizeAll: Error getting User:', error);
      return this.loggerService.error('triggerSynchonizeAll: ERROR GETTING USER', error);
    }
    await this.run(options, { queueIfRunning });
  }

  private onConnection(state: ConnectionState): void {
    const previous = this.previousState;
    this.previousState = state;
    this.loggerService.debug(`SYNCHRONIZATION SERVICE: connection changed: ${state}, was ${previous}`);
    const wasOffline = previous === ConnectionState.OFFLINE;
    if (state === ConnectionState.WIFI && (wasOffline || previous === ConnectionState.CELLULAR))
      // The run that is going over the mobile network leaves out what is large
      void this.triggerSynchronizeAll({}, { queueIfRunning: !this.syncInfoService.getDownloadViaMobileNetwork() });
    if (state === ConnectionState.CELLULAR && wasOffline) void this.triggerSynchronizeAll();
  }

  private async run(
    options: Partial<SyncRequestOptions>,
    { queueIfRunning = false, isRepeated = false }: { readonly queueIfRunning?: boolean; isRepeated?: boolean } = {},
  ): Promise<void> {
    const { userId } = this.authStore;
    if (this.isRunning) {
      // One that still comes to its end after a logout does nothing for whoever is logged in now
      const isQueued = queueIfRunning || this.runningUserId !== userId;
      this.isNextQueued ||= isQueued;
      return this.loggerService.debug(
        isQueued
          ? 'QUEUEING another synchronizeAll call...'
          : 'There is already a synchronizeAll-Call running: Not doing anything!',
      );
    }
    if (!this.networkService.isConnected()) {
      // The connection can be back before this service is told of any
      this.previousState = ConnectionState.OFFLINE;
      return this.loggerService.debug('No network connection: Not executing synchronizeAll()');
    }
    // Its return begins a run
    if (this.serverContactService.isLost) return;
    this.isRunning = true;
    this.runningUserId = userId;
    let isComplete = false;
    try {
      isComplete = await this.studysetSynchronizationService.synchronizeAllStudysets(options);
      if (this.authStore.userId === userId) await this.globalSynchronizationService.synchronizeGlobalChanges();
    } catch (error) {
      this.loggerService.error(error);
    } finally {
      this.isRunning = false;
    }
    // After a gap the connection can be back before the run has failed
    if (!isComplete && !isRepeated && this.authStore.userId === userId) this.isNextQueued = true;
    if (!this.isNextQueued) return;
    this.loggerService.debug('RETRIGGERING SYNCHRONIZE ALL');
    this.isNextQueued = false;
    if (this.authStore.isUserLoggedIn) await this.run(options, { isRepeated: true });
  }
}
