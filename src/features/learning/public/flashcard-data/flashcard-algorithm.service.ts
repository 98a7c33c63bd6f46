/*
 * Picks pages of flashcards out of an in-memory list of skeletons and loads the cards for them.
 * setAllSkeletons has to come first: until it has run for a studyset, pages and statistics wait,
 * and changes and deletions are queued. Ratings, edits and deletions alter the skeletons and set a
 * flag, so that the next page filters anew. The order, the settings and a count of cards that have
 * dropped out are kept from one page to the next, so that a subsequent page starts at the right
 * offset. Loading can fall back on cards from the store.
 */
import { Injectable, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  BehaviorSubject,
  EMPTY,
  Observable,
  catchError,
  concatMap,
  defer,
  delay,
  filter,
  map,
  merge,
  of,
  retry,
  switchMap,
  take,
  tap,
  throwError,
  throwIfEmpty,
  timer,
} from 'rxjs';
import { MessageService } from '@/core/bus/message.service';
import { LoggerService } from '@/core/errors/logger.service';
import { SentryService } from '@/core/errors/sentry.service';
import { replaceOrRemoveElement, shuffle } from '@/core/util/lists';
import { filterDefined, switchToVoidOnce } from '@/core/util/stream-operators';
import { FlashcardSkeletonsProxy } from '@/data/api/flashcards/flashcard-skeletons-proxy.service';
import { FlashcardEditData } from '@/models/flashcard-edit';
import { FlashcardsProxyService } from '@/data/api/flashcards/flashcards-proxy.service';
import { FlashcardsStoreFacade } from '@/data/store/flashcards/flashcards-store.facade';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { FeedbackState } from '@/models/feedback-state';
import { Flashcard } from '@/models/flashcard';
import { FlashcardChunk } from '@/models/flashcard-chunk';
import { FlashcardCreatorMode } from '@/models/flashcard-creator-mode';
import { FlashcardFilterSettings } from '@/models/flashcard-filter-settings';
import { FlashcardOrderMode } from '@/models/flashcard-order-mode';
import { FlashcardSkeleton, FlashcardSkeletonFactory } from '@/models/flashcard-skeleton';
import { Studyset } from '@/models/studyset';
import { User } from '@/models/user';
import { UnsavedRatingsService } from '../../ratings/unsaved-ratings.service';
import {
  FlashcardStats,
  countByFeedbackState,
  filterFlashcards,
  hasTagOf,
  rateSkeleton,
  selectSameFlashcards,
  sortByCreation,
  sortByPriority,
} from './flashcard-selection';

export interface PagingOptions {
  /** From 1. */
  readonly pageNumber?: number;
  /** Cards per page; 10 without it. */
  readonly quantity?: number;
  /** Goes on where the page before ended. */
  readonly isSubsequentCall?: boolean;
  /** Have been given already, and must not come again now. */
  readonly exceptIds?: readonly number[];
  /**
   * Whether somebody waits for the page. If it cannot be loaded then, or takes too long, cards that have been loaded
   * before come once more; until then it is tried again.
   */
  readonly isMissed$?: Observable<boolean>;
  /** Asks for nothing when all cards of the page have been loaded before. */
  readonly prefersKnown?: boolean;
}

/**
 * Holds the change as a function rather than a result, so that it can be applied to a skeleton
 * that arrives later.
 */
interface SkeletonChange {
  readonly flashcardId: number;
  readonly apply: (skeleton: FlashcardSkeleton) => FlashcardSkeleton;
}

const PAGE_SIZE = 10;
/** In milliseconds: nobody looks at an empty stack for longer. */
const PATIENCE = 8000;
/**
 * In milliseconds, between two attempts to load a page for which nobody waits yet.
 */
const RETRY_DELAY = 3000;

/**
 * Decides which flashcards of a studyset come next. It does so on the phone, over the skeletons of the whole studyset,
 * and then loads only the cards of one page. Made anew for each screen of a studyset.
 */
@Injectable()
export class FlashcardAlgorithmService {
  private readonly flashcardSkeletonsProxy = inject(FlashcardSkeletonsProxy);
  private readonly flashcardsProxyService = inject(FlashcardsProxyService);
  private readonly flashcardsStoreFacade = inject(FlashcardsStoreFacade);
  private readonly userStoreFacade = inject(UserStoreFacade);
  private readonly loggerService = inject(LoggerService);
  private readonly sentryService = inject(SentryService);
  private readonly unsavedRatingsService = inject(UnsavedRatingsService);

  /** Of the studyset whose skeletons are there. */
  private readonly readyStudysetId$ = new BehaviorSubject<number | undefined>(undefined);
  /**
   * In the order that toMapInOrder gives, which is where filtering starts from.
   */
  private skeletons = new Map<number, FlashcardSkeleton>();
  /** The current selection, in its order. */
  private filteredIds: readonly number[] = [];
  /**
   * Set by ratings, edits and deletions, and cleared by selectPage once it has filtered again.
   */
  private hasSkeletonChanged = false;
  /**
   * Those of the last page. Whether a changed card leaves the selection is measured against them.
   */
  private previousSettings: FlashcardFilterSettings | undefined;
  /** Cards that have left the selection since paging began: the next page starts so much earlier. */
  private filteredOutCount = 0;
  /** In smart order, where this card could come first again. */
  private lastIdOfPreviousChunk: number | undefined;

  // For studysets whose skeletons are not there yet
  private readonly pendingChanges = new Map<number, SkeletonChange[]>();
  private readonly pendingDeletions = new Map<number, number[]>();

  constructor() {
    inject(MessageService)
      .onDeletedFlashcards()
      .pipe(takeUntilDestroyed())
      .subscribe(({ studysetId, flashcardIds }) => {
        // The message may concern a studyset that is not ready here; removeSkeleton then queues
        // the id.
        for (const id of flashcardIds) this.removeSkeleton(studysetId, id);
      });
  }

  setAllSkeletons(studysetId: number, skeletons: readonly FlashcardSkeleton[]): void {
    this.skeletons = toMapInOrder(skeletons);
    // Has to be filled before the queued changes run, because a change of tags asks isSelected,
    // which looks into this list.
    this.filteredIds = [...this.skeletons.keys()];
    // Keyed by card, so that one with several queued changes is written once, in its final form.
    const changed = new Map<number, FlashcardSkeleton>();
    for (const { flashcardId, apply } of this.pendingChanges.get(studysetId) ?? []) {
      const skeleton = this.skeletons.get(flashcardId);
      // The change was made for a card that these skeletons do not contain.
      if (!skeleton) continue;
      // Reads from the map again for each change, so two changes to one card build on each other.
      const result = apply(skeleton);
      this.skeletons.set(flashcardId, result);
      changed.set(flashcardId, result);
    }
    if (changed.size)
      this.keepOnDevice(this.flashcardSkeletonsProxy.updateSkeletons(studysetId, [...changed.values()]));
    // Deletions come after the changes, so a card that was both changed and deleted is gone from
    // memory in the end.
    for (const id of this.pendingDeletions.get(studysetId) ?? []) this.skeletons.delete(id);
    this.pendingChanges.clear();
    this.pendingDeletions.clear();
    // Comes last, because waiting pages are selected at once, within this call, and must find the
    // queued changes applied.
    this.readyStudysetId$.next(studysetId);
  }

  resetAllSkeletons(): void {
    // From here on pages wait and changes are queued until setAllSkeletons is called again.
    this.readyStudysetId$.next(undefined);
    this.skeletons = new Map();
    this.filteredIds = [];
    this.pendingChanges.clear();
    this.pendingDeletions.clear();
    // Makes the next page filter and sort even if it is a subsequent call with the same settings.
    // Otherwise it could go through the ids in the order of the map.
    this.hasSkeletonChanged = true;
  }

  /** After a first page that the server has chosen: the next page follows it. */
  afterInitialBatchFetch(settings: FlashcardFilterSettings, lastFlashcardId: number | undefined): void {
    // The next page now counts as the same selection, and a card that it would repeat at its start
    // is recognised.
    this.previousSettings = settings;
    this.lastIdOfPreviousChunk = lastFlashcardId;
  }

  /** Waits for the skeletons of the studyset. */
  getFlashcards(
    studyset: Pick<Studyset, 'id' | 'flashcardRatingsCounter'>,
    settings: FlashcardFilterSettings,
    paging: PagingOptions = {},
  ): Observable<FlashcardChunk> {
    // The page is selected on subscription, as soon as the skeletons are ready, and not when the
    // method is called. Selecting alters the state of the service, so a second subscription
    // selects once more.
    return this.whenReady(studyset.id).pipe(
      switchMap((user) => {
        const ids = this.selectPage(studyset, settings, paging, user);
        const known = paging.prefersKnown ? this.getKnownFlashcards(studyset.id, ids) : [];
        // One card missing from the store is enough to load the whole page: with 9 of 10 known,
        // all 10 are requested. An empty selection takes the way through the proxy as well.
        if (ids.length && known.length === ids.length) return of(known);
        const loaded$ = this.flashcardsProxyService.getFlashcardsByIds(studyset, ids);
        // Without isMissed$ an error of the request goes straight to the subscriber, with neither
        // a second attempt nor cards from the store.
        return paging.isMissed$ ? this.loadOrRepeat(loaded$, studyset.id, paging.isMissed$, paging) : loaded$;
      }),
      map((flashcards) => ({
        flashcards: this.withoutRepetition(flashcards, settings.orderMode),
        totalCount: this.filteredIds.length,
        pageNumber: paging.pageNumber,
      })),
    );
  }

  getFlashcardStatistics(
    { id }: Pick<Studyset, 'id'>,
    creatorMode: FlashcardCreatorMode,
    user: Pick<User, 'id' | 'universityName'>,
  ): Observable<FlashcardStats> {
    // Counts over all skeletons, whatever filter is set. The user passed in is the one that
    // matters here; the one that whenReady emits is ignored.
    return this.whenReady(id).pipe(map(() => countByFeedbackState(this.skeletons.values(), creatorMode, user)));
  }

  /** Takes the card as it was before the rating. Ends without a value when the rating will be sent later. */
  updateFlashcardState(studyset: Studyset, flashcard: Flashcard, state: FeedbackState): Observable<void> {
    const shown = this.previousSettings?.feedbackStateFilter;
    // With a filter for unrated cards, a rating of GOOD takes the card out. The count becomes 1,
    // and page 2 of 10 cards starts at 9 instead of 10.
    if (shown?.[flashcard.state] && !shown[state]) this.filteredOutCount++;
    // Not waited for, yet the skeleton in memory is changed before the next line runs, since
    // changeSkeleton awaits nothing until then.
    this.keepOnDevice(
      this.changeSkeleton(studyset.id, flashcard.id, (skeleton) =>
        rateSkeleton(skeleton, state, studyset.flashcardRatingsCounter),
      ),
    );
    this.hasSkeletonChanged = true;
    return this.unsavedRatingsService.save({
      studysetId: studyset.id,
      parentId: studyset.parentId,
      flashcardId: flashcard.id,
      state,
    });
  }

  updateFlashcard(studyset: Studyset, flashcard: Flashcard, edit: FlashcardEditData): Observable<void> {
    this.hasSkeletonChanged = true;
    return this.flashcardsProxyService.updateFlashcard(studyset, flashcard, edit).pipe(
      tap((updated) => this.flashcardsStoreFacade.setFlashcard(studyset.id, updated)),
      concatMap((updated) => {
        // The searchable text is derived from the card that the server returned, while the tags
        // are taken from the edit.
        const { fullText } = FlashcardSkeletonFactory.fromFlashcard(updated);
        return this.changeTags(studyset.id, flashcard.id, edit.tagIds, { fullText });
      }),
      switchToVoidOnce(),
    );
  }

  /** The store shows the new tags at once. */
  updateFlashcardTags(studyset: Studyset, flashcard: Flashcard, tagIds: readonly number[]): Observable<void> {
    this.flashcardsStoreFacade.updateFlashcard(studyset.id, { id: flashcard.id, changes: { tagIds } });
    this.hasSkeletonChanged = true;
    // The skeleton gets its tags after the server has answered, so a failed request leaves the
    // selection as it was.
    return this.flashcardsProxyService.updateFlashcardTags(studyset, flashcard, tagIds).pipe(
      concatMap(() => this.changeTags(studyset.id, flashcard.id, tagIds)),
      switchToVoidOnce(),
    );
  }

  /** Emits the user's own copy, which takes the place of the linked card. */
  unlinkFlashcard(studyset: Studyset, flashcard: Flashcard): Observable<Flashcard> {
    return this.flashcardsProxyService.unlinkFlashcard(studyset, flashcard).pipe(
      tap(({ id }) => {
        // The copy takes the position of the linked card. The list keeps its length, so the
        // offsets of later pages still fit.
        this.filteredIds = replaceOrRemoveElement({ array: this.filteredIds, toRemove: flashcard.id, replaceBy: id });
      }),
      switchMap((copy) =>
        this.whenReady(studyset.id).pipe(
          map((user) => {
            // The copy has an id of its own, so the old entry has to be removed as well as the new
            // one added.
            this.skeletons.delete(flashcard.id);
            this.skeletons.set(copy.id, FlashcardSkeletonFactory.fromFlashcard(copy, user.universityName));
            return copy;
          }),
        ),
      ),
    );
  }

  /**
   * Emits once and completes: a later reset or a change of the user does not start the waiting
   * work again.
   */
  private whenReady(studysetId: number): Observable<User> {
    return this.readyStudysetId$.pipe(
      filter((id) => id === studysetId),
      take(1),
      switchMap(() => this.userStoreFacade.user$.pipe(take(1))),
    );
  }

  /**
   * Works in three steps: bring filteredIds up to date, find the offset, cut out the page. The
   * flags are worked out first, because the steps overwrite the fields they are read from.
   */
  private selectPage(
    { flashcardRatingsCounter }: Pick<Studyset, 'flashcardRatingsCounter'>,
    settings: FlashcardFilterSettings,
    { pageNumber = 1, quantity, isSubsequentCall = false, exceptIds = [] }: PagingOptions,
    user: User,
  ): readonly number[] {
    const { orderMode } = settings;
    const previous = this.previousSettings;
    const isSameSelection = !!previous && selectSameFlashcards(previous, settings);
    // A call that is not subsequent begins a new session and trusts nothing from the one before.
    const isOutdated = this.hasSkeletonChanged || !isSubsequentCall;
    // After a rating the most urgent cards come first again, whatever page was asked for
    const needsPriorities = orderMode === FlashcardOrderMode.SMART && isOutdated;
    const needsFiltering = isOutdated || !isSameSelection;

    // A new session may begin with the very card that was shown last.
    if (!isSubsequentCall) this.lastIdOfPreviousChunk = undefined;
    // The count belongs to one run through one selection, and means nothing for another.
    if (!isSubsequentCall || !isSameSelection) this.filteredOutCount = 0;
    if (needsFiltering) this.filteredIds = filterFlashcards(this.skeletons.values(), settings, user);
    // Random order is shuffled on each call. In smart order an unchanged selection is left as it
    // stands, so that page 2 follows page 1. The orders by creation sort again after filtering or
    // a change of order.
    if (needsPriorities) this.filteredIds = sortByPriority(this.filteredIds, this.skeletons, flashcardRatingsCounter);
    else if (orderMode === FlashcardOrderMode.RANDOM) this.filteredIds = shuffle(this.filteredIds);
    else if (orderMode !== FlashcardOrderMode.SMART && (needsFiltering || previous?.orderMode !== orderMode))
      this.filteredIds = sortByCreation(this.filteredIds, this.skeletons, orderMode);
    this.hasSkeletonChanged = false;
    this.previousSettings = settings;

    // Shuffled anew, the pages before are anywhere
    const isShuffledRest = orderMode === FlashcardOrderMode.RANDOM && exceptIds.length > 0;
    // A page number of 0 counts as the first page, like 1.
    const pagesBefore = needsPriorities || isShuffledRest ? 0 : Math.max(pageNumber - 1, 0);
    // Starting from the top, there are no earlier pages from which cards could have dropped out.
    if (!pagesBefore) this.filteredOutCount = 0;
    // A quantity of 0 gives the usual size too.
    const pageSize = quantity || PAGE_SIZE;
    // Page 3 of 10 cards, with one card dropped out, starts at 2 * 10 - 1 = 19. If more have
    // dropped out than came before, it starts at 0.
    const offset = Math.max(pagesBefore * pageSize - this.filteredOutCount, 0);
    // An offset equal to the length is allowed and gives an empty page: with 20 cards, page 3 is
    // empty and page 4 throws. The error reaches the subscriber through the stream.
    if (offset > this.filteredIds.length) {
      const message = `No more Flashcards: number of flashcards: ${this.filteredIds.length} -- offset: ${offset}`;
      this.sentryService.reportToSentry(message);
      throw new Error(message);
    }
    const left = this.filteredIds.slice(offset);
    // Exceptions are removed before the cut, so the page is full as long as enough other cards are
    // left.
    return (exceptIds.length ? left.filter((id) => !exceptIds.includes(id)) : left).slice(0, pageSize);
  }

  /**
   * Lets the request race against the cards already loaded; whichever emits first becomes the
   * page.
   */
  private loadOrRepeat(
    loaded$: Observable<readonly Flashcard[]>,
    studysetId: number,
    isMissed$: Observable<boolean>,
    paging: PagingOptions,
  ): Observable<readonly Flashcard[]> {
    // Subscribed to again after each failure, so isMissed$ has to repeat its current value to new
    // subscribers for a failure to end the attempts at once.
    const missed$ = isMissed$.pipe(filter(Boolean), take(1));
    // Deferred, so that the store is read when the cards are needed and not when the request
    // starts.
    const known$ = defer(() => this.repeatFlashcards(studysetId, paging));
    // Tries again every three seconds, without a limit. Once somebody waits, the error is let
    // through, and the known cards take its place; if there are none, the error itself goes on.
    const inTime$ = loaded$.pipe(
      retry({
        delay: (error: unknown) => merge(timer(RETRY_DELAY), missed$.pipe(switchMap(() => throwError(() => error)))),
      }),
      catchError((error: unknown) => known$.pipe(throwIfEmpty(() => error))),
    );
    // Eight seconds after somebody began to wait, the known cards come even though the request is
    // still open. With none known, that branch stays silent and the request may still answer.
    return merge(
      inTime$,
      missed$.pipe(
        delay(PATIENCE),
        switchMap(() => known$),
      ),
    ).pipe(take(1));
  }

  /** Nothing when there are none. */
  private repeatFlashcards(studysetId: number, { quantity }: PagingOptions): Observable<readonly Flashcard[]> {
    // Starts at the top of the current selection and keeps its order, passing over cards that were
    // never loaded.
    const known = this.getKnownFlashcards(studysetId, this.filteredIds);
    return known.length ? of(known.slice(0, quantity || PAGE_SIZE)) : EMPTY;
  }

  /**
   * Reads the store synchronously: a card emitted after the subscription would be missing when the
   * caller looks at the result. Unknown cards are left out, so the result can be shorter than the
   * ids.
   */
  private getKnownFlashcards(studysetId: number, ids: readonly number[]): readonly Flashcard[] {
    const known: Flashcard[] = [];
    for (const id of ids) {
      this.flashcardsStoreFacade
        .flashcardByIdUnfiltered(studysetId, id)
        .pipe(take(1), filterDefined())
        .subscribe((flashcard) => known.push(flashcard));
    }
    return known;
  }

  private withoutRepetition(flashcards: readonly Flashcard[], orderMode: FlashcardOrderMode): readonly Flashcard[] {
    // After a page that ended with 13, the page 13, 12 becomes 12. A page of one card is kept even
    // if it repeats, as it would be empty otherwise.
    const repeats = flashcards.length > 1 && flashcards[0]?.id === this.lastIdOfPreviousChunk;
    // Remembered after the comparison above, and for smart order only; other orders forget it.
    this.lastIdOfPreviousChunk = orderMode === FlashcardOrderMode.SMART ? flashcards.at(-1)?.id : undefined;
    return repeats ? flashcards.slice(1) : flashcards;
  }

  private async changeTags(
    studysetId: number,
    flashcardId: number,
    tagIds: readonly number[],
    otherChanges: Partial<FlashcardSkeleton> = {},
  ): Promise<void> {
    await this.changeSkeleton(studysetId, flashcardId, (skeleton) => {
      const changed = { ...skeleton, ...otherChanges, tagIds };
      const settings = this.previousSettings;
      // Measures the old skeleton against the selection and the new one against the tags, so a
      // card counts when this very change takes it out.
      if (settings && this.isSelected(skeleton, settings) && !hasTagOf(changed, settings)) this.filteredOutCount++;
      return changed;
    });
    // Set once more after the request, because a page selected in the meantime has cleared the
    // flag.
    this.hasSkeletonChanged = true;
  }

  /** In memory and on the device, or as soon as the studyset's skeletons are there. */
  private async changeSkeleton(studysetId: number, flashcardId: number, apply: SkeletonChange['apply']): Promise<void> {
    // A card that is unknown in a ready studyset is queued as well, until skeletons are set again.
    const skeleton = this.readyStudysetId$.value === studysetId && this.skeletons.get(flashcardId);
    if (skeleton) {
      const changed = apply(skeleton);
      // Memory comes before the write to the device, so callers that do not wait see the change at
      // once.
      this.skeletons.set(flashcardId, changed);
      await this.flashcardSkeletonsProxy.updateSkeleton(studysetId, changed);
    } else append(this.pendingChanges, studysetId, { flashcardId, apply });
  }

  private removeSkeleton(studysetId: number, flashcardId: number): void {
    if (this.readyStudysetId$.value !== studysetId) return append(this.pendingDeletions, studysetId, flashcardId);
    const skeleton = this.skeletons.get(flashcardId);
    if (!skeleton) return this.loggerService.warn('Could not find the flashcard in the skeletons');
    // Counts the card only if it was part of the selection; deleting a hidden one moves no offset.
    if (this.previousSettings && this.isSelected(skeleton, this.previousSettings)) this.filteredOutCount++;
    this.skeletons.delete(flashcardId);
    this.hasSkeletonChanged = true;
  }

  /** One that was rated out of the filter has been counted then. */
  private isSelected({ flashcardId, state }: FlashcardSkeleton, settings: FlashcardFilterSettings): boolean {
    // The list of ids alone is not enough: a card rated out of the filter stays in it until the
    // next page is selected, and would be counted twice.
    return !!settings.feedbackStateFilter[state] && this.filteredIds.includes(flashcardId);
  }

  private keepOnDevice(written: Promise<unknown>): void {
    // A failed write is logged and nothing more. The change stays in memory.
    written.catch((error: unknown) => this.loggerService.error(error));
  }
}

/** By id; those made offline have negative ones and come last. A later one takes the place of an earlier. */
function toMapInOrder(skeletons: readonly FlashcardSkeleton[]): Map<number, FlashcardSkeleton> {
  const isOffline = ({ flashcardId }: FlashcardSkeleton) => flashcardId < 0;
  // Ids 8, -1, 5 become 5, 8, -1. The filter makes a new array, so sorting leaves the caller's
  // list alone.
  const known = skeletons.filter((skeleton) => !isOffline(skeleton)).sort((a, b) => a.flashcardId - b.flashcardId);
  return new Map([...known, ...skeletons.filter(isOffline)].map((skeleton) => [skeleton.flashcardId, skeleton]));
}

/**
 * Starts a list at the first item for a key, and replaces the array instead of altering it.
 */
function append<Item>(lists: Map<number, Item[]>, key: number, item: Item): void {
  lists.set(key, [...(lists.get(key) ?? []), item]);
}
