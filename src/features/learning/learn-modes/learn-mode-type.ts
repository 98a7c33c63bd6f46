/** How the flashcards of a studyset can be learned. */
export const LearnModeType = { PRACTICE: 'practice', QUIZ: 'quiz', SPACED_REPETITION: 'spaced_repetition' } as const;
export type LearnModeType = (typeof LearnModeType)[keyof typeof LearnModeType];

const { PRACTICE, QUIZ, SPACED_REPETITION } = LearnModeType;

/** Without a connection practice comes first, the only one that works then. */
export function getLearnModeOrder(isOffline: boolean): readonly LearnModeType[] {
  return isOffline ? [PRACTICE, SPACED_REPETITION, QUIZ] : [SPACED_REPETITION, QUIZ, PRACTICE];
}
