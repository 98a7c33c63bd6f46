/*
 * Holds the state of one practice and keeps it supplied with cards. The route's studyset id
 * selects a data service; its pages go through deliver into session$, and the current, next and
 * previous cards are looked up from the ids there. Moves are computed by the functions of
 * practice-session and applied by change, which also asks for another page when the session's page
 * number moves on. Ratings and filter settings go back to the data service, and on destruction the
 * list gets its search text back.
 */
import { DestroyRef, Injectable, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import {
  BehaviorSubject,
  Observable,
  ReplaySubject,
  Subject,
  distinctUntilChanged,
  filter,
  map,
  merge,
  of,
  pairwise,
  shareReplay,
  startWith,
  switchMap,
  take,
} from 'rxjs';
import { ServerIdsService } from '@/core/bus/server-ids.service';
import { selectNumericParam } from '@/core/util/route-params';
import { filterDefined, firstValueOrNull } from '@/core/util/stream-operators';
import { FlashcardsStoreFacade } from '@/data/store/flashcards/flashcards-store.facade';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { TagsStoreFacade } from '@/data/store/tags/tags-store.facade';
import { FlashcardMode } from '@/features/flashcards/public/flashcard-view/flashcard-mode';
import { FeedbackState } from '@/models/feedback-state';
import { Flashcard } from '@/models/flashcard';
import { FlashcardFilterSettings, getDefaultFilterSettings } from '@/models/flashcard-filter-settings';
import { FlashcardOrderMode } from '@/models/flashcard-order-mode';
import { AD_FLASHCARD_ID, FIRST_TUTORIAL_FLASHCARD_ID, SECOND_TUTORIAL_FLASHCARD_ID } from '@/models/flashcard-type';
import { isOwnStudyset } from '@/models/studyset-predicates';
import { TagContentType } from '@/models/tag';
import { NavigationService } from '@/session/navigation.service';
import { FlashcardDataService, FlashcardPage } from '../../public/flashcard-data/flashcard-data.service';
import { FlashcardDataServiceDirectory } from '../../public/flashcard-data/flashcard-data-service.directory';
import { createAnswerShuffleOrder } from '../../public/session/answer-shuffle-order';
import { FlashcardsAdService } from '../../public/session/flashcards-ad.service';
import { FlashcardsTutorialService } from '../../public/session/flashcards-tutorial.service';
import {
  InitialPracticeSession,
  PAGE_SIZE,
  PracticeSession,
  clearFlashcards,
  deliverFlashcards,
  getNumberOfDistinctFlashcards,
  goToNextFlashcard,
  goToPreviousFlashcard,
  removeFlashcard,
  replaceFlashcard,
} from '../practice-session';

/** Another seed is another showing, also of the same card. */
export type PresentedFlashcard = Flashcard & { readonly seed: number };

/** One practice: its cards come from the data service of the studyset's page, which the list there shares. */
@Injectable()
export class LearnFlashcardsPageStore {
  private readonly flashcardDataServiceDirectory = inject(FlashcardDataServiceDirectory);
  private readonly flashcardsAdService = inject(FlashcardsAdService);
  private readonly flashcardsStoreFacade = inject(FlashcardsStoreFacade);
  private readonly flashcardsTutorialService = inject(FlashcardsTutorialService);
  private readonly navigationService = inject(NavigationService);
  private readonly route = inject(ActivatedRoute);
  private readonly serverIdsService = inject(ServerIdsService);
  private readonly studysetsStoreFacade = inject(StudysetsStoreFacade);
  private readonly tagsStoreFacade = inject(TagsStoreFacade);

  /**
   * Holds ids and positions only; the cards are looked up separately. Sessions are replaced and
   * not altered, and change is the one place that does it, so that a page can be requested
   * whenever one is needed.
   */
  private readonly session$ = new BehaviorSubject(InitialPracticeSession);
  /**
   * Has no value until start has found a data service. Lookups of ordinary cards wait for it, and
   * late subscribers still get the last id.
   */
  private readonly studysetId$ = new ReplaySubject<number>(1);
  private readonly dataService$ = new ReplaySubject<FlashcardDataService>(1);
  private readonly pageWanted$ = new Subject<number>();
  private dataService?: FlashcardDataService;
  /** The card with which the first list begins. */
  private initialFlashcardId = Number(this.route.snapshot.paramMap.get('flashcardId')) || undefined;
  /** The list of cards shows it again afterwards. */
  private searchString?: string;
  /**
   * Handed along with each request for a page, so that the data service can tell whether the
   * session has run out of cards to go on with.
   */
  private readonly isNextMissing$ = this.session$.pipe(map(({ nextFlashcardId }) => nextFlashcardId === undefined));
  private readonly isAdDue = () => this.flashcardsAdService.isTimeForNextAd();

  /**
   * Looks the card up again only for a new id or seed, not when merely the page number or the
   * neighbours change. Within one showing, edits of the card still come through with the same
   * seed. It is shared by the signal and by shuffleAnswers.
   */
  private readonly currentFlashcard$ = this.session$.pipe(
    distinctUntilChanged((a, b) => a.seed === b.seed && a.currentFlashcardId === b.currentFlashcardId),
    switchMap(({ currentFlashcardId, seed }) =>
      this.getFlashcard(currentFlashcardId).pipe(
        map((flashcard): PresentedFlashcard | undefined => flashcard && { ...flashcard, seed }),
      ),
    ),
    shareReplay({ bufferSize: 1, refCount: true }),
  );
  private readonly nextFlashcard$ = this.followFlashcard(({ nextFlashcardId }) => nextFlashcardId);

  readonly currentFlashcard = toSignal(this.currentFlashcard$);
  readonly nextFlashcard = toSignal(this.nextFlashcard$);
  readonly previousFlashcard = toSignal(this.followFlashcard(({ previousFlashcardId }) => previousFlashcardId));
  readonly studyset = toSignal(this.studysetId$.pipe(switchMap((id) => this.studysetsStoreFacade.studysetById(id))));
  readonly flashcardMode = computed(() =>
    isOwnStudyset(this.studyset()) ? FlashcardMode.NORMAL : FlashcardMode.CONSUMER_STUDYSET,
  );
  readonly tags = toSignal(
    this.studysetId$.pipe(switchMap((id) => this.tagsStoreFacade.tags(id, TagContentType.FLASHCARDS))),
    { initialValue: { allParentTags: [], studysetTags: [], untaggedItemsCount: 0 } },
  );
  readonly filterSettings = toSignal(this.dataService$.pipe(switchMap(({ filterSettings$ }) => filterSettings$)), {
    initialValue: getDefaultFilterSettings(),
  });
  readonly stats = toSignal(this.dataService$.pipe(switchMap(({ flashcardStats$ }) => flashcardStats$)));
  readonly loading$ = this.dataService$.pipe(switchMap(({ loading$ }) => loading$));
  /** No card passes the filter. */
  readonly isEmpty = signal(false);

  constructor() {
    this.route.paramMap
      .pipe(
        selectNumericParam('studysetId', { onError: () => void this.navigationService.navigateToLibrary() }),
        switchMap((id) => this.serverIdsService.followStudysetId(id)),
        takeUntilDestroyed(),
      )
      .subscribe((id) => this.start(id));
    // Switching the service also drops the pages of the previous one.
    this.dataService$
      .pipe(
        switchMap(({ flashcards$ }) => flashcards$),
        takeUntilDestroyed(),
      )
      .subscribe((page) => this.deliver(page));
    this.pageWanted$
      .pipe(
        // A newer page makes one that is still on its way useless
        switchMap(
          (pageNumber) =>
            this.dataService?.fetchNextFlashcards({
              pageNumber,
              quantity: PAGE_SIZE,
              appendChunk: true,
              prefersKnown: true,
              exceptIds: this.getIdsToLeaveOut(pageNumber),
              isMissed$: this.isNextMissing$,
            }) ?? of(),
        ),
        takeUntilDestroyed(),
      )
      .subscribe();
    // Needs the constructor too, since takeUntilDestroyed without an argument works only in an
    // injection context.
    this.shuffleAnswers();
    inject(DestroyRef).onDestroy(() => this.leave());
  }

  goToNextFlashcard(): void {
    this.change(goToNextFlashcard(this.session$.value, this.isAdDue));
  }
  goToPreviousFlashcard(): void {
    this.change(goToPreviousFlashcard(this.session$.value));
  }
  /** For a card that the data service does not deliver, since the practice was begun with it. */
  removeFlashcard(id: number): void {
    this.change(removeFlashcard(this.session$.value, id, this.isAdDue));
  }
  /** The copy takes the place of the card that was only linked. */
  unlinkFlashcard(id: number, copy: Flashcard): void {
    this.change(replaceFlashcard(this.session$.value, id, copy.id));
  }

  changeSettings(settings: FlashcardFilterSettings): void {
    this.change(clearFlashcards(this.session$.value));
    // Comes after the session has been cleared, so that the new list does not meet cards chosen by
    // the old filter.
    this.saveSettings(settings);
  }
  resetSettings(): void {
    this.saveSettings(getDefaultFilterSettings());
  }
  reload(): void {
    this.dataService?.forceReload().subscribe();
  }

  /** Shows and counts at once. Answers whether the rating was kept. */
  async rate(flashcard: Flashcard, state: FeedbackState): Promise<boolean> {
    const studyset = this.studyset();
    if (!studyset || !this.dataService) return false;
    // The only card left is about to fall out of the filter: if GOOD is filtered out and the
    // single card is rated GOOD, the page is empty at once, without waiting for the save. With two
    // distinct cards the flag stays as it is.
    if (!this.filterSettings().feedbackStateFilter[state] && getNumberOfDistinctFlashcards(this.session$.value) === 1)
      this.isEmpty.set(true);
    // A null from firstValueOrNull counts as not kept; any other value counts as kept.
    return (await firstValueOrNull(this.dataService.updateFlashcardState(studyset, flashcard, state))) !== null;
  }

  private start(studysetId: number): void {
    const dataService = this.flashcardDataServiceDirectory.getDataServiceForStudysetId(studysetId);
    // Opened by its address
    if (!dataService) return void this.navigationService.replaceByStudyset(studysetId);
    // Before the comparison below, so that a studyset whose id changes while its data service
    // stays the same is followed under the new id without restarting the practice.
    this.studysetId$.next(studysetId);
    if (dataService === this.dataService) return;
    this.dataService = dataService;
    // Read before the user's settings are applied in the next step, since leave has to hand this
    // text back.
    dataService.filterSettings$.pipe(take(1)).subscribe(({ searchString }) => (this.searchString = searchString));
    dataService.setFilterSettingsFromUser({ shouldResetFlashcards: true });
    this.dataService$.next(dataService);
  }

  private deliver(page: FlashcardPage): void {
    this.isEmpty.set(!page.flashcardIds.length);
    // The session stays as it was, and the first ids are not used up: a card from the address
    // still leads the next list that has any cards.
    if (!page.flashcardIds.length) return;
    const session = deliverFlashcards(this.session$.value, page, this.isAdDue, this.takeFirstIds());
    // Compared with the page just delivered and not with the old session's: if page 2 arrives and
    // the session stands at page 2, nothing more is requested.
    this.change(session, page.pageNumber ?? 1);
  }

  /** What comes before the cards of the first page. */
  private takeFirstIds(): readonly number[] {
    // Used up by the first delivery. With card 7 in the address and the tutorial still to come,
    // the result is the two tutorial ids and then 7; later calls no longer have the 7.
    const ids = this.initialFlashcardId ? [this.initialFlashcardId] : [];
    this.initialFlashcardId = undefined;
    if (this.flashcardsTutorialService.isCompleted()) return ids;
    this.flashcardsTutorialService.markCompleted();
    return [FIRST_TUTORIAL_FLASHCARD_ID, SECOND_TUTORIAL_FLASHCARD_ID, ...ids];
  }

  /**
   * The default for knownPage is evaluated before session$ gets the new value, so it is the page
   * number from before the change. Going from page 1 to 2 thus requests page 2, while a move
   * within a page requests nothing.
   */
  private change(session: PracticeSession, knownPage = this.session$.value.flashcardPage): void {
    this.session$.next(session);
    if (session.flashcardPage !== knownPage) this.pageWanted$.next(session.flashcardPage);
  }

  /** From a page that goes on with a round. In random order only these tell what has had its turn. */
  private getIdsToLeaveOut(pageNumber: number): readonly number[] {
    const { flashcardIds, currentFlashcardIndex } = this.session$.value;
    // A new round may contain every card again. Without this line the random case would compute
    // slice(0) and leave out the whole list.
    if (pageNumber === 1) return [];
    const isRandom = this.filterSettings().orderMode === FlashcardOrderMode.RANDOM;
    // The negative start counts from the end: in random order page 3 leaves out the last two
    // pages' worth of ids. In the other orders it is the current card and those after it: at index
    // 4 of 7 the ids at 4, 5 and 6.
    return flashcardIds.slice(isRandom ? (1 - pageNumber) * PAGE_SIZE : currentFlashcardIndex);
  }

  private saveSettings(settings: FlashcardFilterSettings): void {
    this.dataService?.onFlashcardFilterChanged(settings, { shouldSaveUserSettings: true });
  }

  private followFlashcard(
    selectId: (session: PracticeSession) => number | undefined,
  ): Observable<Flashcard | undefined> {
    return this.session$.pipe(
      map(selectId),
      distinctUntilChanged(),
      switchMap((id) => this.getFlashcard(id)),
    );
  }

  /**
   * Ads and tutorial cards are answered before the store is asked, since they are not looked up by
   * studyset. An undefined id gives an undefined card, which clears the signal instead of leaving
   * the old card in it.
   */
  private getFlashcard(id: number | undefined): Observable<Flashcard | undefined> {
    if (id === undefined) return of(undefined);
    if (id === AD_FLASHCARD_ID) return of(this.flashcardsAdService.getAdFlashcard(id));
    const tutorialFlashcard = this.flashcardsTutorialService.getTutorialFlashcard(id);
    if (tutorialFlashcard) return of(tutorialFlashcard);
    return this.studysetId$.pipe(
      switchMap((studysetId) => this.flashcardsStoreFacade.flashcardByIdUnfiltered(studysetId, id)),
    );
  }

  /** Before a card can be seen, so that no option jumps. */
  private shuffleAnswers(): void {
    // Passes on a current card only if none came before it, as with the first card or after an
    // empty session. From A to B gives undefined, which filterDefined drops: B was normally
    // shuffled while it was the next card.
    const appearing$ = this.currentFlashcard$.pipe(
      startWith(undefined),
      pairwise(),
      map(([previous, flashcard]) => (previous ? undefined : flashcard)),
    );
    // In a session with a single card the next one can be the card on screen, and a new order
    // would move its options while they are being read.
    const next$ = this.nextFlashcard$.pipe(
      distinctUntilChanged((a, b) => a?.id === b?.id),
      filter((flashcard) => flashcard?.id !== this.session$.value.currentFlashcardId),
    );
    merge(appearing$, next$)
      .pipe(filterDefined(), takeUntilDestroyed())
      .subscribe((flashcard) => {
        // Without an order there is nothing to shuffle, and the store is left alone.
        const order = createAnswerShuffleOrder(flashcard);
        if (order) this.flashcardsStoreFacade.setShuffleOrder(flashcard.id, order);
      });
  }

  /**
   * Gives the list that shares the data service its search text back and drops the tag filter.
   * Unlike saveSettings it does not ask for the settings to be saved for the user. If no data
   * service was found, nothing happens.
   */
  private leave(): void {
    this.dataService?.onFlashcardFilterChanged(
      { ...this.filterSettings(), filterTagIds: undefined, searchString: this.searchString },
      { shouldResetFlashcards: true },
    );
  }
}
