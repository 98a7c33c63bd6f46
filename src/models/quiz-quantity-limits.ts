export const QuizQuantityLimits = {
  /** How many answers of one quiz the AI scores. */
  MAX_AI_POWERED_QUANTITY: 10,
} as const;
