import { FeedbackStateFilter } from './feedback-state-filter';

/** The values are the keys of their labels. */
export const FlashcardOrderMode = {
  SMART: 'FILTER.ORDER_SMART',
  RANDOM: 'FILTER.ORDER_RANDOM',
  OLDEST_FIRST: 'FILTER.ORDER_OLDEST_FIRST',
  NEWEST_FIRST: 'FILTER.ORDER_NEWEST_FIRST',
} as const;
export type FlashcardOrderMode = (typeof FlashcardOrderMode)[keyof typeof FlashcardOrderMode];

/** Whose cards are shown. The values are the keys of their labels. */
export const FlashcardCreatorMode = {
  OWN: 'FILTER.CREATOR_ME',
  ALL: 'FILTER.CREATOR_ALL',
  /** Those of the user's own university. */
  UNIVERSITY: 'FILTER.CREATOR_UNI',
} as const;
export type FlashcardCreatorMode = (typeof FlashcardCreatorMode)[keyof typeof FlashcardCreatorMode];

export const FlashcardQuestionType = {
  MULTIPLE_CHOICE: 0,
  AUTO_GENERATED_MULTIPLE_CHOICE: 1,
  TYPE_ANSWER: 2,
  /** A free answer that is scored by AI. */
  EXAM_AI: 3,
} as const;
export type FlashcardQuestionType = (typeof FlashcardQuestionType)[keyof typeof FlashcardQuestionType];

/** Which flashcards of a studyset a screen shows, and in which order. */
export interface FlashcardFilterSettings {
  readonly feedbackStateFilter: FeedbackStateFilter;
  readonly orderMode: FlashcardOrderMode;
  readonly creatorMode: FlashcardCreatorMode;
  /** Leaves out the tags that others have put on a card. */
  readonly onlyShowSelfAppliedTags: boolean;
  /** Only cards that carry all of them. */
  readonly filterTagIds?: readonly number[];
  readonly searchString: string;
  /** Cards per page. */
  readonly quantity?: number;
  readonly questionTypes?: readonly FlashcardQuestionType[];
  /** Shows the answers as questions. */
  readonly questionAnswerSwap?: boolean;
}
