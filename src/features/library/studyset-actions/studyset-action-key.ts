/** What the menu of a studyset answers with. */
export const StudysetActionKey = {
  ADD_SUBTOPIC: 'add-subtopic',
  EDIT: 'edit',
  DELETE: 'delete',
  SHARE: 'share',
  ARCHIVE: 'archive',
  EXAM_DATE: 'exam-date',
  REMOVE_FAVORITE: 'remove-favorite',
} as const;
export type StudysetActionKey = (typeof StudysetActionKey)[keyof typeof StudysetActionKey];
