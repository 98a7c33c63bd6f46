import { FeedbackState } from '@/models/feedback-state';

/** Why one card leaves and another comes. The stack hands back the very record that started the change. */
export interface FlashcardTransitionRequest {
  /** Absent when the learner moves on without a rating. */
  readonly feedbackState?: FeedbackState | 'previous';
  /** What started the change, for the statistics. */
  readonly eventTrackingAction: string;
}

/** Where an answer is typed. */
export const TypedAnswerMode = {
  PRACTICE: 'flashcards_practice',
  QUIZ: 'quiz',
  SPACED_REPETITION: 'spaced_repetition',
} as const;
export type TypedAnswerMode = (typeof TypedAnswerMode)[keyof typeof TypedAnswerMode];

/** What one place in a session holds. */
export const FlashcardAdState = { NO_AD: 0, FIRST_AD: 1, SECOND_AD: 2 } as const;
export type FlashcardAdState = (typeof FlashcardAdState)[keyof typeof FlashcardAdState];

/** Advertisements come in pairs. */
export function getNextFlashcardAdState(state: FlashcardAdState): FlashcardAdState {
  if (state === FlashcardAdState.NO_AD) return FlashcardAdState.FIRST_AD;
  return state === FlashcardAdState.FIRST_AD ? FlashcardAdState.SECOND_AD : FlashcardAdState.NO_AD;
}

/** How a learner goes on after a finished chunk. */
export const CelebrationAction = { LEARN: 'learn', REVIEW: 'review' } as const;
export type CelebrationAction = (typeof CelebrationAction)[keyof typeof CelebrationAction];

/** What a session of spaced repetition is about: new cards, or those that are due. */
export const SpacedRepetitionMode = { LEARN: 'learn', REVIEW: 'review' } as const;
export type SpacedRepetitionMode = (typeof SpacedRepetitionMode)[keyof typeof SpacedRepetitionMode];
