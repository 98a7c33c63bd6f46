/*
 * Holds the state of one quiz run: which card is asked, how it was answered, and the counts for
 * the result. A typed answer is either compared on the spot or sent to the AI for a review, and
 * both ways end in judge() unless the review fails or is skipped. goToNextFlashcard() then moves
 * on, by way of an ad if one is due. Questions of the AI come from ExamIntegrationStore, which has
 * an index of its own that must advance together with the questions asked. Each wait that belongs
 * to a question ends with moved$, which has to fire before the place changes.
 */
import { DestroyRef, Injectable, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { EMPTY, Subject, ignoreElements, merge, switchMap, take, takeUntil, tap, throwIfEmpty, timer } from 'rxjs';
import {
  ComponentStoreDevToolsService,
  ComponentStoreName,
} from '@/core/component-store/component-store-dev-tools.service';
import { LoggerService } from '@/core/errors/logger.service';
import { SentryService } from '@/core/errors/sentry.service';
import { textToHtml } from '@/core/util/html';
import { TypedAnswerMode } from '@/features/learning/public/learning.types';
import { FlashcardsAdService } from '@/features/learning/public/session/flashcards-ad.service';
import { FlashcardsAnalyticsService } from '@/features/learning/public/session/flashcards-analytics.service';
import { QuizAnswerSimilarityThreshold, isSameAnswer } from '@/features/learning/public/typed-answer/answer-matcher';
import { TypedAnswerStore } from '@/features/learning/public/typed-answer/typed-answer.store';
import { Flashcard } from '@/models/flashcard';
import { isExamAiOnly } from '@/models/flashcard-filter-settings';
import { FlashcardQuestionType, getFlashcardQuestionType } from '@/models/flashcard-question-type';
import { AD_FLASHCARD_ID } from '@/models/flashcard-type';
import { FlashcardQuizService } from '../../public/flashcard-quiz.service';
import { QuizTrackingService } from '../../public/quiz-tracking.service';
import { ExamIntegrationStore } from '../exam-integration.store';
import { QuizScore } from '../quiz-result/quiz-result';
import { ExamReviewType } from '../review/exam-review-footer.component';
import { ExamQuestionEntry, isCorrectScore } from '../smart-exam';

/** In milliseconds: so long a right choice stays on screen. */
const CONTINUE_DELAY = 1500;
/** In milliseconds, until a review can be skipped. */
const SKIP_OFFER_DELAY = 5000;
/** In milliseconds. A quiz of several kinds goes on with the card itself, one that only the AI asks has to end. */
const PATIENCE = { mixed: 10_000, examOnly: 60_000 };
/** In place of an empty answer, which would not be judged. */
const NO_ANSWER = '___';

interface QuizPageState {
  readonly flashcards: readonly Flashcard[];
  readonly currentFlashcardIndex: number;
  readonly isOnlyExamType: boolean;
  /** The AI was to ask everything, and has too little to ask about. */
  readonly hasTooLittleText: boolean;

  /** Shown in front of the next card. */
  readonly ad: Flashcard | undefined;
  /** The current question has been answered. */
  readonly showResult: boolean;
  /**
   * Also false before there is a verdict, so it means a wrong answer only when showResult is set
   * and no review is loading or has failed.
   */
  readonly isCorrectAnswer: boolean;
  /** HTML. */
  readonly typedAnswer: string | undefined;
  /**
   * Set together with showResult: the answer has been given, but the verdict is still open.
   */
  readonly isLoadingReview: boolean;
  readonly showSkipButton: boolean;
  readonly isReviewError: boolean;

  readonly correctAnswersCount: number;
  readonly reviewSkippedCount: number;
  readonly reviewErrorCount: number;
  /**
   * Set when the learner goes on from the last card. The computed signal of the same name also
   * covers a run in which the AI has no more questions.
   */
  readonly isSessionFinished: boolean;
}

/**
 * What is put back at every step, while the counts and the cards stay. Whatever belongs to a
 * single question has to be listed here, or it would show up at the next one.
 */
const unanswered = {
  ad: undefined,
  showResult: false,
  isCorrectAnswer: false,
  typedAnswer: undefined,
  isLoadingReview: false,
  showSkipButton: false,
  isReviewError: false,
} satisfies Partial<QuizPageState>;

const initialState: QuizPageState = {
  ...unanswered,
  flashcards: [],
  currentFlashcardIndex: 0,
  isOnlyExamType: false,
  hasTooLittleText: false,
  correctAnswersCount: 0,
  reviewSkippedCount: 0,
  reviewErrorCount: 0,
  isSessionFinished: false,
};

/** One run through the cards that were chosen, and then perhaps the next one. */
@Injectable()
export class QuizPageStore {
  private readonly destroyRef = inject(DestroyRef);
  private readonly examIntegrationStore = inject(ExamIntegrationStore);
  private readonly flashcardQuizService = inject(FlashcardQuizService);
  private readonly flashcardsAdService = inject(FlashcardsAdService);
  private readonly flashcardsAnalyticsService = inject(FlashcardsAnalyticsService);
  private readonly loggerService = inject(LoggerService);
  private readonly quizTrackingService = inject(QuizTrackingService);
  private readonly sentryService = inject(SentryService);
  private readonly typedAnswerStore = inject(TypedAnswerStore);
  /**
   * requireSync throws unless vm$ emits on subscription. compare() relies on reading a result
   * directly after it has submitted an answer.
   */
  private readonly answerEvaluation = toSignal(this.typedAnswerStore.vm$, { requireSync: true });

  private readonly state = signal(initialState);
  /** Ends whatever the current question still waits for. */
  private readonly moved$ = new Subject<void>();
  /**
   * In milliseconds since the epoch, for the tracking of skipped reviews.
   */
  private reviewStart = 0;

  readonly studyset = computed(() => this.flashcardQuizService.currentQuiz()?.studyset);
  /** In place of the cards while another run is fetched. */
  readonly restart = signal<'loading' | 'failed' | undefined>(undefined);

  /** The card at the current place, without regard to what the AI asks there. */
  private readonly plainFlashcard = computed(() => this.state().flashcards[this.state().currentFlashcardIndex]);
  /**
   * False during an ad, so the patience for a question begins when the ad is gone.
   */
  readonly isLoadingCurrentQuestion = computed(() => {
    const flashcard = this.plainFlashcard();
    return !!flashcard && !this.state().ad && this.examIntegrationStore.isWaitingForQuestion(flashcard);
  });
  readonly currentFlashcard = computed(() => {
    const flashcard = this.plainFlashcard();
    // An ad takes precedence over the card. In the other two cases there is no ad, so this returns
    // undefined.
    if (this.state().ad || !flashcard || this.isLoadingCurrentQuestion()) return this.state().ad;
    const asked = this.examIntegrationStore.getExamQuestionIfApplicable(flashcard);
    // In a run that only the AI asks, a card without its question is withheld. That makes
    // hasRunDry true and ends the run.
    return asked.isExamAiQuestion || !this.state().isOnlyExamType ? asked : undefined;
  });
  /** The AI has no more questions, and nobody else asks. */
  private readonly hasRunDry = computed(
    () => !!this.plainFlashcard() && !this.currentFlashcard() && !this.isLoadingCurrentQuestion(),
  );

  readonly currentExamEntry = computed(() =>
    this.currentFlashcard()?.isExamAiQuestion ? this.examIntegrationStore.currentExamEntry() : undefined,
  );
  /**
   * If 5 questions were planned and none is left at index 3, then 3 were asked, and the score
   * counts out of 3.
   */
  readonly totalCount = computed(() =>
    this.hasRunDry() ? this.state().currentFlashcardIndex : this.state().flashcards.length,
  );
  /**
   * Running dry at index 0 is no finished run but an error, which errorKey reports.
   */
  readonly isSessionFinished = computed(
    () => this.state().isSessionFinished || (this.hasRunDry() && this.state().currentFlashcardIndex > 0),
  );
  /** Key of the text that says why the run cannot even begin. */
  readonly errorKey = computed(() => {
    if (this.state().hasTooLittleText) return 'SMART_EXAM.ERROR_NOT_ENOUGH_TEXT_CONTENT';
    return this.hasRunDry() && !this.isSessionFinished() ? 'SMART_EXAM.ERROR_MESSAGE' : undefined;
  });
  readonly showAnswerInput = computed(() => !this.state().showResult && !!this.currentFlashcard()?.isTypeAnswer);
  /**
   * A question of the AI has no stored answer to show, so its review takes that place.
   */
  readonly showCorrectAnswer = computed(
    () =>
      this.state().showResult &&
      !this.state().isCorrectAnswer &&
      !!this.currentFlashcard()?.isTypeAnswer &&
      !this.currentFlashcard()?.isExamAiQuestion,
  );
  readonly reviewType = computed((): ExamReviewType => {
    if (this.state().isReviewError || this.state().isLoadingReview) return 'neutral';
    return this.state().isCorrectAnswer ? 'good' : 'bad';
  });
  readonly view = this.state.asReadonly();

  constructor() {
    inject(ComponentStoreDevToolsService).linkComponentStoreToGlobalState(
      toObservable(this.state),
      ComponentStoreName.QUIZ,
    );
    this.startRun();
    // A question that arrives in time turns the flag off, and switchMap() drops the timer. Each
    // wait gets the full time again. Once writing stops, a mixed quiz shows the card itself, while
    // one with only AI questions runs dry.
    toObservable(this.isLoadingCurrentQuestion)
      .pipe(
        switchMap((isLoading) =>
          isLoading ? timer(this.state().isOnlyExamType ? PATIENCE.examOnly : PATIENCE.mixed) : EMPTY,
        ),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.examIntegrationStore.stopWriting());
  }

  /** With the cards that are there. Whatever was going on is over. */
  startRun(): void {
    // First end the timers and the review of the old run, which would otherwise write into the new
    // state.
    this.moved$.next();
    // Has to come before planRun(), which fills the exam store again and starts the writing of
    // questions.
    this.examIntegrationStore.reset();
    this.restart.set(undefined);
    this.state.set({ ...initialState, ...this.planRun() });
  }

  /** The same quiz with other cards. */
  restartRun(): void {
    this.moved$.next();
    // The last one has been reported, and whoever leaves meanwhile leaves this one
    this.state.set(initialState);
    this.restart.set('loading');
    this.flashcardQuizService
      .restartQuizWithPreviousSettings()
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe({
        // Clears the loading mark as well, and plans with the quiz that the service now holds.
        next: () => this.startRun(),
        error: (error: unknown) => {
          this.loggerService.warn('The cards for another quiz did not load', error);
          // The state stays empty, so there is no card to go on with until another attempt
          // succeeds.
          this.restart.set('failed');
        },
      });
  }

  onUserHasTypedAnswer(text: string): void {
    const flashcard = this.currentFlashcard();
    // A second submission would count the same question twice.
    if (!flashcard || this.state().showResult) return;
    // The review gets an empty text as it is, because that asks for an example instead of a grade.
    // The comparison gets NO_ANSWER in its place.
    if (flashcard.isExamAiQuestion) this.review(text);
    else this.compare(flashcard, text || NO_ANSWER);
  }

  onFlashcardAnswered(isCorrect: boolean): void {
    this.judge(isCorrect);
    if (!isCorrect) return;
    // Only a right answer moves on by itself. If the learner taps first, moved$ cancels the timer,
    // which would otherwise skip the following card.
    timer(CONTINUE_DELAY)
      .pipe(takeUntil(this.moved$), takeUntilDestroyed(this.destroyRef))
      .subscribe(() => this.goToNextFlashcard('quiz_auto_continue'));
  }
  /** Until the user asks for the next card. */
  stay(): void {
    // moved$ would also cut off a running review, and isLoadingReview would then stay set with no
    // verdict to come.
    if (!this.state().isLoadingReview) this.moved$.next();
  }

  skipReview(): void {
    if (!this.state().isLoadingReview) return;
    this.quizTrackingService.trackSkipAiReview(this.reviewStart);
    this.patch({ reviewSkippedCount: this.state().reviewSkippedCount + 1 });
    // Works because showResult has been set since the answer was submitted. The pending review is
    // cancelled there through moved$.
    this.goToNextFlashcard('quiz_skip_click');
  }

  goToNextFlashcard(action = 'next_button_click'): void {
    const { ad, currentFlashcardIndex, flashcards, isSessionFinished, showResult } = this.state();
    const flashcard = this.currentFlashcard();
    // Somebody who taps twice wants to go on once
    if (!flashcard || isSessionFinished || !(ad || showResult)) return;
    // Comes after the guard, so an ignored tap does not cancel anything.
    this.moved$.next();
    // Has to come before the state is patched, which clears the verdict. An ad is reported with
    // the card it followed, and a skipped or failed review without a verdict.
    this.flashcardsAnalyticsService.trackStudyFlashcardInteractEvent({
      flashcard: ad ? this.plainFlashcard()! : flashcard,
      mode: TypedAnswerMode.QUIZ,
      action,
      isGivenAnswerCorrect: ad || this.reviewType() === 'neutral' ? undefined : this.state().isCorrectAnswer,
    });
    // An ad is a step of its own between two cards: from index 4 the run goes to the ad at index
    // 4, and then to index 5.
    const nextAd = this.flashcardsAdService.isTimeForNextSingleAd()
      ? this.flashcardsAdService.getAdFlashcard(AD_FLASHCARD_ID)
      : undefined;
    if (nextAd) this.flashcardsAdService.setNextAdIfNecessary(nextAd);
    else if (currentFlashcardIndex + 1 >= flashcards.length) {
      // The last question stays below the result
      this.patch({ isSessionFinished: true, isLoadingReview: false });
      // Returns before incrementIndex(), which would take the last question of the AI off the
      // screen.
      return;
    }
    // The exam store counts only its own questions: in a mixed quiz the sixth card may hold the
    // third of them. When an ad follows, this happens on the way to the ad and not again after it,
    // since the ad is no exam question.
    if (flashcard.isExamAiQuestion) this.examIntegrationStore.incrementIndex();
    // The spread comes first, so that its empty ad does not replace nextAd.
    this.patch({ ...unanswered, ad: nextAd, currentFlashcardIndex: currentFlashcardIndex + (nextAd ? 0 : 1) });
  }

  /** For whoever leaves before the end: the result tells of the others. */
  trackQuizSessionQuit(): void {
    if (this.isSessionFinished()) return;
    const { correctAnswersCount, currentFlashcardIndex, flashcards, isLoadingReview } = this.state();
    // The percentage refers to all cards of the run, not just those shown: 3 right ones of 8 give
    // 37.5, rounded to 38.
    this.quizTrackingService.trackQuizSessionQuit({
      complete: false,
      questionsShown: currentFlashcardIndex + 1,
      questionsTotal: flashcards.length,
      correctPercentage: flashcards.length ? Math.round((correctAnswersCount / flashcards.length) * 100) : 0,
      didQuitWhileLoading: this.restart() === 'loading' || this.isLoadingCurrentQuestion() || isLoadingReview,
      reviewsSkipped: this.state().reviewSkippedCount,
      reviewsWithErrors: this.state().reviewErrorCount,
    });
  }

  /** For the result. */
  getScore(): QuizScore {
    // Needs a current quiz, as the result cannot do without its studyset.
    const { correctAnswersCount, reviewErrorCount, reviewSkippedCount } = this.state();
    return {
      studyset: this.studyset()!,
      correctAnswersCount,
      totalFlashcardsCount: this.totalCount(),
      reviewsSkipped: reviewSkippedCount,
      reviewsWithErrors: reviewErrorCount,
    };
  }

  private planRun(): Partial<QuizPageState> {
    const quiz = this.flashcardQuizService.currentQuiz();
    // Leaves the initial state with no cards. That counts neither as finished nor as run dry, so
    // no error appears.
    if (!quiz?.flashcards.length) return {};
    const { settings, studyset } = quiz;
    // One without options would otherwise offer no answer, and no way on
    const flashcards = quiz.flashcards.map((flashcard) =>
      getFlashcardQuestionType(flashcard) === undefined ? { ...flashcard, isTypeAnswer: true } : flashcard,
    );
    // Without exam questions the exam store is not set up and stays as reset() left it.
    if (!settings.questionTypes?.includes(FlashcardQuestionType.EXAM_AI)) return { flashcards };
    const isOnlyExamType = isExamAiOnly(settings);
    const adapted = this.examIntegrationStore.setupExamQuestionCandidatesAndReturnAdaptedFlashcardList(
      studyset,
      flashcards,
      { isOnlyExamType, targetTotalCount: settings.quantity ?? flashcards.length },
    );
    // The plan is undefined when the cards have too little text. A mixed quiz then goes on with
    // its ordinary cards, and one with only AI questions reports the error.
    if (adapted) return { isOnlyExamType, flashcards: adapted };
    return isOnlyExamType ? { hasTooLittleText: true } : { flashcards };
  }

  private compare(flashcard: Flashcard, answer: string): void {
    // Other sessions use the same store
    this.typedAnswerStore.setMode(TypedAnswerMode.QUIZ);
    this.typedAnswerStore.setSwapQuestionAnswer(false);
    this.typedAnswerStore.setCurrentFlashcard(flashcard);
    this.typedAnswerStore.submitUserAnswer(answer);
    // Read before the answer is reset below, while the evaluation still belongs to this card.
    const { highlightedUserAnswer, overallSimilarity = 0 } = this.answerEvaluation();
    this.typedAnswerStore.resetUserAnswer();
    this.patch({ typedAnswer: highlightedUserAnswer ?? textToHtml(answer) });
    const correctAnswer = flashcard.answerFlashcardEntries[0]?.text ?? '';
    // Either test is enough: a similarity above the threshold, or the same answer as the first
    // entry of the card.
    this.judge(overallSimilarity > QuizAnswerSimilarityThreshold || isSameAnswer(answer, correctAnswer));
  }

  private review(answer: string): void {
    this.reviewStart = Date.now();
    // Setting showResult at once hides the input and blocks a second submission while the review
    // is loading.
    this.patch({ typedAnswer: textToHtml(answer || NO_ANSWER), showResult: true, isLoadingReview: true });
    // Only has a side effect: ignoreElements() keeps the timer from being taken for the review by
    // take(1) below.
    const skipOffer$ = timer(SKIP_OFFER_DELAY).pipe(
      tap(() => this.patch({ showSkipButton: true })),
      ignoreElements(),
    );
    // The first review ends the merged stream, and the skip timer with it. throwIfEmpty() turns a
    // review that completes without a value into an error, because the page would otherwise keep
    // loading.
    merge(this.examIntegrationStore.answerReview$(answer).pipe(throwIfEmpty()), skipOffer$)
      .pipe(take(1), takeUntil(this.moved$), takeUntilDestroyed(this.destroyRef))
      .subscribe({
        next: (entry) => this.onReviewed(entry),
        error: (error: unknown) => {
          this.loggerService.warn('Failed to get review for smart exam question', error);
          this.setExamReviewError();
        },
      });
  }
  private onReviewed({ answer, score, scoreResponseMessage }: ExamQuestionEntry): void {
    // A missing score is an error only if there was an answer to grade. For an empty one no score
    // was requested, so undefined goes on to isCorrectScore().
    if (answer && score === undefined) this.setExamReviewError(scoreResponseMessage);
    else this.judge(isCorrectScore(score));
  }
  private setExamReviewError(message = ''): void {
    this.sentryService.reportToSentry(
      `WARNING: Score for exam review could not be extracted from gpt response: ${message}`,
    );
    const reviewErrorCount = this.state().reviewErrorCount + 1;
    // The question counts as neither right nor wrong. showResult is still set from review(), so
    // the learner can go on.
    this.patch({ reviewErrorCount, isReviewError: true, isLoadingReview: false });
  }

  private judge(isCorrectAnswer: boolean): void {
    // Adds one for each call with true, so a question must not be judged twice.
    const correctAnswersCount = this.state().correctAnswersCount + (isCorrectAnswer ? 1 : 0);
    this.patch({ isCorrectAnswer, correctAnswersCount, showResult: true, isLoadingReview: false });
  }
  private patch(changes: Partial<QuizPageState>): void {
    // Merges into the latest state, one level deep: fields that are not named keep their value.
    this.state.update((state) => ({ ...state, ...changes }));
  }
}
