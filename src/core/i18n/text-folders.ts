/** Where texts lie, below `src/`, each in a folder `i18n`. Where two hold the same key, the later one wins. */
export const TextFolders = [
  'assets',
  'assets/global',
  'assets/onboarding',
  'assets/flashcards',
  'assets/flashcard-creation',
  'assets/studysets',
  'assets/advertisement',
  'assets/ai-generation',
  'assets/ui-components',
  'assets/auth',
  'assets/contextual-tutorial',
  'assets/statistics',
  'assets/documents',
  'assets/studyset-creation',
  'assets/maintopics',
  'assets/library-view',
];
