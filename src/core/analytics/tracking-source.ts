/** Names, in the address of a screen, what it was opened from. */
export const TrackingSourceQueryParam = 'trackingSource';

/** What the user wants to put into the studyset that they are choosing. */
export const ContentDestinationSelectionMode = {
  MOVE: 'move',
  ADD: 'add',
  ADD_NOTE: 'addNote',
  ADD_AI_FLASHCARD: 'addAi',
  ADD_EXAM_DATE: 'addExamDate',
} as const;
export type ContentDestinationSelectionMode =
  (typeof ContentDestinationSelectionMode)[keyof typeof ContentDestinationSelectionMode];

/** Whether the content comes from an AI explanation. */
export function isGeneratedContentDestinationMode(mode: ContentDestinationSelectionMode): boolean {
  return mode === ContentDestinationSelectionMode.ADD_AI_FLASHCARD || mode === ContentDestinationSelectionMode.ADD_NOTE;
}
