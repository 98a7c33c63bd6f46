import { Slideset } from '@/models/slideset';

/** What was chosen on one of the sheets that lead to new flashcards. */
export const CreationModeState = {
  /** Let the AI write them; what about is asked next. */
  TOPIC_SELECT: 'topic_select',
  MANUALLY: 'manually',
  GENERATE_FROM_TOPIC: 'generate_from_topic',
  GENERATE_FROM_TEXT: 'generate_from_text',
  GENERATE_FROM_DOCUMENT: 'generate_from_document',
  /** A document was chosen. */
  DOCUMENT_PAGE_SELECTION: 'document_page_selection',
  BACK: 'back',
} as const;
export type CreationModeState = (typeof CreationModeState)[keyof typeof CreationModeState];

/** A sheet that is only closed gives none. */
export interface CreationSheetAnswer {
  readonly creationState: CreationModeState;
  /** Proposed by the AI. */
  readonly createdTopics?: readonly string[];
  /** Whose pages come next. */
  readonly slideset?: Slideset;
}

/** Closes the sheet around an element. One that the user has closed meanwhile stays closed, and so does what came after it. */
export function closeSheet(
  { nativeElement }: { readonly nativeElement: HTMLElement },
  answer?: CreationSheetAnswer,
): void {
  void nativeElement.closest('ion-modal')?.dismiss(answer);
}
