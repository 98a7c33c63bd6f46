/** Tutorials that come once on a device. Some are for the web app alone. */
export const ContextualTutorialId = {
  CREATE_STUDYSET_NEW_USER: 'create-studyset-new-user',
  CREATE_STUDYSET_EXISTING_USER: 'create-studyset-existing-user',
  CREATE_STUDYSET_EXAM_DATE: 'create-studyset-exam-date',
  CREATE_FLASHCARDS_NEW_USER: 'create-flashcards-new-user',
  CREATE_FLASHCARDS_EXISTING_USER: 'create-flashcards-existing-user',
  CREATE_FLASHCARDS_GAMIFICATION: 'create-flashcards-gamification',
  CREATE_STUDYPLAN_EVENT: 'create-studyplan-event',
  STUDYSET_LIBRARY: 'studyset-library',
  SAVE_STUDYSET: 'save-studyset',
  STUDY_FLASHCARDS: 'study-flashcards',
  LEARN_FLASHCARDS: 'learn-flashcards',
  MAGIC_MARKER: 'magic-marker',
  RECENT_MATERIAL: 'recent-material',
} as const;
/**
 * The union of the string values above, such as 'magic-marker', under the same name as the object,
 * so one import serves for both. It follows the object by itself, but needs its "as const":
 * otherwise it would widen to any string.
 */
export type ContextualTutorialId = (typeof ContextualTutorialId)[keyof typeof ContextualTutorialId];
