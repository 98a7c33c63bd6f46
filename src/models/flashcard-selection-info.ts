import { FeedbackState } from './feedback-state';
import type { Flashcard } from './flashcard';

/** What bulk actions need of a flashcard that can be selected. */
export interface FlashcardSelectionInfo {
  readonly flashcardId: number;
  readonly studysetIds: readonly number[];
  readonly feedbackState: FeedbackState;
  readonly tagIds: readonly number[];
  readonly communityAppliedTagIds: readonly number[];
  /** The device does not say. */
  readonly creatorId?: number;
  readonly isSelected?: boolean;
}

export const FlashcardSelectionInfo = {
  fromFlashcard({ id, studysetIds, state, tagIds, communityAppliedTagIds }: Flashcard): FlashcardSelectionInfo {
    return { flashcardId: id, studysetIds, feedbackState: state, tagIds, communityAppliedTagIds };
  },
};
