import { FeedbackState } from './feedback-state';

/** What bulk actions need of a flashcard that can be selected. */
export interface FlashcardSelectionInfo {
  readonly flashcardId: number;
  readonly studysetIds: readonly number[];
  readonly feedbackState: FeedbackState;
  readonly tagIds: readonly number[];
  readonly communityAppliedTagIds: readonly number[];
  /** The device does not say. */
  readonly creatorId?: number;
  readonly sourceStudysetId?: number;
  readonly isSelected?: boolean;
}
