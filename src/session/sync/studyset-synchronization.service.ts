/*
 * Decides which studysets are synchronized, in which order and what follows a failure, and leaves
 * the exchange with the server to StudysetExchangeService. Every request, single or from the run
 * over all, is appended to one promise chain, so two exchanges never overlap within this service.
 * Each request has a LoginWatch from the moment it is made, so work of an account that has logged
 * out is dropped even if it was only waiting. Failures are reported and cleaned up here and then
 * passed on; the run over all catches them and goes on with the next studyset.
 */
import { Injectable, inject } from '@angular/core';
import { AuthStore } from '@/core/auth/auth.store';
import { MessageService } from '@/core/bus/message.service';
import { ServerIdsService } from '@/core/bus/server-ids.service';
import { SyncInProgressEvent, SyncQueuedEvent } from '@/core/bus/sync-event';
import { LoggerService } from '@/core/errors/logger.service';
import { SentryService } from '@/core/errors/sentry.service';
import { ServerContactService } from '@/core/http/server-contact.service';
import { NetworkService } from '@/core/platform/network.service';
import { PlatformService } from '@/core/platform/platform.service';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { CrossTableQueryService } from '@/data/device/cross-table-query.service';
import { StudysetsRepository } from '@/data/device/studysets.repository';
import { SyncDataDeletionService } from '@/data/device/sync-data-deletion.service';
import { LoginWatch } from './login-watch';
import { StudysetExchangeService } from './studyset-exchange.service';
import { UnresolvableSyncError } from './studyset-synchronization-body.service';

/**
 * Callers give a Partial of it, so an option that is left out is undefined and counts as not set.
 */
export interface SyncRequestOptions {
  /** The user has asked for it, and waits. */
  readonly manualSync: boolean;
  /** Allowed this time, whatever the settings say. */
  readonly downloadViaMobileNetwork: boolean;
}

/** Brings studysets on the device and on the server together, one after the other. */
@Injectable({ providedIn: 'root' })
export class StudysetSynchronizationService {
  private readonly studysetExchangeService = inject(StudysetExchangeService);
  private readonly syncDataDeletionService = inject(SyncDataDeletionService);
  private readonly crossTableQueryService = inject(CrossTableQueryService);
  private readonly studysetsRepository = inject(StudysetsRepository);
  private readonly studysetsStoreFacade = inject(StudysetsStoreFacade);
  private readonly serverIdsService = inject(ServerIdsService);
  private readonly messageService = inject(MessageService);
  private readonly authStore = inject(AuthStore);
  private readonly networkService = inject(NetworkService);
  private readonly serverContactService = inject(ServerContactService);
  private readonly platformService = inject(PlatformService);
  private readonly sentryService = inject(SentryService);
  private readonly loggerService = inject(LoggerService);

  /**
   * The end of the queue. It holds the last turn with its failure removed, so it never rejects and
   * the next turn can start.
   */
  private last: Promise<unknown> = Promise.resolve();

  /** Also goes on after one of them has failed. Gives whether the server has heard of everything. */
  async synchronizeAllStudysets(options: Partial<SyncRequestOptions> = {}): Promise<boolean> {
    // Throws here, while synchronizeStudyset just returns in the same situation: the boolean
    // result would otherwise have to claim something about a run that never took place.
    if (!this.networkService.isConnected())
      throw new Error('No Network Connection: Not triggering synchronizeAllStudysets');
    if (!this.platformService.isDevice)
      throw new Error('Not running on a device: Not triggering synchronizeAllStudysets');
    // Created before the first await, so that a logout during the query is noticed as well.
    const login = new LoginWatch(this.authStore);
    try {
      const studysetIds = await this.crossTableQueryService.getAllStudysetIdsToSync();
      this.loggerService.debug(`### FINAL studysetIdsToSync: ${JSON.stringify(studysetIds)}`);
      // Announced for all before the first one starts, so that listeners know of those that still
      // have to wait.
      for (const studysetId of studysetIds) this.messageService.sendSyncEvent(new SyncQueuedEvent({ studysetId }));
      let hasFailed = false;
      for (const studysetId of studysetIds) {
        // Stops the run, and gives true because nothing is left to do for an account that is gone.
        if (login.isOver) return true;
        // The others wait until it answers again
        if (this.serverContactService.isLost) return false;
        // Noted and logged only, so that the next studyset gets its turn.
        await this.synchronizeStudyset(studysetId, options).catch((error) => {
          hasFailed = true;
          this.loggerService.error(error);
        });
      }
      // Success of every sync isn't enough. Something can have been done during the run, or can
      // wait for an id that this run was the first to learn, and it is sent only by the next one.
      return !hasFailed && !(await this.crossTableQueryService.getStudysetIdsWithOfflineChanges()).length;
    } finally {
      login.end();
    }
  }

  /** Waits for the one that is running. Fails when the studyset could not be brought up to date. */
  async synchronizeStudyset(studysetId: number, options: Partial<SyncRequestOptions> = {}): Promise<void> {
    if (!this.platformService.isDevice) return;
    if (!this.networkService.isConnected())
      return this.loggerService.debug('No Network Connection: Not triggering synchronizeStudyset');
    // Starts when the request is queued and not when its turn comes, so a logout while waiting
    // counts too.
    const login = new LoginWatch(this.authStore);
    // Between reading last and replacing it there is no await, so calls keep their order. If A
    // runs and B and C are requested, B waits for A and C for B.
    const turn = this.last.then(() => this.synchronize(studysetId, options, login)).finally(() => login.end());
    // The queue gets the version that can't fail, the caller gets the turn itself and sees the
    // error.
    this.last = turn.catch(() => undefined);
    return turn;
  }

  private async synchronize(
    requestedId: number,
    options: Partial<SyncRequestOptions>,
    login: LoginWatch,
  ): Promise<void> {
    if (login.isOver) return;
    // The one before can have given it another
    const studysetId = this.serverIdsService.getStudysetId(requestedId);
    this.loggerService.debug(`synchronizeStudyset: studysetId ${studysetId} - requestOptions`, options);
    const start = Date.now();
    try {
      const [studyset, deletedIds] = await Promise.all([
        this.studysetsRepository.getStudyset(studysetId),
        this.crossTableQueryService.getIdsOfOfflineDeletedStudysets(),
      ]);
      // A studyset deleted offline may have no row any more, but the server still has to be told.
      // Only an id that is neither stored nor deleted is a leftover.
      if (studyset || deletedIds.includes(studysetId))
        await this.studysetExchangeService.run(studysetId, options, login);
      else await this.removeLeftovers(studysetId);
      this.loggerService.debug(`synchronizeStudyset ${studysetId} took ${Date.now() - start}ms`);
    } catch (error) {
      // Whoever is logged in by now has nothing to do with it
      if (login.isOver) return;
      // The exchange can have received a new id before it failed, so the id is looked up again and
      // the cleanup meets the right studyset.
      await this.handleFailure(this.serverIdsService.getStudysetId(studysetId), options, error);
      // Passed on after the cleanup, so that the run over all counts it as failed and a direct
      // caller hears of it.
      throw error;
    }
  }

  /**
   * Takes the waiting actions away too, since they refer to a studyset that no longer exists here.
   * Ends normally, so the run over all doesn't count it as a failure.
   */
  private async removeLeftovers(studysetId: number): Promise<void> {
    const text = `SHOULD NOT HAPPEN! Not executing sync! Studyset with id ${studysetId} does not exist and was not deleted offline`;
    this.loggerService.warn(text);
    this.sentryService.reportToSentry(text);
    await this.syncDataDeletionService.removeSynchronizedDataAndDeleteAllOfflineActions(studysetId);
  }

  /** What was done here and has not arrived stays, and is sent next time. */
  private async handleFailure(
    studysetId: number,
    { manualSync }: Partial<SyncRequestOptions>,
    error: unknown,
  ): Promise<void> {
    this.loggerService.error(`ERROR caught in synchronizeStudyset for studysetId ${studysetId}:`, error);
    // Sent before any cleanup, so that the display of progress ends even if the cleanup fails.
    this.messageService.sendSyncEvent(
      new SyncInProgressEvent({ studysetId, syncInProgress: false, syncSuccessful: false }),
    );
    // Trying again would not help with this error, so the studyset is removed from the database
    // and from the store, and the method ends before the treatment of ordinary failures.
    if (error instanceof UnresolvableSyncError) {
      this.sentryService.reportToSentry(
        `UNRESOLVABLE ERROR in synchronizeStudyset for studysetId ${studysetId}:`,
        error,
      );
      await this.syncDataDeletionService.deleteStudyset(studysetId);
      this.studysetsStoreFacade.removeStudyset(studysetId);
      return;
    }
    this.sentryService.reportToSentry(`Error caught in synchronizeStudyset for studysetId ${studysetId}:`, error);
    // Only when the user has asked for the sync. After a failure in the background, what was
    // downloaded earlier stays usable.
    if (manualSync) await this.syncDataDeletionService.removeSynchronizedData(studysetId);
  }
}
