/*
 * Loads, pages, filters and counts the cards of the open studyset, and keeps the results in
 * subjects from which the public streams derive. fetchFlashcards sends an id into the stream built
 * in the constructor, which resets the state, lets the filter settings settle and fetches a first
 * page. Loaded cards go to the store before their chunk is published. Older work is cut off in two
 * ways: reset raises a generation number that running loads compare, while dropCards ends page
 * requests and keeps the skeletons. Paging and reloading wait for the studyset id, so
 * fetchFlashcards has to be called first.
 */
import { DestroyRef, Injectable, Provider, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  BehaviorSubject,
  EMPTY,
  Observable,
  ReplaySubject,
  Subject,
  catchError,
  combineLatest,
  debounceTime,
  defaultIfEmpty,
  defer,
  distinctUntilChanged,
  filter,
  forkJoin,
  map,
  merge,
  of,
  shareReplay,
  switchMap,
  take,
  takeUntil,
  tap,
} from 'rxjs';
import { MessageService } from '@/core/bus/message.service';
import { ServerIdsService } from '@/core/bus/server-ids.service';
import { LoggerService } from '@/core/errors/logger.service';
import { SentryService } from '@/core/errors/sentry.service';
import { filterDefined, firstValueOrNull, orElse, switchToVoidOnce } from '@/core/util/stream-operators';
import { FlashcardSkeletonsProxy } from '@/data/api/flashcards/flashcard-skeletons-proxy.service';
import { FlashcardEditData } from '@/models/flashcard-edit';
import { FlashcardsProxyService } from '@/data/api/flashcards/flashcards-proxy.service';
import { TagsProxyService } from '@/data/api/tags/tags-proxy.service';
import { UserService } from '@/data/api/user/user.service';
import { FlashcardsStoreFacade } from '@/data/store/flashcards/flashcards-store.facade';
import { StudysetNumbersService } from '@/data/store/studysets/studyset-numbers.service';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { TagsStoreFacade } from '@/data/store/tags/tags-store.facade';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { FeedbackState } from '@/models/feedback-state';
import { Flashcard } from '@/models/flashcard';
import { FlashcardChunk } from '@/models/flashcard-chunk';
import {
  FlashcardFilterSettings,
  areFilterSettingsEqual,
  filterSettingsFromUser,
  filterSettingsToUserUpdate,
  getDefaultFilterSettings,
} from '@/models/flashcard-filter-settings';
import { FlashcardOrderModeConverter } from '@/models/flashcard-order-mode';
import { Studyset } from '@/models/studyset';
import { TagContentType } from '@/models/tag';
import { FlashcardAlgorithmService, PagingOptions } from './flashcard-algorithm.service';
import { FlashcardDataServiceDirectory } from './flashcard-data-service.directory';
import { FlashcardStats, changeStats } from './flashcard-selection';
import { FlashcardsLoading, LoadingState, toLoading } from './flashcards-loading';

/**
 * The paging options go on to FlashcardAlgorithmService as they are, except that appendChunk
 * forces isSubsequentCall to true.
 */
export interface NextFlashcardsOptions extends PagingOptions {
  /** Puts the page behind the cards that are there. */
  readonly appendChunk?: boolean;
}

/**
 * Holds ids only, in the order of display. The cards themselves are handed to the store before a
 * page with their ids is emitted, so whoever gets an id can look the card up there.
 */
export interface FlashcardPage {
  readonly flashcardIds: readonly number[];
  readonly totalCount: number;
  readonly pageNumber?: number;
}

/**
 * The flashcards of one studyset, as its page, list, practice and editor see them: the same filter, selection and
 * counts. The first page comes from the server, all others from the skeletons on the phone as soon as these are there.
 */
@Injectable()
export class FlashcardDataService {
  private readonly flashcardAlgorithmService = inject(FlashcardAlgorithmService);
  private readonly flashcardDataServiceDirectory = inject(FlashcardDataServiceDirectory);
  private readonly flashcardsProxyService = inject(FlashcardsProxyService);
  private readonly flashcardSkeletonsProxy = inject(FlashcardSkeletonsProxy);
  private readonly tagsProxyService = inject(TagsProxyService);
  private readonly userService = inject(UserService);
  private readonly flashcardsStoreFacade = inject(FlashcardsStoreFacade);
  private readonly studysetsStoreFacade = inject(StudysetsStoreFacade);
  private readonly tagsStoreFacade = inject(TagsStoreFacade);
  private readonly userStoreFacade = inject(UserStoreFacade);
  private readonly studysetNumbersService = inject(StudysetNumbersService);
  private readonly loggerService = inject(LoggerService);
  private readonly sentryService = inject(SentryService);
  private readonly destroyRef = inject(DestroyRef);

  /**
   * The same id as in studysetId$, kept as a plain value for code that must compare it at once. It
   * stays undefined until fetchFlashcards is called.
   */
  private studysetId: number | undefined;
  /**
   * Replays the last id to late subscribers. Before the first id it emits nothing, so a page asked
   * for too early waits instead of failing.
   */
  private readonly studysetId$ = new ReplaySubject<number>(1);
  private readonly studyset$ = this.studysetId$.pipe(
    switchMap((studysetId) => this.studysetsStoreFacade.studysetById(studysetId)),
  );
  private readonly settings$ = new BehaviorSubject(getDefaultFilterSettings());
  /**
   * Undefined after a reset or a drop, until the next page arrives.
   */
  private readonly chunk$ = new BehaviorSubject<FlashcardChunk | undefined>(undefined);
  private readonly stats$ = new BehaviorSubject<FlashcardStats | undefined>(undefined);
  private readonly state$ = new BehaviorSubject<LoadingState>({});
  /**
   * Has two kinds of listeners: the stream in the constructor, which then fetches a first page
   * even if neither studyset nor settings have changed, and running page requests, which end.
   */
  private readonly cardsDropped$ = new Subject<void>();
  /** What was asked for before a reset must not arrive after it. */
  private generation = 0;
  /**
   * Shared by all first-page loads between two resets. It is kept after success and cleared after
   * a failure, so that the next loadStudyset tries again.
   */
  private skeletonsLoad$: Observable<unknown> | undefined;

  readonly filterSettings$ = this.settings$.asObservable();
  /**
   * Stays silent when the chunk is cleared, so subscribers keep the last page until a new one
   * comes; loading$ tells them about the time between.
   */
  readonly flashcards$: Observable<FlashcardPage> = this.chunk$.pipe(
    filterDefined(),
    map(({ flashcards, totalCount, pageNumber }) => ({
      flashcardIds: flashcards.map(({ id }) => id),
      totalCount,
      pageNumber,
    })),
  );
  readonly flashcardStats$ = this.stats$.pipe(filterDefined());
  /**
   * The inner state changes more often than what is shown, so only a difference in one of the
   * three compared fields gets through.
   */
  readonly loading$: Observable<FlashcardsLoading> = this.state$.pipe(
    map(toLoading),
    distinctUntilChanged((a, b) => a.loading === b.loading && a.loaded === b.loaded && a.error === b.error),
  );

  constructor() {
    // Comes before the subscription below, so a user who is already in the store determines the
    // settings of the very first fetch.
    this.setFilterSettingsFromUser();
    // An id equal to the last one does not pass and resets nothing. Every event that does pass
    // subscribes to settings$ anew, which replays the current settings to a fresh
    // distinctUntilChanged; that is why dropped cards are fetched again under unchanged settings.
    merge(
      this.studysetId$.pipe(
        distinctUntilChanged(),
        tap(() => this.reset()),
      ),
      this.cardsDropped$,
    )
      .pipe(
        switchMap(() =>
          this.settings$.pipe(
            // A reset and new settings in the same turn are one fetch
            debounceTime(0),
            distinctUntilChanged<FlashcardFilterSettings>(areFilterSettingsEqual),
            switchMap((settings) =>
              this.studyset$.pipe(
                take(1),
                switchMap((studyset) => this.fetchFirstPage(studyset, settings)),
              ),
            ),
          ),
        ),
        takeUntilDestroyed(),
      )
      .subscribe();
    inject(ServerIdsService)
      .replaced$.pipe(
        // Ratings and edits under the old ids would be lost
        filter(({ flashcards }) => !!this.chunk$.value?.flashcards.some(({ id }) => flashcards.has(id))),
        switchMap(() => this.forceReload()),
        takeUntilDestroyed(),
      )
      .subscribe();
    inject(MessageService)
      .onAddedFlashcards()
      .pipe(takeUntilDestroyed())
      .subscribe(({ studysetIds }) => studysetIds.forEach((id) => this.onNewFlashcardsAdded(id)));
    this.followStats();
    this.destroyRef.onDestroy(() => this.leave());
  }

  fetchFlashcards(
    studysetId: number,
    { withInitialFilterSettings }: { readonly withInitialFilterSettings?: FlashcardFilterSettings } = {},
  ): void {
    this.studysetId = studysetId;
    // The settings go first, but both calls happen in one turn. With another studyset, the id
    // makes switchMap discard the pending debounce, so the old studyset is not fetched with the
    // new settings.
    if (withInitialFilterSettings) this.settings$.next(withInitialFilterSettings);
    this.studysetId$.next(studysetId);
  }

  /** Emits once, also after a failure, which `loading$` names. */
  fetchNextFlashcards(options: NextFlashcardsOptions = {}): Observable<void> {
    return this.getFlashcards(options).pipe(switchToVoidOnce());
  }

  /** Emits once the studyset has been loaded anew. */
  forceReload(): Observable<void> {
    return this.studyset$.pipe(
      take(1),
      switchMap((studyset) => {
        // Studyset and settings stay the same here, so the stream in the constructor would not
        // fire; the load is therefore started by hand, after the reset has made running loads
        // stale.
        this.reset();
        return this.loadStudyset(studyset, this.settings$.value);
      }),
      switchToVoidOnce(),
    );
  }

  onNewFlashcardsAdded(studysetId: number): void {
    // Runs outside an injection context, where takeUntilDestroyed needs the DestroyRef handed to
    // it.
    if (studysetId === this.studysetId) this.forceReload().pipe(takeUntilDestroyed(this.destroyRef)).subscribe();
  }

  onFlashcardFilterChanged(
    settings: FlashcardFilterSettings,
    {
      shouldResetFlashcards = false,
      shouldSaveUserSettings = false,
    }: { readonly shouldResetFlashcards?: boolean; readonly shouldSaveUserSettings?: boolean } = {},
  ): void {
    // Must precede the new settings: the drop restarts the debounce with the old ones, and the new
    // ones replace them before it fires.
    if (shouldResetFlashcards) this.dropCards();
    if (shouldSaveUserSettings)
      this.userService.updateUser(filterSettingsToUserUpdate(settings)).pipe(orElse<unknown>(undefined)).subscribe();
    this.settings$.next(settings);
  }

  /** Forgets search, tags and whatever else lasts for one session only. */
  setFilterSettingsFromUser({
    shouldResetFlashcards = false,
  }: { readonly shouldResetFlashcards?: boolean } = {}): void {
    // Looks at the first value only. If no user is there yet, the settings stay as they are and
    // are not set later.
    this.userStoreFacade.userUnfiltered$.pipe(take(1), filterDefined()).subscribe(({ settings }) => {
      const next = filterSettingsFromUser(settings);
      // Equal settings leave the cards in place even if shouldResetFlashcards is set.
      if (areFilterSettingsEqual(next, this.settings$.value)) return;
      if (shouldResetFlashcards) this.dropCards();
      this.settings$.next(next);
    });
  }

  /** Takes the card as it was before the rating. Counts and store show the rating at once; gives no value on failure. */
  updateFlashcardState(studyset: Studyset, flashcard: Flashcard, state: FeedbackState): Observable<void> {
    // Deferred, so that nothing is counted, stored or sent before someone subscribes, and each
    // subscription rates anew.
    return defer(() => {
      // The same rating again changes neither counts nor stored card, yet it still goes to the
      // numbers and to the algorithm service below. The comparison works only with the card from
      // before the rating.
      if (state !== flashcard.state) {
        // Counts that are still to come hold the rating already
        if (this.stats$.value) void this.flashcardStatsChanged(flashcard.state, state);
        this.flashcardsStoreFacade.updateFlashcard(studyset.id, { id: flashcard.id, changes: { state } });
      }
      this.studysetNumbersService.updateFlashcardNumbers(studyset, flashcard.studysetIds, flashcard.state, state);
      return this.flashcardAlgorithmService.updateFlashcardState(studyset, flashcard, state);
    }).pipe(
      take(1),
      catchError((error: unknown) => {
        // The error ends here, and counts and store keep the new rating. Callers see a completion
        // without a value.
        this.sentryService.reportToSentry('Flashcard state update failed', error);
        return EMPTY;
      }),
    );
  }

  /** For a card that has got another rating, or has left the studyset. */
  async flashcardStatsChanged(previousState: FeedbackState, newState?: FeedbackState): Promise<void> {
    // Waits if there are no counts yet. The callers in this class check stats$ first, because
    // counts that arrive later would include the change and it would be applied twice.
    const stats = await firstValueOrNull(this.flashcardStats$);
    if (!stats) return;
    this.stats$.next(changeStats(stats, previousState, newState));
  }

  /** For many cards at once, by their ratings. Counts that are still to come lack them already. */
  onFlashcardsDeleted(states: readonly FeedbackState[]): void {
    const stats = this.stats$.value;
    // Folds all ratings into one snapshot and emits once. With 5 good and 2 bad cards, deleting
    // GOOD, GOOD and BAD gives 3 and 1.
    if (stats) this.stats$.next(states.reduce((changed, state) => changeStats(changed, state), stats));
  }

  /** For a card that was deleted or moved away. */
  async removeFlashcard(flashcardId: number, state: FeedbackState): Promise<void> {
    const chunk = this.chunk$.value;
    const flashcards = chunk?.flashcards.filter(({ id }) => id !== flashcardId);
    // A card that is not on show changes neither page nor counts. A second call for the same card
    // therefore subtracts nothing.
    if (!chunk || !flashcards || flashcards.length === chunk.flashcards.length) return;
    // Of 10 shown and 42 in total, 9 and 41 are left; no card moves up to fill the gap.
    this.chunk$.next({ ...chunk, flashcards, totalCount: chunk.totalCount - 1 });
    if (this.stats$.value) await this.flashcardStatsChanged(state);
  }

  updateFlashcard(studyset: Studyset, flashcard: Flashcard, edit: FlashcardEditData): Observable<void> {
    return this.flashcardAlgorithmService.updateFlashcard(studyset, flashcard, edit);
  }
  updateFlashcardTags(studyset: Studyset, flashcard: Flashcard, tagIds: readonly number[]): Observable<void> {
    return this.flashcardAlgorithmService.updateFlashcardTags(studyset, flashcard, tagIds);
  }

  /** Emits the user's own copy, which stands where the linked card stood. */
  unlinkFlashcard(studyset: Studyset, flashcard: Flashcard): Observable<Flashcard> {
    return this.flashcardAlgorithmService.unlinkFlashcard(studyset, flashcard).pipe(
      tap((copy) => {
        // The store gets the copy before the chunk names its id. Position and totalCount stay,
        // since one card takes the place of another.
        this.flashcardsStoreFacade.replaceFlashcard(studyset.id, flashcard.id, copy);
        const chunk = this.chunk$.value;
        if (chunk?.flashcards.some(({ id }) => id === flashcard.id))
          this.chunk$.next({
            ...chunk,
            flashcards: chunk.flashcards.map((shown) => (shown.id === flashcard.id ? copy : shown)),
          });
      }),
    );
  }

  private fetchFirstPage(studyset: Studyset, settings: FlashcardFilterSettings): Observable<unknown> {
    const { fixedFlashcardOrder } = studyset;
    const orderMode = fixedFlashcardOrder ? FlashcardOrderModeConverter.from(fixedFlashcardOrder) : settings.orderMode;
    if (orderMode !== settings.orderMode) {
      // An order fixed by the studyset wins over the user's. Publishing it sends the settings
      // through the constructor's stream again, where both modes now agree, so this pass ends
      // without a fetch.
      this.settings$.next({ ...settings, orderMode });
      return EMPTY;
    }
    // The id is compared because skeletons of another studyset would be of no use here.
    if (this.state$.value.skeletonsLoadedForStudysetId === studyset.id)
      return this.getFlashcards({ pageNumber: 1, prefersKnown: true });
    return this.loadStudyset(studyset, settings);
  }

  private loadStudyset(studyset: Studyset, settings: FlashcardFilterSettings): Observable<unknown> {
    // forkJoin gives a value only if both parts do, which is why each turns its failure into a
    // value instead of an error.
    return forkJoin([
      this.loadFirstBatch(studyset, settings),
      // Whoever types into the search meanwhile must not start them again
      (this.skeletonsLoad$ ??= this.loadSkeletons(studyset)),
    ]);
  }

  private loadFirstBatch(studyset: Studyset, settings: FlashcardFilterSettings): Observable<unknown> {
    // Taken before the request starts, so that an answer arriving after a reset is recognised as
    // stale.
    const isCurrent = this.watchForReset();
    this.setState({ firstBatch: 'loading' });
    return this.flashcardsProxyService.getInitialFlashcards(studyset.id, settings, { quantity: 10 }).pipe(
      tap((chunk) => {
        if (!isCurrent()) return;
        // The skeletons have won the race and bring their own first page, which this batch must
        // not overwrite.
        if (this.state$.value.skeletonsLoadedForStudysetId === studyset.id)
          return this.setState({ firstBatch: 'not needed' });
        this.flashcardsStoreFacade.upsertFlashcards(studyset.id, chunk.flashcards);
        this.chunk$.next(chunk);
        // The last card's id marks where the batch ended; it is undefined for an empty batch.
        this.flashcardAlgorithmService.afterInitialBatchFetch(settings, chunk.flashcards.at(-1)?.id);
        this.setState({ firstBatch: 'shown' });
      }),
      catchError(() => {
        if (isCurrent()) this.setState({ firstBatch: 'failed' });
        return of(undefined);
      }),
      orElse<unknown>(undefined),
    );
  }

  private loadSkeletons(studyset: Studyset): Observable<unknown> {
    const isCurrent = this.watchForReset();
    this.setState({ areSkeletonsLoading: true, skeletonsError: undefined, isReset: undefined });
    const skeletons$ = this.flashcardSkeletonsProxy.getFlashcardSkeletons(studyset).pipe(
      switchMap((skeletons) => {
        if (!isCurrent()) return of(undefined);
        // A batch already on show is left alone, so the cards do not change under the learner. If
        // it is still loading, has failed or was dropped, the page comes from the skeletons.
        const needsPage = this.state$.value.firstBatch !== 'shown';
        this.setState({ areSkeletonsLoading: false, skeletonsLoadedForStudysetId: studyset.id });
        this.flashcardAlgorithmService.setAllSkeletons(studyset.id, skeletons);
        return needsPage ? this.getFlashcards({ pageNumber: 1 }) : of(undefined);
      }),
      catchError((error: unknown) => {
        if (isCurrent()) {
          // Without this, the shared observable would replay the failed attempt to later loads.
          this.skeletonsLoad$ = undefined;
          this.setState({ areSkeletonsLoading: false, skeletonsError: error });
        }
        return of(undefined);
      }),
    );
    const tags$ = this.tagsProxyService
      .getTags(studyset, TagContentType.FLASHCARDS)
      .pipe(tap((tags) => this.tagsStoreFacade.setTags(studyset.id, tags, TagContentType.FLASHCARDS)));
    // shareReplay(1) keeps the load running when its subscriber leaves, for instance because the
    // search text changes. Only the end of the service stops it early, hence takeUntilDestroyed in
    // front.
    return forkJoin([skeletons$.pipe(orElse<unknown>(undefined)), tags$.pipe(orElse<unknown>(undefined))]).pipe(
      takeUntilDestroyed(this.destroyRef),
      shareReplay(1),
    );
  }

  private getFlashcards({ appendChunk = false, ...paging }: NextFlashcardsOptions): Observable<unknown> {
    // Takes one snapshot of studyset and settings; a later change of settings starts no second
    // request from here.
    return combineLatest([this.studyset$, this.settings$]).pipe(
      take(1),
      switchMap(([studyset, settings]) => {
        const isCurrent = this.watchForReset();
        // Beyond a reset, changed settings also make a page stale: cards chosen by the old filter
        // must not appear under the new one.
        const isWanted = () => isCurrent() && areFilterSettingsEqual(settings, this.settings$.value);
        // What is appended follows what is shown, so that no card is skipped or repeated
        const isSubsequentCall = appendChunk || paging.isSubsequentCall;
        // A drop ends the request through takeUntil, and defaultIfEmpty still gives a value, so a
        // caller waiting in fetchNextFlashcards is released.
        return this.flashcardAlgorithmService.getFlashcards(studyset, settings, { ...paging, isSubsequentCall }).pipe(
          take(1),
          tap((chunk) => {
            if (!isWanted()) return;
            this.flashcardsStoreFacade.upsertFlashcards(studyset.id, chunk.flashcards);
            // With 10 cards shown, appending 10 more publishes 20; without appendChunk the new 10
            // stand alone. totalCount and pageNumber come from the new chunk either way.
            const shown = (appendChunk && this.chunk$.value?.flashcards) || [];
            this.chunk$.next({ ...chunk, flashcards: [...shown, ...chunk.flashcards] });
            this.setState({ hasPage: true, pageError: undefined });
          }),
          catchError((error: unknown) => {
            if (isWanted()) this.setState({ hasPage: false, pageError: error });
            return of(undefined);
          }),
          takeUntil(this.cardsDropped$),
          defaultIfEmpty(undefined),
        );
      }),
    );
  }

  /**
   * To be called from the constructor, as takeUntilDestroyed without an argument needs an
   * injection context.
   */
  private followStats(): void {
    const readyStudysetId$ = this.state$.pipe(map(({ skeletonsLoadedForStudysetId }) => skeletonsLoadedForStudysetId));
    const creatorMode$ = this.settings$.pipe(map(({ creatorMode }) => creatorMode));
    // The undefined id after a reset is filtered out only behind distinctUntilChanged. So the
    // sequence 5, undefined, 5 asks for the statistics twice, and a reload of the same studyset
    // gets new counts.
    combineLatest([readyStudysetId$.pipe(distinctUntilChanged()), creatorMode$.pipe(distinctUntilChanged())])
      .pipe(
        filter(([id]) => id !== undefined),
        switchMap(([, creatorMode]) =>
          combineLatest([this.studyset$, this.userStoreFacade.user$]).pipe(
            take(1),
            switchMap(([studyset, user]) =>
              this.flashcardAlgorithmService.getFlashcardStatistics(studyset, creatorMode, user),
            ),
          ),
        ),
        takeUntilDestroyed(),
      )
      .subscribe((stats) => this.stats$.next(stats));
  }

  private reset(): void {
    // From here on, each check made by watchForReset before this point answers false.
    this.generation++;
    this.skeletonsLoad$ = undefined;
    this.flashcardAlgorithmService.resetAllSkeletons();
    // Replaces the whole state instead of merging, which also forgets for which studyset skeletons
    // were loaded.
    this.state$.next({ isReset: true });
    this.chunk$.next(undefined);
    this.stats$.next(undefined);
  }

  /** The skeletons stay, so the next page comes from them. */
  private dropCards(): void {
    // Page and state are cleared before the event goes out, so that its listeners find them empty.
    this.chunk$.next(undefined);
    this.setState({ firstBatch: undefined, hasPage: false, pageError: undefined });
    this.cardsDropped$.next();
  }

  private watchForReset(): () => boolean {
    // Keeps the number as it is now. If it was 3 and a reset makes it 4, the returned function
    // gives false from then on.
    const { generation } = this;
    return () => generation === this.generation;
  }

  private setState(changes: LoadingState): void {
    // A key given as undefined overwrites the old value, which is how errors are cleared; a key
    // left out keeps it.
    this.state$.next({ ...this.state$.value, ...changes });
  }

  private leave(): void {
    const { studysetId } = this;
    if (studysetId === undefined) return;
    const isLast = this.flashcardDataServiceDirectory.onServiceDestroyed(studysetId, this);
    // Cards in the store are shared by the services of one studyset, so they are cleared only when
    // the directory reports the last one gone.
    if (isLast) this.flashcardsStoreFacade.clearFlashcards(studysetId);
  }
}

/** For the screen that shows a studyset, which registers its data service in the directory. */
export const FlashcardDataProviders: Provider[] = [FlashcardDataService, FlashcardAlgorithmService];
