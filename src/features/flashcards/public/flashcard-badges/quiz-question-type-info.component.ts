/*
 * Shows a short label for the type of a quiz question, with an icon in front for EXAM_AI. The type
 * is mapped to a translation key, and a type without a key shows nothing at all, neither text nor
 * icon.
 */
import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { FlashcardQuestionType } from '@/models/flashcard-question-type';

/**
 * Partial on purpose: a type that is not listed has no label. To give it one, add its translation
 * key here.
 */
const Labels: Readonly<Partial<Record<FlashcardQuestionType, string>>> = {
  [FlashcardQuestionType.EXAM_AI]: 'QUIZ.QUESTION_TYPE_LABEL.FREE_ANSWER',
  [FlashcardQuestionType.TYPE_ANSWER]: 'QUIZ.QUESTION_TYPE_LABEL.SHORT_ANSWER',
  [FlashcardQuestionType.MULTIPLE_CHOICE]: 'QUIZ.QUESTION_TYPE_LABEL.MULTIPLE_CHOICE',
};

/** How a quiz wants the question to be answered. */
@Component({
  selector: 'app-quiz-question-type-info',
  imports: [TranslatePipe],
  template: `
    @if (label(); as label) {
      @if (questionType() === FlashcardQuestionType.EXAM_AI) {
        <i class="app-icon-sparkles" aria-hidden="true"></i>
      }
      {{ label | translate }}
    }
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--spacer-xs);
      color: var(--clr-text-subtle);
      font-size: var(--font-size-body-small);
    }
  `,
})
export class QuizQuestionTypeInfoComponent {
  readonly questionType = input<FlashcardQuestionType>();

  /**
   * Makes the constant reachable from the template, which sees only members of the class.
   */
  protected readonly FlashcardQuestionType = FlashcardQuestionType;
  protected readonly label = computed(() => {
    const questionType = this.questionType();
    // Compares with undefined instead of testing for truthiness, so that no valid type is dropped
    // for being falsy. The lookup can still give undefined, which the template treats the same
    // way.
    return questionType === undefined ? undefined : Labels[questionType];
  });
}
