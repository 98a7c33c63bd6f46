/*
 * Routes each flashcard operation to the server or to the device's own storage, through the
 * inherited helpers onlineOrOffline, inOrder and onlyOnline. inOrder gets an online half, an
 * offline half and a test for whether the device is ahead of the server; online changes to cards
 * the device may hold are also passed on to it with onDevice. Creating, editing, tagging, linking,
 * moving and deleting report to the changes service once they have succeeded. Changes to an
 * existing card share a queue keyed by its id. Negative ids stand for what was made offline, and
 * much of the routing rests on that sign.
 */
import { Injectable, InjectionToken, inject } from '@angular/core';
import { MonoTypeOperatorFunction, Observable, ObservableInput, firstValueFrom, tap, throwError } from 'rxjs';
import { OfflineErrorType } from '@/core/errors/offline-mode.error';
import { ChangeQueue } from '@/core/util/change-queue';
import { injectLazily } from '@/core/util/inject-lazily';
import { ProxyService } from '@/data/api/proxy.service';
import { FeedbackState } from '@/models/feedback-state';
import { Flashcard } from '@/models/flashcard';
import { FlashcardChunk } from '@/models/flashcard-chunk';
import { FlashcardCreation, FlashcardEditData } from '@/models/flashcard-edit';
import { FlashcardFilterSettings } from '@/models/flashcard-filter-settings';
import { AdFlashcardProvider } from '@/models/flashcard.factory';
import { FlashcardSelectionInfo } from '@/models/flashcard-selection-info';
import { SharedState } from '@/models/shared-state';
import { SyncInfoService } from '@/data/device/sync-info.service';
import type { StudysetPlace } from '@/data/device/offline-actions.repository';
import { FlashcardChangesService } from './flashcard-changes.service';
import { FlashcardImageUploadProgress, FlashcardPaging, FlashcardsOnlineService } from './flashcards-online.service';

/**
 * Where cards are linked or moved to. toPlace keeps the two ids under the names that StudysetPlace
 * uses and drops the name.
 */
export interface FlashcardDestination {
  readonly studysetId: number;
  readonly name: string;
  readonly parentStudysetId?: number;
}

/**
 * Reads and changes flashcards, with a connection on the server, else on the device if that keeps the studyset. The
 * cards in the store are left to the screens; what else follows from a change is up to `FlashcardChangesService`.
 */
@Injectable({ providedIn: 'root' })
export class FlashcardsProxyService extends ProxyService {
  private readonly flashcardChangesService = inject(FlashcardChangesService);
  private readonly flashcardsOnlineService = inject(FlashcardsOnlineService);
  /**
   * The dynamic import keeps the storage code in a chunk of its own, so a static import of that
   * service here would undo the lazy loading.
   */
  private readonly flashcardsOfflineService = injectLazily(() =>
    import('@/data/device/flashcards-offline.service').then((m) => m.FlashcardsOfflineService),
  );
  private readonly syncInfoService = inject(SyncInfoService);
  /**
   * One queue for content, state and tag changes alike, so that changes to the same card meet in
   * it whichever method they come from.
   */
  private readonly changeQueue = new ChangeQueue();

  /**
   * Passed through as a reference, so that whoever injects FlashcardsBaseService gets it from the
   * same object as the initial batch.
   */
  readonly getFlashcardForAd = AdFlashcardProvider.getFlashcardForAd;

  /** In the order of the server, so only with a connection. */
  getInitialFlashcards(
    studysetId: number,
    settings: FlashcardFilterSettings,
    paging: FlashcardPaging,
  ): Observable<FlashcardChunk> {
    // The offline half fails as a stream: throwError hands the error to the subscriber's error
    // callback, where a plain throw would hit the code that builds the stream.
    return this.onlineOrOffline(
      () => this.flashcardsOnlineService.getFlashcardsChunk(studysetId, settings, paging),
      () => throwError(() => new Error('initial batch not available offline')),
    );
  }

  /** Those that are gone are left out. */
  getFlashcardsByIds({ id }: StudysetPlace, flashcardIds: readonly number[]): Observable<readonly Flashcard[]> {
    return this.inOrder({
      online: () =>
        this.flashcardsOnlineService
          .getFlashcardsByIds(id, flashcardIds)
          .pipe(
            this.onDevice<readonly Flashcard[]>((flashcards) =>
              this.flashcardsOfflineService.completeFlashcards(id, flashcards),
            ),
          ),
      offline: () => this.flashcardsOfflineService.getFlashcardsByIds(id, flashcardIds),
      // One negative id is enough, be it the studyset's or a card's. In studyset 5 the ids [12,
      // -4] give true, while [12, 13] and an empty list give false.
      isAheadOfServer: () => id < 0 || flashcardIds.some((flashcardId) => flashcardId < 0),
    });
  }

  /** Starts at once. */
  async createFlashcard(studyset: StudysetPlace, creation: FlashcardCreation): Promise<Flashcard> {
    // firstValueFrom subscribes right away, which is what starts the work, and rejects if the
    // stream fails or ends without a value. The studyset id and the content together identify the
    // creation, so that one the server may have made already is not made again on the device.
    const created = await firstValueFrom(
      this.inOrder({
        online: () =>
          this.flashcardsOnlineService
            .createFlashcard(studyset.id, creation)
            .pipe(this.onDevice((created) => this.flashcardsOfflineService.mirrorCreation(studyset.id, created))),
        offline: () => this.flashcardsOfflineService.createFlashcard(studyset, creation),
        // The server cannot resolve a studyset or a tag that so far exists only under a negative
        // id, so a creation that refers to either counts as ahead of it.
        isAheadOfServer: () => studyset.id < 0 || hasOfflineTag(creation),
        creation: [studyset.id, creation],
      }),
    );
    // Reached only when one of the halves has delivered a card; a rejection above skips it.
    this.flashcardChangesService.onCreated(studyset, created, creation);
    return created;
  }

  /**
   * The tags in the edit matter twice: update looks for offline ones among them to choose the
   * half, and onTagsChanged compares from the card as it was passed in, not from the updated one.
   */
  updateFlashcard(studyset: StudysetPlace, flashcard: Flashcard, edit: FlashcardEditData): Observable<Flashcard> {
    return this.update(studyset, flashcard, edit, {
      online: () =>
        this.flashcardsOnlineService.updateFlashcard(studyset.id, flashcard.id, edit).pipe(this.mirror(studyset)),
      offline: () => this.flashcardsOfflineService.updateFlashcard(studyset, flashcard, edit),
    }).pipe(tap(() => this.flashcardChangesService.onTagsChanged(studyset, flashcard, edit)));
  }
  /**
   * Generic in the card, as nothing but its id is needed and the caller gets its own type back. A
   * rating touches no tags, so the empty list makes hasOfflineTag false and leaves the decision to
   * what the device says about the card. The device gets id and state instead of a whole card.
   */
  updateFlashcardState<Rated extends Pick<Flashcard, 'id'>>(
    studyset: StudysetPlace,
    flashcard: Rated,
    state: FeedbackState,
  ): Observable<Rated> {
    return this.update(
      studyset,
      flashcard,
      { tagIds: [] },
      {
        online: () =>
          this.flashcardsOnlineService
            .updateFlashcardState(studyset.id, flashcard, state)
            .pipe(this.onDevice(({ id }) => this.flashcardsOfflineService.mirrorState(studyset.id, id, state))),
        offline: () => this.flashcardsOfflineService.updateFlashcardState(studyset, flashcard, state),
      },
    );
  }
  /**
   * The new tag list is wrapped in an object so that it has the same shape as an edit, which lets
   * update and onTagsChanged treat both alike. With tagIds [4, -2] the change counts as ahead of
   * the server because of the -2.
   */
  updateFlashcardTags(studyset: StudysetPlace, flashcard: Flashcard, tagIds: readonly number[]): Observable<Flashcard> {
    return this.update(
      studyset,
      flashcard,
      { tagIds },
      {
        online: () =>
          this.flashcardsOnlineService.updateFlashcardTags(studyset.id, flashcard, tagIds).pipe(this.mirror(studyset)),
        offline: () => this.flashcardsOfflineService.updateFlashcardTags(studyset, flashcard, tagIds),
      },
    ).pipe(tap(() => this.flashcardChangesService.onTagsChanged(studyset, flashcard, { tagIds })));
  }

  /** Starts at once. */
  deleteFlashcard(studyset: StudysetPlace, flashcard: FlashcardSelectionInfo): Promise<void> {
    // Ignores the list of ids that delete hands over, since it can hold no other card than this
    // one.
    return this.delete(studyset, [flashcard], () =>
      this.flashcardsOnlineService.deleteFlashcard(studyset.id, flashcard.flashcardId),
    );
  }

  /** Links cards of other studysets into this one. */
  addFlashcardsByReference(
    destination: FlashcardDestination,
    flashcards: readonly FlashcardSelectionInfo[],
  ): Observable<readonly Flashcard[]> {
    const ids = flashcards.map(({ flashcardId }) => flashcardId);
    // Ids go to the server, but onLinked gets the full selection infos, together with the number
    // of cards that came back and not the number asked for.
    return this.onlyOnline(
      () => this.flashcardsOnlineService.addFlashcardToStudysetByReference(ids, destination.studysetId),
      OfflineErrorType.FLASHCARD_ADDING_UNSUPPORTED,
    ).pipe(tap(({ length }) => this.flashcardChangesService.onLinked(toPlace(destination), flashcards, length)));
  }
  /** Makes a card that is only linked the user's own. Emits the copy. */
  unlinkFlashcard({ id }: StudysetPlace, flashcard: Flashcard): Observable<Flashcard> {
    return this.onlyOnline(
      () => this.flashcardsOnlineService.unlinkFlashcard(id, flashcard),
      OfflineErrorType.FLASHCARD_UNLINK_UNSUPPORTED,
    );
  }
  /**
   * Stays a stream, unlike the bulk operations below, because it emits progress and not just one
   * result.
   */
  uploadFlashcardImage(
    { id }: StudysetPlace,
    file: Blob,
    localId: number,
    xfdfString?: string,
  ): Observable<FlashcardImageUploadProgress> {
    return this.onlyOnline(
      () => this.flashcardsOnlineService.uploadFlashcardImage(id, file, localId, xfdfString),
      OfflineErrorType.FLASHCARD_IMAGE_UPLOAD_UNSUPPORTED,
    );
  }

  // Of many cards at once. These start at once, too.

  getSelectionInfosForOwnFlashcards(
    { id }: StudysetPlace,
    settings: FlashcardFilterSettings,
  ): Promise<readonly FlashcardSelectionInfo[]> {
    return firstValueFrom(
      this.inOrder({
        online: () => this.flashcardsOnlineService.getSelectionInfosForOwnFlashcards(id, settings),
        offline: () => this.flashcardsOfflineService.getSelectionInfosForOwnFlashcards(id, settings),
        // Asks about the studyset as a whole: the filter runs over all its cards, so there are no
        // single ids to check beforehand.
        isAheadOfServer: () => this.syncInfoService.isAheadOfServer(id),
      }),
    );
  }
  bulkDelete(studyset: StudysetPlace, flashcards: readonly FlashcardSelectionInfo[]): Promise<void> {
    // The ids come from delete and not from the selection, because cards made offline have been
    // taken out of them by then.
    return this.delete(studyset, flashcards, (idsOnServer) =>
      this.flashcardsOnlineService.bulkDelete(studyset.id, idsOnServer),
    );
  }
  async bulkShare({ id }: StudysetPlace, flashcardIds: readonly number[], sharedState: SharedState): Promise<void> {
    await firstValueFrom(
      this.onlyOnline(
        () => this.flashcardsOnlineService.bulkShare(id, flashcardIds, sharedState),
        OfflineErrorType.FLASHCARD_BULK_SHARE_UNSUPPORTED,
      ),
    );
  }
  /**
   * The order is server, then the device's copy, then the report. A move that fails rejects before
   * onMoved, so nobody is told of cards that have stayed where they were.
   */
  async moveFlashcards(
    source: StudysetPlace,
    destination: FlashcardDestination,
    flashcards: readonly FlashcardSelectionInfo[],
  ): Promise<void> {
    const ids = flashcards.map(({ flashcardId }) => flashcardId);
    await firstValueFrom(
      this.onlyOnline(
        () =>
          this.flashcardsOnlineService
            .bulkMove(source.id, destination.studysetId, ids)
            .pipe(
              this.onDevice<unknown>(() =>
                this.flashcardsOfflineService.mirrorMove(source.id, destination.studysetId, ids),
              ),
            ),
        OfflineErrorType.FLASHCARD_MOVING_UNSUPPORTED,
      ),
    );
    this.flashcardChangesService.onMoved(source, toPlace(destination), flashcards);
  }

  /** What arrives after the user has logged out is dropped, without a value: it would land in what the next one sees. */
  protected override onlineOrOffline<Result>(
    online: () => ObservableInput<Result>,
    offline: () => ObservableInput<Result>,
  ): Observable<Result> {
    // Applied to the combined stream and not to one half, so that a late answer from the device is
    // held back just like one from the server.
    return super.onlineOrOffline(online, offline).pipe(this.authStore.onlyForSameUser());
  }

  /**
   * The common path of all changes to an existing card. The changes are needed only for their tags
   * and the card only for its id, which is both the key in the queue and what the device is asked
   * about.
   */
  private update<Result>(
    studyset: StudysetPlace,
    { id }: Pick<Flashcard, 'id'>,
    changes: Pick<Flashcard, 'tagIds'>,
    halves: { readonly online: () => Observable<Result>; readonly offline: () => Promise<Result> },
  ): Observable<Result> {
    // The check of the tags comes first because it needs no storage: a negative tag settles the
    // matter, and the device service is asked only when there is none.
    const isAheadOfServer = () => hasOfflineTag(changes) || this.flashcardsOfflineService.isAheadOfServer(studyset, id);
    return this.changeQueue.add(id, this.inOrder({ ...halves, isAheadOfServer }));
  }

  /**
   * Hands the device the card as the server returned it, not as it was sent, so that values set by
   * the server arrive there too.
   */
  private mirror(studyset: StudysetPlace): MonoTypeOperatorFunction<Flashcard> {
    return this.onDevice((updated) => this.flashcardsOfflineService.mirror(studyset.id, updated));
  }

  /**
   * The common path of single and bulk deletion. For the ids [5, -2, 9] the server is asked to
   * delete 5 and 9, and the device removes -2 by itself; the offline half takes all three in one
   * call.
   */
  private async delete(
    studyset: StudysetPlace,
    flashcards: readonly FlashcardSelectionInfo[],
    deleteOnline: (ids: readonly number[]) => Observable<unknown>,
  ): Promise<void> {
    const ids = flashcards.map(({ flashcardId }) => flashcardId);
    // The server does not know the ids of cards that were made offline
    const idsOnServer = ids.filter((id) => id > 0);
    // Kept apart because these cards never reached the server: they need a deletion of their own
    // on the device, where the others only follow what the server has done.
    const madeHere = ids.filter((id) => id < 0);
    await firstValueFrom(
      this.inOrder<unknown>({
        online: () =>
          deleteOnline(idsOnServer).pipe(
            this.onDevice<unknown>(async () => {
              // Runs after the server has confirmed, so a failed request leaves the device's cards
              // in place. The second call is skipped when no card of the selection was made
              // offline.
              await this.flashcardsOfflineService.mirrorDeletion(idsOnServer);
              if (madeHere.length) await this.flashcardsOfflineService.bulkDelete(studyset, madeHere);
            }),
          ),
        offline: async () => {
          // Off a device this does nothing, but the undefined it resolves to still counts as a
          // value, so firstValueFrom does not reject.
          if (this.platformService.isDevice) await this.flashcardsOfflineService.bulkDelete(studyset, ids);
        },
        // True when no id is positive, as with [-2, -3] or an empty selection: the server would
        // have nothing to delete.
        isAheadOfServer: () => !idsOnServer.length,
      }),
    );
    this.flashcardChangesService.onDeleted(studyset, flashcards);
  }
}

function toPlace({ studysetId: id, parentStudysetId: parentId }: FlashcardDestination): StudysetPlace {
  return { id, parentId };
}

/**
 * For example [4, -7] gives true; [4] and an empty list give false.
 */
function hasOfflineTag({ tagIds }: Pick<Flashcard, 'tagIds'>): boolean {
  return tagIds.some((id) => id < 0);
}

/** What a quiz takes its cards from. Bound here, or the whole service would load with the first screen. */
export const FlashcardsBaseService = new InjectionToken<
  Pick<FlashcardsProxyService, 'getInitialFlashcards' | 'getFlashcardForAd'>
>('FlashcardsBaseService', { providedIn: 'root', factory: () => inject(FlashcardsProxyService) });
