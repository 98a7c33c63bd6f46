/*
 * Shows one quiz run and connects it with the dialogs, ads and tracking around it, while the state
 * of the run lives in QuizPageStore. The page provides that store together with
 * ExamIntegrationStore and FlashcardsAdService, so all three begin and end with it. The
 * constructor sets up the reactions to the store: the answer input gets the focus, the end of a
 * run opens the result, and an error closes the page after an alert. From the result, the learner
 * either starts another run or leaves through the session frame.
 */
import { Component, computed, effect, inject, untracked, viewChild } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { Observable, filter, map, switchMap } from 'rxjs';
import { EventPriority } from '@/core/analytics/analytics-event';
import { TrackedFeature } from '@/core/analytics/tracked-feature';
import { SentryService } from '@/core/errors/sentry.service';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { orElse } from '@/core/util/stream-operators';
import { FlashcardSessionAdService } from '@/features/feed/public/flashcard-session-ad.service';
import { QuizFilterModalBaseService } from '@/features/flashcards/public/flashcard-filter-modal.service';
import { FlashcardContentComponent } from '@/features/flashcards/public/flashcard-view/flashcard-content.component';
import { FlashcardMode } from '@/features/flashcards/public/flashcard-view/flashcard-mode';
import { HtmlViewComponent } from '@/features/flashcards/public/flashcard-view/html-view.component';
import { FeedbackModalBaseService } from '@/features/guidance/public/feedback-modal.service';
import { FlashcardsAdService } from '@/features/learning/public/session/flashcards-ad.service';
import { SessionFrameComponent } from '@/features/learning/public/session/session-frame.component';
import { FlashcardAnswerInputComponent } from '@/features/learning/public/typed-answer/flashcard-answer-input.component';
import { FlashcardQuestionType } from '@/models/flashcard-question-type';
import { AnalyticsService } from '@/session/analytics.service';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { LoadingScreenComponent } from '@/ui/kit/loading-screen/loading-screen.component';
import { ProgressBarComponent } from '@/ui/kit/progress-bar/progress-bar.component';
import { SpinnerComponent } from '@/ui/kit/spinner/spinner.component';
import { TextShowMoreComponent } from '@/ui/kit/text-show-more/text-show-more.component';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { PlatformModalService } from '@/ui/overlays/platform-modal.service';
import { ListStateComponent } from '@/ui/widgets/list-state/list-state.component';
import { QuizTrackingService } from '../../public/quiz-tracking.service';
import { ExamIntegrationStore } from '../exam-integration.store';
import { FlashcardQuizResultComponent, QuizResultAnswer } from '../quiz-result/flashcard-quiz-result.component';
import { ExamReviewFooterComponent } from '../review/exam-review-footer.component';
import { FlashcardQuestionAnswerComponent } from '../review/flashcard-question-answer.component';
import { QuizPageStore } from './quiz-page.store';

/** Asks the cards that were chosen for a quiz, one after the other, and then tells the score. */
@Component({
  selector: 'app-quiz-page',
  imports: [
    ButtonComponent,
    ExamReviewFooterComponent,
    FlashcardAnswerInputComponent,
    FlashcardContentComponent,
    FlashcardQuestionAnswerComponent,
    HtmlViewComponent,
    ListStateComponent,
    LoadingScreenComponent,
    ProgressBarComponent,
    SessionFrameComponent,
    SpinnerComponent,
    TextShowMoreComponent,
    TranslatePipe,
  ],
  providers: [ExamIntegrationStore, FlashcardsAdService, QuizPageStore],
  templateUrl: './quiz-page.component.html',
  styleUrls: [
    '../../../learning/public/session/session-layout.css',
    '../../../flashcards/public/flashcard-view/card-surface.css',
    './quiz-page.component.css',
  ],
})
export class QuizPageComponent {
  protected readonly store = inject(QuizPageStore);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly feedbackModalService = inject(FeedbackModalBaseService);
  private readonly flashcardSessionAdService = inject(FlashcardSessionAdService);
  private readonly platformModalService = inject(PlatformModalService);
  private readonly quizTrackingService = inject(QuizTrackingService);
  private readonly sentryService = inject(SentryService);
  /**
   * Undefined as long as no answer input is rendered, for example once the answer has been given.
   */
  private readonly answerInput = viewChild(FlashcardAnswerInputComponent);
  /**
   * A required query throws when it is read before the view exists, so leave() must not be called
   * directly from the constructor.
   */
  private readonly frame = viewChild.required(SessionFrameComponent);

  protected readonly FlashcardMode = FlashcardMode;
  protected readonly FlashcardQuestionType = FlashcardQuestionType;
  protected readonly view = this.store.view;
  /**
   * Holds one card or none. It is empty while a question is still being written and when the AI
   * has run out of them.
   */
  protected readonly cards = computed(() => {
    const flashcard = this.store.currentFlashcard();
    return flashcard ? [flashcard] : [];
  });
  /**
   * With 10 cards and index 3, 6 remain. An ad does not change the number, since the index stays
   * where it is meanwhile.
   */
  protected readonly remainingCount = computed(
    () => this.view().flashcards.length - this.view().currentFlashcardIndex - 1,
  );

  constructor() {
    // Undefined until the service first emits, which counts as not shown.
    const isDialogShown = toSignal(inject(QuizFilterModalBaseService).isShown$);
    // The query is a signal too, so this runs again whenever another input appears, not just when
    // the dialog closes.
    effect(() => {
      // While the settings still move out, they would take the focus back
      if (!isDialogShown()) this.answerInput()?.focus();
    });
    // restartRun() puts the flag back to false, so the end of the next run comes through here once
    // more.
    toObservable(this.store.isSessionFinished)
      .pipe(
        filter(Boolean),
        switchMap(() => this.showResult()),
        takeUntilDestroyed(),
      )
      .subscribe((action) => (action === 'restart' ? this.store.restartRun() : this.leave()));
    // Depends on the key alone: untracked() keeps signals that are read while leaving from running
    // this again.
    effect(() => {
      const errorKey = this.store.errorKey();
      if (errorKey) untracked(() => this.leaveAfterError(errorKey));
    });
  }

  /**
   * Ionic calls this before it moves away from the page. Without it, the timer after a right
   * answer would go on to the next card out of sight. A review that is under way continues.
   */
  ionViewWillLeave(): void {
    this.store.stay();
  }

  /**
   * Counts the question on screen as well, answered or not: at index 3 the ad service is told 4.
   * The quit is not tracked once the run has finished.
   */
  protected finish(): void {
    this.store.trackQuizSessionQuit();
    this.flashcardSessionAdService.validateFlashcardSessionAdEvent({
      sessionAnswerCount: this.view().currentFlashcardIndex + 1,
      feature: TrackedFeature.quiz,
    });
  }
  protected leave(): void {
    this.frame().leave();
  }

  protected closeAd(): void {
    this.analyticsService.trackEvent({
      action: 'ad-close-button-click',
      priority: EventPriority.HIGH,
      properties: { learning_mode: 'QUIZ' },
    });
    // Leaves the ad for the next card, and also ends the run if the ad came after the last one.
    this.store.goToNextFlashcard();
  }
  protected giveFeedback(): void {
    // Who writes about a question comes back to it
    this.store.stay();
    // Undefined on an ordinary card, so the feedback then carries no additional properties.
    const examEntry = this.store.currentExamEntry();
    void this.feedbackModalService.showFeedbackModal({
      subject: '[Quiz Feedback]',
      eventSource: 'quiz',
      additionalFeedbackProperties: examEntry && { ...examEntry },
    });
  }

  /** Emits how the learner goes on. */
  private showResult(): Observable<QuizResultAnswer['action']> {
    // The score is taken at this moment, when the run is over and its counts are final.
    return this.platformModalService
      .schedule<QuizResultAnswer>({
        component: FlashcardQuizResultComponent,
        data: { ...this.store.getScore() },
        labelTranslationKey: 'FLASHCARD_QUIZ.CORRECT_ANSWERS',
        isFullscreenOnMobile: true,
      })
      .pipe(
        // Whoever cannot see it must not stay before the last question
        orElse<QuizResultAnswer | undefined>(undefined),
        map((answer) => {
          // A dialog that closes without an answer gives undefined. It is tracked as 'close', and
          // the subscriber in the constructor treats the missing action as leaving.
          const { action, userRating }: QuizResultAnswer = answer ?? {};
          this.quizTrackingService.trackQuizResultInteraction({
            isQuizRated: !!userRating,
            score: userRating,
            action: action ?? 'close',
          });
          return action;
        }),
      );
  }

  /**
   * Called for both error keys: too little text, and no first question. The page leaves once the
   * promise of the alert has resolved, so the message is not torn away with it.
   */
  private async leaveAfterError(errorKey: string): Promise<void> {
    this.sentryService.reportToSentry(`WARNING: The AI could not ask anything in an exam of its own: ${errorKey}`);
    await this.customDialogService.showAlertMessage(errorKey);
    this.leave();
  }
}
