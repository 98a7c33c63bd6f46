/** The areas of the app between which the time of its users is divided, by the names that the backend knows. */
export const TrackedFeature = {
  unknown: 'unknown',
  feed: 'feed',
  flashcards: 'flashcards',
  exercises: 'exercises',
  quiz: 'quiz',
  summary: 'summary',
  onboarding: 'onboarding',
  search: 'search',
  profile: 'profile',
  spacedRepetition: 'spaced-repetition',
  textbooks: 'textbooks',
  document: 'document',
  library: 'subjects',
  studysetDetail: 'subject-detail',
  signup: 'signup',
  flashcardEditor: 'flashcard-editor',
  studyplan: 'calendar',
  explainAi: 'explain-ai',
  flashcardSearchDetails: 'flashcard-search-details',
} as const;
export type TrackedFeature = (typeof TrackedFeature)[keyof typeof TrackedFeature];
