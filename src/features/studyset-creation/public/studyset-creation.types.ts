import type { ContentDestinationSelectionMode } from '@/core/analytics/tracking-source';
import type { FlashcardSelectionInfo } from '@/models/flashcard-selection-info';

// What the dialogs of this area tell each other. Types and constants only, so that none of them loads another

/** The studyset that the user has chosen for something. */
export interface ContentDestination {
  readonly studysetId: number;
  /** Only subtopics have one. */
  readonly parentStudysetId?: number;
  readonly name: string;
  /** Whether it was made for this. */
  readonly isNew?: boolean;
}

/** What the form of a studyset starts with. */
export interface StudysetFormPrefill {
  readonly studysetName?: string;
  readonly colorId?: number;
  readonly shared: boolean;
  readonly examDate?: string | null;
  readonly maintopicId?: number | null;
}

/** What the form of a studyset answers. */
export interface StudysetFormValue {
  readonly studysetName: string;
  readonly colorId: number;
  readonly shared: boolean;
  /** Empty for none. */
  readonly examDate: string;
  readonly maintopicId: number | null;
}

/** What somebody who needs a new studyset wants to do with it. */
export interface StudysetCreationData {
  readonly shared: boolean;
  readonly colorId: number;
  readonly examDate: string | null;
  readonly creationMode: ContentDestinationSelectionMode;
  /** The title of an AI explanation, or empty. */
  readonly studysetName: string;
  /** The explanation itself. */
  readonly summaryContent?: string;
  readonly flashcardSelectionInfos: readonly FlashcardSelectionInfo[];
  readonly flashcardsSourceStudysetId?: number;
}

/** Where subjects are chosen, for analytics. */
export const MaintopicSelectionLocation = {
  FLASHCARD_SEARCH: 'flashcard_search',
  STUDYSET_SEARCH: 'studyset_search',
  STUDYSET_CREATE: 'studyset_create',
  STUDYSET_EDIT: 'studyset_edit',
  LIBRARY: 'library',
} as const;
export type MaintopicSelectionLocation = (typeof MaintopicSelectionLocation)[keyof typeof MaintopicSelectionLocation];
