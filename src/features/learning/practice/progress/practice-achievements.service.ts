import { Injectable, effect, inject, signal } from '@angular/core';
import {
  EXAM_DATE_POPOVER_ANSWER_THRESHOLD,
  ExamDatePopoverService,
} from '@/features/library/public/exam-date-popover/exam-date-popover.service';
import { FeedbackState } from '@/models/feedback-state';
import { Studyset } from '@/models/studyset';
import { LearnFlashcardsPageStore } from '../learn-flashcards-page/learn-flashcards-page.store';
import { FlashcardConfirmationService } from './flashcard-confirmation.service';
import { learningProgressPercent } from './learning-progress';

/** A practice of more cards than this ends with its result. */
const SHORT_PRACTICE = 5;

/** What somebody has achieved in one practice, and when to say so. Its page provides it. */
@Injectable()
export class PracticeAchievementsService {
  private readonly examDatePopoverService = inject(ExamDatePopoverService);
  private readonly flashcardConfirmationService = inject(FlashcardConfirmationService);
  private readonly store = inject(LearnFlashcardsPageStore);

  /** So many cards were known in a row. */
  readonly praisedStreak = signal(0);
  private streak = 0;
  private readonly answeredIds = new Set<number>();
  /** How much was known when the practice began. */
  private initialPercentCompleted?: number;

  constructor() {
    effect(() => {
      const studyset = this.store.studyset();
      if (studyset) this.initialPercentCompleted ??= learningProgressPercent(studyset);
    });
  }

  countRating(state: FeedbackState): void {
    this.streak = state === FeedbackState.GOOD ? this.streak + 1 : 0;
    if (this.streak && this.streak % (this.streak > 10 ? 10 : 5) === 0) this.praisedStreak.set(this.streak);
  }

  countAnswer(studyset: Studyset, flashcardId: number): void {
    this.answeredIds.add(flashcardId);
    if (this.answeredIds.size === EXAM_DATE_POPOVER_ANSWER_THRESHOLD)
      void this.examDatePopoverService.showExamDatePopoverIfApplicable(studyset);
  }

  /** Of different cards. */
  get answerCount(): number {
    return this.answeredIds.size;
  }

  /** Answers once it has closed. */
  async showResult(studyset: Studyset | undefined): Promise<void> {
    if (!studyset || this.answeredIds.size <= SHORT_PRACTICE) return;
    await this.flashcardConfirmationService.showConfirmation(
      studyset,
      this.initialPercentCompleted ?? 0,
      this.answeredIds.size,
    );
  }
}
