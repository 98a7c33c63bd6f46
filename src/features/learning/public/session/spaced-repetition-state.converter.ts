import { FeedbackState } from '@/models/feedback-state';

const PracticeRatings: Readonly<Partial<Record<FeedbackState, FeedbackState>>> = {
  [FeedbackState.SPACED_REPETITION_NO]: FeedbackState.BAD,
  [FeedbackState.SPACED_REPETITION_HARD]: FeedbackState.MEDIUM,
  [FeedbackState.SPACED_REPETITION_GOOD]: FeedbackState.GOOD,
  [FeedbackState.SPACED_REPETITION_EASY]: FeedbackState.GOOD,
};

/** Ratings of spaced repetition and of practice in terms of each other. */
export const SpacedRepetitionStateConverter = {
  /** A rating of practice stays what it is. */
  convertFromSpacedRepetition: (rating: FeedbackState): FeedbackState => PracticeRatings[rating] ?? rating,
};
