/** Where a partner's offer is shown. */
export const AdLocation = {
  FEED: 'feed',
  FLASHCARD: 'flashcard',
  SPACED_REPETITION: 'spaced_repetition',
  QUIZ: 'quiz',
  MOBILE_CREATE_FLASHCARD: 'mobile_create_flashcard',
} as const;
export type AdLocation = (typeof AdLocation)[keyof typeof AdLocation];
