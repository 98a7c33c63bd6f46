export const QuizQuantityLimits = {
  /** Proposed where there are as many cards. */
  DEFAULT_QUIZ_QUANTITY: 30,
  MIN_QUIZ_QUANTITY: 3,
  MAX_QUIZ_QUANTITY: 100,
  /** How many answers of one quiz the AI scores. */
  MAX_AI_POWERED_QUANTITY: 10,
} as const;

/** How many questions of a quiz the AI asks. */
export function getSmartExamQuestionCount(
  quantity: number,
  { isOnlyExamType }: { readonly isOnlyExamType: boolean },
): number {
  return Math.min(isOnlyExamType ? quantity : Math.ceil(quantity / 2), QuizQuantityLimits.MAX_AI_POWERED_QUANTITY);
}
