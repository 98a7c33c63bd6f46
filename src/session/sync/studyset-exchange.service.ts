/*
 * Carries one studyset through a synchronisation, from its waiting actions to the screens. `run`
 * gets a body, `send` posts it and reads the answer, and `takeOver` writes that in one transaction
 * before the store and the open pages hear of it. Waiting changes go in a request of their own
 * when the device asks for everything. The login is checked again between the steps, since it can
 * end during a wait. A studyset made on the device changes its id on the way, so the later steps
 * use the id from the answer.
 */
import { Injectable, inject } from '@angular/core';
import equal from 'fast-deep-equal';
import { firstValueFrom } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { MessageService } from '@/core/bus/message.service';
import { ServerIdsService } from '@/core/bus/server-ids.service';
import { StudysetMessageService } from '@/core/bus/studyset-message.service';
import {
  SubtopicSyncInProgressEvent,
  SyncDataPendingEvent,
  SyncDataRemovedEvent,
  SyncInProgressEvent,
} from '@/core/bus/sync-event';
import { LoggerService } from '@/core/errors/logger.service';
import { SentryService } from '@/core/errors/sentry.service';
import { BaseService } from '@/core/http/base.service';
import { ServerContactService } from '@/core/http/server-contact.service';
import { NetworkService } from '@/core/platform/network.service';
import { Json } from '@/core/util/key-mapping';
import { Studyset } from '@/models/studyset';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { DatabaseService } from '@/data/device/database/database.service';
import { FlashcardImageRepository } from '@/data/device/flashcard-image.repository';
import { LastSyncRepository } from '@/data/device/last-sync.repository';
import { StudysetContentService, StudysetExchange, TakenOver } from '@/data/device/studyset-content.service';
import { SyncDataDeletionService } from '@/data/device/sync-data-deletion.service';
import { SyncInfoService } from '@/data/device/sync-info.service';
import { LoginWatch } from './login-watch';
import { OfflinePatchesService } from './offline-patches.service';
import { StudysetAnswer, readStudysetAnswer } from './studyset-answer';
import { StudysetSynchronizationBodyService, SynchronizationBody } from './studyset-synchronization-body.service';
import type { SyncRequestOptions } from './studyset-synchronization.service';

/** In milliseconds. The server goes through all that was done in a long time. */
const ANSWER_TIME_LIMIT = 3 * 60_000;

/**
 * `as const` keeps the exact names for the type below, and `satisfies` checks that each is a key
 * of `Studyset`.
 */
const COUNTS = [
  'flashcardCount',
  'flashcardGoodCount',
  'flashcardMediumCount',
  'flashcardBadCount',
  'flashcardUnseenCount',
  'flashcardTrashCount',
  'flashcardRatingsCounter',
] as const satisfies readonly (keyof Studyset)[];
type FlashcardCounts = Partial<Pick<Studyset, (typeof COUNTS)[number]>>;
interface CountsBefore {
  /** When the request was sent. */
  readonly countsBefore: FlashcardCounts;
}

/** Tells the server what was done here in one studyset, and takes over what the device lacks. */
@Injectable({ providedIn: 'root' })
export class StudysetExchangeService {
  private readonly bodyService = inject(StudysetSynchronizationBodyService);
  private readonly contentService = inject(StudysetContentService);
  private readonly offlinePatchesService = inject(OfflinePatchesService);
  private readonly syncDataDeletionService = inject(SyncDataDeletionService);
  private readonly syncInfoService = inject(SyncInfoService);
  private readonly databaseService = inject(DatabaseService);
  private readonly flashcardImageRepository = inject(FlashcardImageRepository);
  private readonly lastSyncRepository = inject(LastSyncRepository);
  private readonly studysetsStoreFacade = inject(StudysetsStoreFacade);
  private readonly serverIdsService = inject(ServerIdsService);
  private readonly messageService = inject(MessageService);
  private readonly studysetMessageService = inject(StudysetMessageService);
  private readonly baseService = inject(BaseService);
  private readonly serverContactService = inject(ServerContactService);
  private readonly authStore = inject(AuthStore);
  private readonly networkService = inject(NetworkService);
  private readonly sentryService = inject(SentryService);
  private readonly loggerService = inject(LoggerService);

  async run(
    studysetId: number,
    { manualSync = false, downloadViaMobileNetwork = false }: Partial<SyncRequestOptions>,
    login: LoginWatch,
  ): Promise<void> {
    this.messageService.sendSyncEvent(new SyncInProgressEvent({ studysetId, syncInProgress: true }));
    // A manual run counts as kept even when the device has not synchronised the studyset before.
    // This decides whether contents are asked for, and whether images and the time are stored.
    const isKept = manualSync || (await this.syncInfoService.isSynchronized(studysetId));
    const mayDownload = downloadViaMobileNetwork || this.syncInfoService.getDownloadViaMobileNetwork();
    // Wi-Fi alone is enough; without it, either the caller or the stored setting has to allow the
    // mobile network.
    const fullSync = this.networkService.hasWifiConnection() || mayDownload;

    // When the studyset is not kept, only the changes are to be told, so the body is built for
    // that.
    const request = await this.bodyService.buildBody(studysetId, !isKept);
    // That one has no room for what was done here, which therefore goes ahead of it
    const told = request.asksForEverything ? await this.bodyService.buildBody(studysetId, true) : undefined;
    // With two ratings waiting and no earlier exchange, two requests go out: the ratings first,
    // then the one for everything. With nothing waiting the first is left out.
    if (told?.sentActions.length) {
      const answer = await this.send(told, { fullSync, processOnly: true, login });
      if (!answer) return this.removeStudyset(studysetId);
      // An answer to `process_only` is read without contents, so it is marked as not whole.
      await this.takeOver({ ...answer, ...told, requestedId: studysetId, isSwitchedOn: false, isWhole: false }, login);
    }

    // Read before the main request and stored only at the end, so that what happens on the server
    // during the exchange is not passed over next time.
    const time = Date.now();
    // A studyset that is not kept normally needs no contents back. If a patch waits for a new
    // card, say -7, `needsAnswer` is true and they are asked for after all, because the card's new
    // id is in them.
    const processOnly = !isKept && !request.needsAnswer;
    const answer = await this.send(request, { fullSync, processOnly, login });
    if (!answer) return this.removeStudyset(studysetId);
    const { errors, images, isDataPending, studyset } = answer;
    // The request for everything names no sent actions, so those told ahead of it are handed over
    // instead. One subtopic that could not be read is enough to make the answer not whole.
    const exchange = {
      ...answer,
      requestedId: studysetId,
      sentActions: told?.sentActions ?? request.sentActions,
      isSwitchedOn: manualSync,
      isWhole: !errors.length,
    };
    if (!(await this.takeOver(exchange, login))) {
      // Made here, and deleted while the server was making it: it hears of that at once
      if (studysetId > 0) return;
      // If -3 was answered as 512, the studyset is now removed as 512 and a second run starts for
      // that id. Being positive, it would stop at the check above and not go round again.
      await this.syncDataDeletionService.removeStudyset(studyset.id);
      this.studysetsStoreFacade.removeStudyset(studyset.id);
      return this.run(studyset.id, {}, login);
    }
    // Has to follow the takeover: patches with a negative card or studyset id are skipped, and the
    // server's ids are known only now.
    await this.offlinePatchesService.sendForStudyset(studyset.id, login);

    if (isKept) {
      // The callback lets the images be given up when the login ends in the meantime.
      const hasImages = await this.flashcardImageRepository.synchronizeToDB(images, studyset.id, () => !login.isOver);
      login.throwIfOver();
      // With the time of an earlier exchange the server sends again what is missing
      if (hasImages && !isDataPending && !errors.length)
        await this.databaseService.executeSql(
          this.lastSyncRepository.insertOrUpdateLastStudysetSync(studyset.id, time),
        );
    }
    // A new studyset began under its negative id and ends under the one from the answer.
    login.throwIfOver();
    const end = { studysetId: studyset.id, syncInProgress: false, syncSuccessful: true };
    this.messageService.sendSyncEvent(new SyncInProgressEvent(end));
    if (isDataPending) this.messageService.sendSyncEvent(new SyncDataPendingEvent({ studysetId: studyset.id }));
  }

  /** Gives nothing when the server has no such studyset any more. */
  private async send(
    { body }: SynchronizationBody,
    { processOnly, fullSync, login }: { readonly processOnly: boolean; readonly fullSync: boolean; login: LoginWatch },
  ): Promise<(StudysetAnswer & CountsBefore) | undefined> {
    // Taken before the request, to be compared with the counts after it. Each body carries
    // `studyset_id`, also the one that asks for everything.
    const countsBefore = await this.getCounts(Number(body['studyset_id']));
    login.throwIfOver();
    // Waits for at most 180,000 milliseconds, unless a logout or a long loss of contact ends it
    // sooner.
    const answer = await firstValueFrom(
      this.baseService
        .post<Json>(`users/${this.authStore.userId}/synchronize/`, body, {
          params: { process_only: processOnly, full_sync: fullSync },
          version: '3.0',
          timeLimit: ANSWER_TIME_LIMIT,
        })
        .pipe(this.authStore.untilLogout(), this.serverContactService.untilLongLoss()),
    );
    login.throwIfOver();
    this.loggerService.debug('errors property in response:', answer['errors']);
    const node = answer['studyset'] as Json | undefined;
    if (!node) throw new Error("ERROR: Sync Response did not contain a 'studyset' key!");
    // Not an error: `run` takes the missing answer as the sign to remove the studyset here.
    if (node['studyset_deleted']) return undefined;
    const { warnings, ...read } = readStudysetAnswer(node, { hasContent: !processOnly });
    // Neither warnings nor errors of subtopics stop the exchange; what could be read is still
    // taken over.
    for (const warning of warnings) this.sentryService.reportToSentry(warning);
    for (const error of read.errors) this.loggerService.error(error);
    return { ...read, warnings, countsBefore };
  }

  /** False when the user has deleted the studyset meanwhile. */
  private async takeOver(
    { countsBefore, ...exchange }: StudysetExchange & CountsBefore,
    login: LoginWatch,
  ): Promise<boolean> {
    // The first entry is the studyset itself, so only subtopics are announced by name.
    for (const { studyset } of exchange.contents.slice(1))
      this.messageService.sendSyncEvent(
        new SubtopicSyncInProgressEvent({ studysetId: exchange.requestedId, name: studyset.name }),
      );
    const taken = await this.databaseService.transaction((transaction) => {
      // Checked inside, because the login may end before the transaction gets its turn, and
      // nothing of it may be written then.
      login.throwIfOver();
      return this.contentService.takeOver(transaction, exchange);
    });
    login.throwIfOver();
    if (!taken) return false;
    // The device may keep more now
    this.studysetMessageService.sendOnStudysetListChanged();
    // Read before `showOnScreens` puts the answer's studyset into the store, and under the old id,
    // which the store still has at this point. If 10 cards were unseen before the request and 9
    // are now, the counts differ and the present ones replace those of the answer. If they are
    // equal, the answer's stand.
    const counts = await this.getCounts(exchange.requestedId);
    this.showOnScreens(taken);
    // What was learned while the answer was on its way is not in it
    if (!equal(counts, countsBefore))
      this.studysetsStoreFacade.updateStudyset({ id: exchange.studyset.id, changes: counts });
    // Left until the screens have been given the new state.
    await this.flashcardImageRepository.deleteFiles(taken.images);
    return true;
  }

  /** As the screens show them; none while the store lacks the studyset. */
  private async getCounts(studysetId: number): Promise<FlashcardCounts> {
    const studyset = await firstValueFrom(this.studysetsStoreFacade.studysetByIdUnfiltered(studysetId));
    // Two empty results are equal, so a studyset missing from the store both times causes no
    // update.
    return studyset ? Object.fromEntries(COUNTS.map((count) => [count, studyset[count]])) : {};
  }

  private showOnScreens({ studysets, ids, removedSubtopicIds }: TakenOver): void {
    for (const studyset of studysets) this.studysetsStoreFacade.setStudyset(studyset);
    // Open pages turn to the new ids before the old ones go
    this.serverIdsService.announce(ids);
    // The keys are the ids that were replaced. The set keeps an id that is also among the removed
    // subtopics from being handled twice.
    for (const id of new Set([...ids.studysets.keys(), ...removedSubtopicIds])) {
      this.studysetsStoreFacade.removeStudyset(id);
      this.messageService.sendSyncEvent(new SyncDataRemovedEvent({ studysetId: id }));
    }
  }

  /**
   * The device comes first: if that fails, the studyset stays in the store.
   */
  private async removeStudyset(studysetId: number): Promise<void> {
    this.loggerService.debug(`removing all data for studyset with id ${studysetId}`);
    await this.syncDataDeletionService.removeSynchronizedDataAndDeleteAllOfflineActions(studysetId);
    this.studysetsStoreFacade.removeStudyset(studysetId);
  }
}
