/** Where a card is shown, which decides what it offers besides its text. */
export const FlashcardMode = {
  /** To those who may edit it. */
  NORMAL: 'NORMAL',
  QUIZ: 'QUIZ',
  SPACED_REPETITION: 'SPACED_REPETITION',
  /** To those who only learn with it. */
  CONSUMER_STUDYSET: 'CONSUMER_STUDYSET',
} as const;
export type FlashcardMode = (typeof FlashcardMode)[keyof typeof FlashcardMode];
