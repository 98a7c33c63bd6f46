/*
 * Turns the counts of a finished quiz into a percentage and closes the session with an animation,
 * confetti and a star rating. The inputs feed a chain of computed signals: questions that count,
 * percentage, bucket, animation. Initialization reports the score for tracking and, if the service
 * still holds a quiz, stores it in the history; confetti follows once the view has entered. A
 * rating waits in its signal until closing hands it, with a wish to restart if there is one, to
 * whoever opened the enclosing modal.
 */
import { Component, ElementRef, OnInit, computed, inject, input, signal, viewChild } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { FeedbackModalBaseService } from '@/features/guidance/public/feedback-modal.service';
import { FlashcardResultPresentationComponent } from '@/features/learning/public/flashcard-result-presentation/flashcard-result-presentation.component';
import { QuizHistorySettings } from '@/models/quiz-history';
import { Studyset } from '@/models/studyset';
import { SHOULD_RENAME_LEARN_MODES } from '@/session/learn-modes-renaming';
import { LinkButtonComponent } from '@/ui/kit/button/link-button.component';
import { CircleProgressbarComponent } from '@/ui/kit/circle-progressbar/circle-progressbar.component';
import { ConfettiCanvasComponent } from '@/ui/kit/confetti-canvas/confetti-canvas.component';
import { StarRatingComponent } from '@/ui/widgets/star-rating/star-rating.component';
import { FlashcardQuizService } from '../../public/flashcard-quiz.service';
import { QuizHistoriesStore } from '../../public/quiz-histories.store';
import { QuizTrackingService } from '../../public/quiz-tracking.service';
import { QuizResultAnimations, getCorrectPercentage, getResultBucket } from './quiz-result';

/** What the result is closed with. */
export interface QuizResultAnswer {
  readonly action?: 'restart';
  /** From 1 to 5 stars. */
  readonly userRating?: number;
}

/** In milliseconds, once the result is in view. */
const CONFETTI_DELAY = 300;

/** The score of a quiz, which it also saves. */
@Component({
  selector: 'app-flashcard-quiz-result',
  imports: [
    CircleProgressbarComponent,
    ConfettiCanvasComponent,
    FlashcardResultPresentationComponent,
    LinkButtonComponent,
    StarRatingComponent,
    TranslatePipe,
  ],
  templateUrl: './flashcard-quiz-result.component.html',
  styleUrl: './flashcard-quiz-result.component.css',
})
export class FlashcardQuizResultComponent implements OnInit {
  readonly studyset = input.required<Studyset>();
  readonly correctAnswersCount = input.required<number>();
  readonly totalFlashcardsCount = input.required<number>();
  /** Answers that the AI did not judge do not count. */
  readonly reviewsSkipped = input(0);
  readonly reviewsWithErrors = input(0);

  private readonly feedbackModalService = inject(FeedbackModalBaseService);
  private readonly flashcardQuizService = inject(FlashcardQuizService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly quizHistoriesStore = inject(QuizHistoriesStore);
  private readonly quizTrackingService = inject(QuizTrackingService);
  private readonly confettiCanvas = viewChild.required(ConfettiCanvasComponent);

  protected readonly shouldRenameLearnModes = inject(SHOULD_RENAME_LEARN_MODES);
  protected readonly userRating = signal(0);
  /**
   * With 10 cards, 1 skipped and 1 failed review, 8 count, so 6 correct answers make 75 percent.
   * The floor of 0 keeps a surplus of skips and errors from giving a negative divisor.
   */
  protected readonly questionsIncludedInScore = computed(() =>
    Math.max(this.totalFlashcardsCount() - this.reviewsSkipped() - this.reviewsWithErrors(), 0),
  );
  protected readonly correctPercentage = computed(() =>
    getCorrectPercentage(this.correctAnswersCount(), this.questionsIncludedInScore()),
  );
  protected readonly bucket = computed(() => getResultBucket(this.correctPercentage()));
  /**
   * Being computed, the random pick is kept until the bucket changes; a plain method would draw
   * another animation at each check of the view.
   */
  protected readonly emote = computed(() => {
    const emotes = QuizResultAnimations[this.bucket()];
    return emotes[Math.floor(Math.random() * emotes.length)];
  });

  ngOnInit(): void {
    // Required inputs can't be read in the constructor, so this waits for initialization. That
    // runs once per instance: a new instance tracks and stores again.
    const score = this.correctPercentage();
    this.quizTrackingService.trackQuizSessionQuit({
      complete: true,
      correctPercentage: score,
      questionsShown: this.totalFlashcardsCount(),
      questionsTotal: this.totalFlashcardsCount(),
      questionsIncludedInScore: this.questionsIncludedInScore(),
      didQuitWhileLoading: false,
      reviewsSkipped: this.reviewsSkipped(),
      reviewsWithErrors: this.reviewsWithErrors(),
    });
    const quiz = this.flashcardQuizService.currentQuiz();
    // Without a current quiz there are no settings to store, so the score is tracked but leaves no
    // history entry.
    if (quiz) {
      const settings = QuizHistorySettings.fromFilterSettings(quiz.settings);
      this.quizHistoriesStore.createQuizHistory({ studysetId: this.studyset().id, score, settings });
    }
  }

  /**
   * Ionic calls this by its name after the transition. The percentage doubles as the number of
   * particles: 75 percent throws 75, and 0 percent throws none.
   */
  ionViewDidEnter(): void {
    const particleCount = this.correctPercentage();
    if (particleCount) setTimeout(() => void this.confettiCanvas().triggerConfetti({ particleCount }), CONFETTI_DELAY);
  }

  protected rate(stars: number): void {
    this.userRating.set(stars);
    if (stars === 5) void this.confettiCanvas().triggerConfetti();
  }
  protected giveFeedback(): void {
    void this.feedbackModalService.showFeedbackModal({ subject: '[Quiz Feedback]', eventSource: 'quiz' });
  }
  protected close(action?: 'restart'): void {
    // The signal starts at 0, which means no rating and leaves as undefined; 4 stars and a restart
    // give action 'restart' and userRating 4.
    const answer: QuizResultAnswer = { action, userRating: this.userRating() || undefined };
    // Not the topmost one: the page for feedback may still be closing
    void this.host.closest('ion-modal')?.dismiss(answer);
  }
}
