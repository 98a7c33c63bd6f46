/*
 * Lists the ways a quiz can ask, describes them for a menu, and works out which one a given card
 * uses. The menu array is the source for the list of all types, while the lookup for a card goes
 * by the card's own flags and then its type.
 */
import { Flashcard } from './flashcard';
import { FlashcardType, getFlashcardType } from './flashcard-type';
import { QuizQuantityLimits } from './quiz-quantity-limits';

/** How a quiz asks for the answer. */
export const FlashcardQuestionType = {
  MULTIPLE_CHOICE: 0,
  AUTO_GENERATED_MULTIPLE_CHOICE: 1,
  TYPE_ANSWER: 2,
  /** A free answer that is scored by AI. */
  EXAM_AI: 3,
} as const;
export type FlashcardQuestionType = (typeof FlashcardQuestionType)[keyof typeof FlashcardQuestionType];

export interface QuestionTypeOption {
  readonly type: FlashcardQuestionType;
  readonly translationKey: string;
  readonly subTitleTranslationKey?: string;
  /**
   * Values for the placeholders of the subtitle's text, such as the amount for the AI-scored type.
   */
  readonly subTitleTranslationParams?: Readonly<Record<string, unknown>>;
  readonly subTitleIconName?: string;
}

/** What the user can choose from, in this order. */
export const QuestionTypeOptions: readonly QuestionTypeOption[] = [
  {
    type: FlashcardQuestionType.EXAM_AI,
    translationKey: 'QUIZ.QUESTION_TYPE_LABEL.FREE_ANSWER',
    subTitleTranslationKey: 'QUIZ.QUESTION_TYPE_LABEL.FREE_ANSWER_SUBTITLE',
    subTitleTranslationParams: { amount: QuizQuantityLimits.MAX_AI_POWERED_QUANTITY },
    subTitleIconName: 'app-icon-sparkles',
  },
  { type: FlashcardQuestionType.TYPE_ANSWER, translationKey: 'QUIZ.QUESTION_TYPE_LABEL.SHORT_ANSWER' },
  { type: FlashcardQuestionType.MULTIPLE_CHOICE, translationKey: 'FILTER.MULTIPLE_CHOICE' },
  {
    type: FlashcardQuestionType.AUTO_GENERATED_MULTIPLE_CHOICE,
    translationKey: 'FILTER.AUTO_GENERATED_MULTIPLE_CHOICE',
  },
];
/**
 * Derived from the menu, so an option added there is included here as well. The order is the
 * menu's, giving [3, 2, 0, 1].
 */
export const AllQuestionTypes = QuestionTypeOptions.map(({ type }) => type);

/** Undefined for a card that is turned over. */
export function getFlashcardQuestionType(flashcard: Flashcard | null | undefined): FlashcardQuestionType | undefined {
  // The flags are tested before the general type, and the AI one first: a card with both flags set
  // counts as EXAM_AI.
  if (flashcard?.isExamAiQuestion) return FlashcardQuestionType.EXAM_AI;
  if (flashcard?.isTypeAnswer) return FlashcardQuestionType.TYPE_ANSWER;
  // Cards without a flag end up here, and so does a null card. AUTO_GENERATED_MULTIPLE_CHOICE is
  // never returned.
  return getFlashcardType(flashcard) === FlashcardType.MULTIPLE_CHOICE
    ? FlashcardQuestionType.MULTIPLE_CHOICE
    : undefined;
}
