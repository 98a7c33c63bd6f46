/** What a form is open for that serves both. */
export const CreateEditMode = { CREATE: 'create', EDIT: 'edit' } as const;
export type CreateEditMode = (typeof CreateEditMode)[keyof typeof CreateEditMode];

/** The same for the flashcard editor, which keeps numbers. */
export const CreateEditFlashcardMode = { CREATE: 0, EDIT: 1 } as const;
export type CreateEditFlashcardMode = (typeof CreateEditFlashcardMode)[keyof typeof CreateEditFlashcardMode];
