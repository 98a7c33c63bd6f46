/** Ids of the hints that wait until the studyset page shows what they explain. */
export const SpacedRepetitionDeferredTutorialAction = {
  SPACED_REPETITION_REVIEW_SESSION_IN_FUTURE: 'spaced_repetition_review_session_in_future',
  SPACED_REPETITION_FIRST_REVIEW_SESSION_AVAILABLE: 'spaced_repetition_first_review_session_available',
} as const;
export type SpacedRepetitionDeferredTutorialAction =
  (typeof SpacedRepetitionDeferredTutorialAction)[keyof typeof SpacedRepetitionDeferredTutorialAction];
