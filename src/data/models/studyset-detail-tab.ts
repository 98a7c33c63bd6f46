/** The tabs of a studyset's page. */
export const StudysetDetailTab = {
  ALL_CONTENT_OVERVIEW: 0,
  FLASHCARD_OVERVIEW: 1,
  DOCUMENT_OVERVIEW: 2,
  NOTES_OVERVIEW: 3,
  EXPLANATION_OVERVIEW: 4,
  EXERCISE_OVERVIEW: 5,
} as const;
export type StudysetDetailTab = (typeof StudysetDetailTab)[keyof typeof StudysetDetailTab];
