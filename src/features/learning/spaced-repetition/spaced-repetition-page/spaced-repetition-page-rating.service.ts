import { Injectable, effect, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { timer } from 'rxjs';
import { AppActiveService } from '@/core/platform/app-active.service';
import {
  DeferredTutorialAction,
  DeferredTutorialBaseService,
} from '@/features/guidance/public/deferred-tutorial.service';
import { FeedbackState } from '@/models/feedback-state';
import { Flashcard } from '@/models/flashcard';
import { isStudyFlashcard } from '@/models/flashcard-type';
import { RelearningStateIntervals, SpacedRepetitionState } from '@/models/spaced-repetition-data';
import { FlashcardTransitionRequest, SpacedRepetitionMode } from '../../public/learning.types';
import { FlashcardsAnalyticsAccumulatorService } from '../../public/session/flashcards-analytics-accumulator.service';
import { FlashcardsAnalyticsService } from '../../public/session/flashcards-analytics.service';
import { SpacedRepetitionStateConverter } from '../../public/session/spaced-repetition-state.converter';
import { PillStatus, getRatingOutcome } from '../repetition-run';
import { UnsavedRatingsService } from '../../ratings/unsaved-ratings.service';
import { SpacedRepetitionPageStore } from './spaced-repetition-page.store';

/** In milliseconds. */
const MINIMUM_TIME_FOR_MEASUREMENT = 1000;
const HINT_DELAY = 2000;

/** Carries out the ratings of a session: in its run, on the server and in the statistics. */
@Injectable()
export class SpacedRepetitionPageRatingService {
  private readonly deferredTutorialService = inject(DeferredTutorialBaseService);
  private readonly flashcardsAnalyticsAccumulatorService = inject(FlashcardsAnalyticsAccumulatorService);
  private readonly flashcardsAnalyticsService = inject(FlashcardsAnalyticsService);
  private readonly store = inject(SpacedRepetitionPageStore);
  private readonly unsavedRatingsService = inject(UnsavedRatingsService);
  private answeringSince = performance.now();
  /** Of all answers in this run, in seconds. */
  totalTimeToAnswer = 0;
  /** Since the page was opened. */
  answerCount = 0;
  private goodCount = 0;

  constructor() {
    timer(HINT_DELAY)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.offerHints());
    effect(() => {
      if (this.store.isDataLoaded()) this.startTimer();
    });
    // A card that waited in a pocket was not a hard one
    inject(AppActiveService)
      .isAppActive$.pipe(takeUntilDestroyed())
      .subscribe(() => this.startTimer());
  }

  /** For the next run. */
  reset(): void {
    this.totalTimeToAnswer = 0;
    this.flashcardsAnalyticsAccumulatorService.reset();
  }

  /** Before the card has left, so that the one behind it is the right one. */
  rate(
    { feedbackState, eventTrackingAction: action }: FlashcardTransitionRequest,
    isGivenAnswerCorrect?: boolean,
  ): void {
    const presented = this.store.presented();
    const studysetId = this.store.studysetId();
    if (!presented || studysetId === undefined) return;
    const { flashcard, isReview, status } = presented;
    const mode = `spaced_repetition_${this.store.mode()}`;
    this.flashcardsAnalyticsService.trackStudyFlashcardInteractEvent({
      flashcard,
      newState: feedbackState,
      mode,
      action,
      isGivenAnswerCorrect,
    });
    this.flashcardsAnalyticsAccumulatorService.trackFlashcardInteraction(flashcard, action);
    // Advertisements and tutorials only pass by
    if (feedbackState === undefined || feedbackState === 'previous' || !isStudyFlashcard(flashcard)) return;
    const state = SpacedRepetitionStateConverter.convertToSpacedRepetition(feedbackState);
    const outcome = getRatingOutcome(state, { isReview, status });
    if (!outcome) return;
    const { isFirstLearned } = outcome;
    this.store.rate(outcome, getChange(flashcard, state, isFirstLearned));
    this.answerCount++;
    if (state === FeedbackState.SPACED_REPETITION_GOOD) this.goodCount++;
    this.offerHints(outcome.status);
    this.unsavedRatingsService.save({
      studysetId,
      flashcardId: flashcard.id,
      state,
      isFirstLearned,
      timeToAnswer: toTimeText(this.takeAnswerSeconds()),
      initialPillStatus: status,
    });
  }

  /** On what the learner could want to know now. */
  private offerHints(status?: PillStatus): void {
    const hints =
      this.store.mode() === SpacedRepetitionMode.LEARN
        ? [
            DeferredTutorialAction.SPACED_REPETITION_LEARN_MODE_RATING_BUTTON_EASY,
            this.goodCount > 1 && DeferredTutorialAction.SPACED_REPETITION_LEARN_MODE_RATING_BUTTON_GOOD,
            status === PillStatus.GOOD_ONCE && DeferredTutorialAction.SPACED_REPETITION_LEARN_MODE_FIRST_GOOD_PILL,
          ]
        : [
            DeferredTutorialAction.SPACED_REPETITION_REVIEW_MODE_RATING_BUTTON_GOOD,
            status === PillStatus.WRONG && DeferredTutorialAction.SPACED_REPETITION_REVIEW_MODE_FIRST_BAD_PILL,
          ];
    this.deferredTutorialService.onActionsExecutable(hints.filter((hint) => hint !== false));
  }

  private startTimer(): void {
    this.answeringSince = performance.now();
  }
  private takeAnswerSeconds(): number {
    const duration = Math.max(performance.now() - this.answeringSince, MINIMUM_TIME_FOR_MEASUREMENT);
    const seconds = Math.round(duration / 1000);
    this.startTimer();
    this.totalTimeToAnswer += seconds;
    return seconds;
  }
}

/** What the session assumes of a card that it shows again; the server plans for itself. */
function getChange(
  { spacedRepetitionData }: Flashcard,
  rating: FeedbackState,
  isFirstLearned = false,
): Partial<Flashcard> {
  const { UNLEARNED, RELEARNING } = SpacedRepetitionState;
  const state = SpacedRepetitionStateConverter.getNewSpacedRepetitionState(
    spacedRepetitionData?.state ?? UNLEARNED,
    rating,
    isFirstLearned,
  );
  return {
    state: SpacedRepetitionStateConverter.convertFromSpacedRepetition(rating),
    spacedRepetitionData: {
      ...spacedRepetitionData,
      state,
      ...(state === RELEARNING && { stateIntervals: RelearningStateIntervals }),
    },
  };
}

/** "00:01:05" */
function toTimeText(seconds: number): string {
  return new Date(seconds * 1000).toISOString().slice(11, 19);
}
