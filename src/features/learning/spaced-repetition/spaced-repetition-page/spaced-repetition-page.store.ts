/*
 * Runs a learning or review session for the studyset in the route. The id passes through
 * studysetId$ to a fetch, whose cards fill the flashcards map and whose ids become the run. The
 * run refers to cards by id, so their order and their content change separately, and the card
 * signals join the two again. For each card rate() comes first and goToNextFlashcard() afterwards,
 * since the second applies the change that the first has put aside.
 */
import { Injectable, computed, effect, inject, signal, untracked } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import {
  EMPTY,
  Observable,
  ReplaySubject,
  Subject,
  catchError,
  filter,
  map,
  startWith,
  switchMap,
  take,
  throwIfEmpty,
} from 'rxjs';
import { ServerIdsService } from '@/core/bus/server-ids.service';
import { LoggerService } from '@/core/errors/logger.service';
import { SentryService } from '@/core/errors/sentry.service';
import { selectNumericParam } from '@/core/util/route-params';
import { filterDefined } from '@/core/util/stream-operators';
import { FlashcardsStoreFacade } from '@/data/store/flashcards/flashcards-store.facade';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { Flashcard } from '@/models/flashcard';
import { FIRST_TUTORIAL_FLASHCARD_ID, SECOND_TUTORIAL_FLASHCARD_ID } from '@/models/flashcard-type';
import { SpacedRepetitionState } from '@/models/spaced-repetition-data';
import { NavigationService } from '@/session/navigation.service';
import { FlashcardDataServiceDirectory } from '../../public/flashcard-data/flashcard-data-service.directory';
import { SpacedRepetitionMode } from '../../public/learning.types';
import { createAnswerShuffleOrder } from '../../public/session/answer-shuffle-order';
import { FlashcardsAdService } from '../../public/session/flashcards-ad.service';
import { FlashcardsTutorialService } from '../../public/session/flashcards-tutorial.service';
import { SpacedRepetitionService } from '../../public/spaced-repetition.service';
import {
  PillStatus,
  RatingOutcome,
  RepetitionRun,
  goToNextFlashcard,
  insertBeforeCurrentFlashcard,
  rateCurrentFlashcard,
  startRun,
} from '../repetition-run';
import { UnsavedRatingsService } from '../../ratings/unsaved-ratings.service';

/** A card on screen, as it was when it came: its rating is at work before it has left. */
export interface PresentedFlashcard {
  readonly flashcard: Flashcard;
  /** Its place in the run, which tells apart two showings of the same card. */
  readonly index: number;
  readonly status: PillStatus;
  /** Otherwise it is being learned, for the first time or again. */
  readonly isReview: boolean;
}

/** One session: the cards that the server has chosen, and then perhaps the next ones. */
@Injectable()
export class SpacedRepetitionPageStore {
  private readonly flashcardDataServiceDirectory = inject(FlashcardDataServiceDirectory);
  private readonly flashcardsAdService = inject(FlashcardsAdService);
  private readonly flashcardsStoreFacade = inject(FlashcardsStoreFacade);
  private readonly flashcardsTutorialService = inject(FlashcardsTutorialService);
  private readonly loggerService = inject(LoggerService);
  private readonly navigationService = inject(NavigationService);
  private readonly route = inject(ActivatedRoute);
  private readonly sentryService = inject(SentryService);
  private readonly serverIdsService = inject(ServerIdsService);
  private readonly spacedRepetitionService = inject(SpacedRepetitionService);
  private readonly studysetsStoreFacade = inject(StudysetsStoreFacade);

  /**
   * Replays its last id because the route may deliver one before the constructor has subscribed to
   * the fetch pipeline.
   */
  private readonly studysetId$ = new ReplaySubject<number>(1);
  private readonly runWanted$ = new Subject<void>();
  /**
   * Undefined while cards load and after a failed load, which is what isDataLoaded goes by.
   */
  private readonly run = signal<RepetitionRun | undefined>(undefined);
  /**
   * By id, and only with the cards of the fetch: advertisements and tutorial cards are looked up
   * in their services.
   */
  private readonly flashcards = signal<ReadonlyMap<number, Flashcard>>(new Map());
  private readonly updateStates = toSignal(inject(UnsavedRatingsService).flashcardUpdateStates$, { initialValue: [] });
  private deferredChange: Partial<Flashcard> = {};
  private readonly isAdDue = () => this.flashcardsAdService.isTimeForNextAd();

  readonly mode = signal<SpacedRepetitionMode>(this.route.snapshot.data['mode'] ?? SpacedRepetitionMode.LEARN);
  readonly studysetId = toSignal(this.studysetId$);
  readonly studyset = toSignal(this.studysetId$.pipe(switchMap((id) => this.studysetsStoreFacade.studysetById(id))));
  readonly isDataLoaded = computed(() => !!this.run());
  readonly hasFailed = signal(false);
  /**
   * An empty run does not count as finished. With three ids the indexes 0 to 2 are cards, and
   * index 3 is the end.
   */
  readonly isFinished = computed(() => {
    const run = this.run();
    return !!run?.flashcardIds.length && run.currentFlashcardIndex >= run.flashcardIds.length;
  });
  /** In this run, with those that came back. */
  readonly answerCount = computed(() => this.run()?.currentFlashcardIndex ?? 0);
  readonly currentFlashcard = computed(() => this.getFlashcard(0));
  readonly nextFlashcard = computed(() => this.getFlashcard(1));
  readonly showSecondBackFlashcard = computed(() => !!this.getFlashcard(2));
  /**
   * Lays the save states over the items of the run. An item whose save failed shows its
   * initialPillStatus, say 'unseen', even if the run has completed it. Without a save state the
   * run's status stands, and isUpdating and hasError are undefined.
   */
  readonly progressChunkItems = computed(() => {
    const states = new Map(this.updateStates().map((state) => [state.id, state]));
    return (this.run()?.progressChunkItems ?? []).map((item) => {
      const { isUpdating, hasError, initialPillStatus } = states.get(item.flashcardId) ?? {};
      return { ...item, isUpdating, hasError, status: (hasError && initialPillStatus) || item.status };
    });
  });
  /**
   * Compares only index and id, so the earlier object stays when a rating alters the pill or the
   * card is patched. The id alone would not do: a card shown at index 4 and again at 5 must count
   * as a new showing.
   */
  readonly presented = computed(
    (): PresentedFlashcard | undefined => {
      const flashcard = this.currentFlashcard();
      const item = this.progressChunkItems().find(({ flashcardId }) => flashcardId === flashcard?.id);
      return (
        flashcard && {
          flashcard,
          index: this.run()!.currentFlashcardIndex,
          status: item?.status ?? PillStatus.UNSEEN,
          isReview:
            this.mode() === SpacedRepetitionMode.REVIEW &&
            flashcard.spacedRepetitionData?.state !== SpacedRepetitionState.RELEARNING,
        }
      );
    },
    { equal: (a, b) => a?.index === b?.index && a?.flashcard.id === b?.flashcard.id },
  );

  constructor() {
    this.route.paramMap
      .pipe(
        selectNumericParam('studysetId', { onError: () => void this.navigationService.navigateToLibrary() }),
        switchMap((id) => this.serverIdsService.followStudysetId(id)),
        takeUntilDestroyed(),
      )
      .subscribe((id) => {
        // Without a data service the id is not passed on, so nothing is fetched for a page that is
        // about to be replaced.
        if (this.flashcardDataServiceDirectory.getDataServiceForStudysetId(id)) this.studysetId$.next(id);
        // Opened by its address
        else void this.navigationService.replaceByStudyset(id);
      });
    // A new studyset or another wish for a run cancels the fetch still under way, so late cards
    // cannot replace newer ones. startWith brings the first fetch without a call of startRun().
    this.studysetId$
      .pipe(
        switchMap((id) =>
          this.runWanted$.pipe(
            startWith(undefined),
            switchMap(() => this.fetchFlashcards(id)),
          ),
        ),
        takeUntilDestroyed(),
      )
      .subscribe((flashcards) => this.start(flashcards));
    // Created here because toObservable needs the injection context, which a later callback does
    // not have.
    const isDataLoaded$ = toObservable(this.isDataLoaded).pipe(filter(Boolean));
    // Waits for a run, since startTutorial() would otherwise insert nothing and still mark the
    // tutorial as completed.
    this.flashcardsTutorialService.tutorialStart$
      .pipe(
        switchMap(() => isDataLoaded$),
        take(1),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.startTutorial());
    // Mixes the answers while the card is still the next one, before it comes to the top. start()
    // does so for the first card, which was never next. Because of untracked, a change of the
    // current card alone does not trigger it.
    effect(() => {
      const flashcard = this.nextFlashcard();
      // Also lies below itself when it is the last one: its options must not jump
      if (flashcard && flashcard.id !== untracked(this.currentFlashcard)?.id)
        untracked(() => this.shuffleAnswers(flashcard));
    });
  }

  /** Also tries again when the cards did not load. */
  startRun(mode: SpacedRepetitionMode): void {
    // The mode and the resets come before runWanted$, because next() can start the fetch at once:
    // fetchFlashcards() reads the mode, and clearing the run afterwards would wipe an immediate
    // answer.
    this.mode.set(mode);
    this.run.set(undefined);
    this.hasFailed.set(false);
    this.flashcardsAdService.reset();
    this.runWanted$.next();
  }

  /** Gives the current card its next place. What changes of the card itself waits until it has left the screen. */
  rate(outcome: RatingOutcome, change: Partial<Flashcard>): void {
    this.deferredChange = change;
    this.run.update((run) => run && rateCurrentFlashcard(run, outcome));
  }

  goToNextFlashcard(): void {
    // Must precede the step forward, after which currentFlashcard() is another card.
    this.patchFlashcard(this.currentFlashcard()?.id, this.deferredChange);
    // Otherwise the next card would take over this change if it is left without a rating.
    this.deferredChange = {};
    this.run.update((run) => run && goToNextFlashcard(run, this.isAdDue));
    this.prepareNextAd();
  }

  /** Shows what has been edited. Where the card stands in spaced repetition only the session knows. */
  refreshCurrentFlashcard(): void {
    const flashcard = this.currentFlashcard();
    const studysetId = this.studysetId();
    if (!flashcard || studysetId === undefined) return;
    const { id, state, spacedRepetitionData } = flashcard;
    // take(1) stands before the filter, so a card missing from the store ends the request without
    // a patch instead of waiting for it to appear.
    this.flashcardsStoreFacade
      .flashcardByIdUnfiltered(studysetId, id)
      .pipe(take(1), filterDefined())
      .subscribe((latest) => this.patchFlashcard(id, { ...latest, state, spacedRepetitionData }));
  }

  private fetchFlashcards(id: number): Observable<readonly Flashcard[]> {
    const chunk$ =
      this.mode() === SpacedRepetitionMode.REVIEW
        ? this.spacedRepetitionService.getFlashcardsToReview({ id })
        : this.spacedRepetitionService.getFlashcardsToLearn({ id });
    // Completing without a value counts as a failure too. The error ends in EMPTY, so the pipeline
    // in the constructor survives it and startRun() can fetch again.
    return chunk$.pipe(
      map(({ flashcards }) => flashcards),
      throwIfEmpty(),
      catchError((error: unknown) => {
        this.loggerService.warn('The cards of the session did not load', error);
        this.hasFailed.set(true);
        return EMPTY;
      }),
    );
  }

  private start(flashcards: readonly Flashcard[]): void {
    // An empty answer is reported, yet it still becomes a run: isDataLoaded turns true while
    // isFinished stays false.
    if (!flashcards.length) {
      const message = 'Spaced Repetition started without flashcards';
      this.loggerService.warn(message);
      this.sentryService.reportToSentry(message);
    }
    this.flashcards.set(new Map(flashcards.map((flashcard) => [flashcard.id, flashcard])));
    this.run.set(
      startRun(
        flashcards.map(({ id }) => id),
        this.isAdDue,
      ),
    );
    if (flashcards[0]) this.shuffleAnswers(flashcards[0]);
  }

  private startTutorial(): void {
    const ids = [FIRST_TUTORIAL_FLASHCARD_ID, SECOND_TUTORIAL_FLASHCARD_ID];
    this.run.update((run) => run && insertBeforeCurrentFlashcard(run, ids));
    this.flashcardsTutorialService.markCompleted();
  }

  /**
   * Searches the cards of the session first, then the advertisements, then the tutorial. Past the
   * end of the run there is no id: with ten ids at index 9, placesAhead 0 gives the last card and
   * 1 gives undefined.
   */
  private getFlashcard(placesAhead: number): Flashcard | undefined {
    const run = this.run();
    const id = run?.flashcardIds[run.currentFlashcardIndex + placesAhead];
    if (id === undefined) return undefined;
    return (
      this.flashcards().get(id) ??
      this.flashcardsAdService.getAdFlashcard(id) ??
      this.flashcardsTutorialService.getTutorialFlashcard(id)
    );
  }

  private patchFlashcard(id: number | undefined, change: Partial<Flashcard>): void {
    // A new map makes the signal notify its readers. For an id that is not in it, such as that of
    // an advertisement, the same map is returned and nobody is notified.
    this.flashcards.update((flashcards) => {
      const flashcard = id === undefined ? undefined : flashcards.get(id);
      return flashcard ? new Map(flashcards).set(flashcard.id, { ...flashcard, ...change }) : flashcards;
    });
  }

  /**
   * Called after the step forward, so it passes on the card that has just come up. Behind the last
   * card there is none, and nothing is prepared.
   */
  private prepareNextAd(): void {
    const flashcard = this.currentFlashcard();
    if (flashcard) this.flashcardsAdService.setNextAdIfNecessary(flashcard);
  }

  private shuffleAnswers(flashcard: Flashcard): void {
    const order = createAnswerShuffleOrder(flashcard);
    if (order) this.flashcardsStoreFacade.setShuffleOrder(flashcard.id, order);
  }
}
