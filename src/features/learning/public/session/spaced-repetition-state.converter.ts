import { FeedbackState } from '@/models/feedback-state';
import { SpacedRepetitionState } from '@/models/spaced-repetition-data';

type Ratings = Readonly<Partial<Record<FeedbackState, FeedbackState>>>;

const PracticeRatings: Ratings = {
  [FeedbackState.SPACED_REPETITION_NO]: FeedbackState.BAD,
  [FeedbackState.SPACED_REPETITION_HARD]: FeedbackState.MEDIUM,
  [FeedbackState.SPACED_REPETITION_GOOD]: FeedbackState.GOOD,
  [FeedbackState.SPACED_REPETITION_EASY]: FeedbackState.GOOD,
};
const SpacedRepetitionRatings: Ratings = {
  [FeedbackState.BAD]: FeedbackState.SPACED_REPETITION_NO,
  [FeedbackState.MEDIUM]: FeedbackState.SPACED_REPETITION_HARD,
  [FeedbackState.GOOD]: FeedbackState.SPACED_REPETITION_GOOD,
};

/** Ratings of spaced repetition and of practice in terms of each other. What has no counterpart stays what it is. */
export const SpacedRepetitionStateConverter = {
  convertFromSpacedRepetition: (rating: FeedbackState): FeedbackState => PracticeRatings[rating] ?? rating,
  convertToSpacedRepetition: (rating: FeedbackState): FeedbackState => SpacedRepetitionRatings[rating] ?? rating,

  /** Where a card stands after a rating of spaced repetition. */
  getNewSpacedRepetitionState(
    state: SpacedRepetitionState,
    rating: FeedbackState,
    isLearnedNow: boolean,
  ): SpacedRepetitionState {
    if (isLearnedNow) return SpacedRepetitionState.LEARNED;
    const isForgotten = rating === FeedbackState.SPACED_REPETITION_NO && state >= SpacedRepetitionState.LEARNED;
    return isForgotten ? SpacedRepetitionState.RELEARNING : state;
  },
};
