/*
 * Builds maps of flashcard skeletons with known values, keyed by card ID, along with a user whose
 * ID is their default creator. Each skeleton starts from the same defaults, over which the given
 * changes are laid, so a sample names just what matters for its case. The maps are built once,
 * when the module loads, and shared by whoever imports them, so a change made to one shows
 * everywhere.
 */
import { FeedbackState } from '@/models/feedback-state';
import { FlashcardSkeleton } from '@/models/flashcard-skeleton';

const { BAD, MEDIUM, GOOD, HIDDEN, UNRATED, SPACED_REPETITION_GOOD } = FeedbackState;
export const user = { id: 7, universityName: 'Leeds' };

/**
 * Of two changes with the same ID only the later one stays in the map.
 */
export function skeletons(...changes: Partial<FlashcardSkeleton>[]): Map<number, FlashcardSkeleton> {
  // The changes are spread last, so they win even when undefined: card -1 ends up with undefined
  // tagIds, not with the empty default.
  return new Map(
    changes.map((change) => [
      change.flashcardId!,
      { state: UNRATED, creator: 7, tagIds: [], communityAppliedTagIds: [], rating: 0, ...change } as FlashcardSkeleton,
    ]),
  );
}

/** For filters: some of them match the tags 4 or none, and the text "cell". */
export const cells = skeletons(
  { flashcardId: 1, creationDate: 3, tagIds: [4], fullText: 'Cell core' },
  { flashcardId: 2, creationDate: 9, state: BAD, fullText: 'Membrane' },
  { flashcardId: 3, creationDate: 1, creator: 8, state: GOOD, tagIds: [4, 6], fullText: 'Mitosis of a cell' },
  { flashcardId: 4, creationDate: 7, state: HIDDEN, tagIds: [4], fullText: 'Cell' },
  { flashcardId: 5, creationDate: 5, creator: 8, state: MEDIUM, communityAppliedTagIds: [4], fullText: 'Cell DNA' },
  { flashcardId: 6, creationDate: 8, communityAppliedTagIds: [6], fullText: 'Cell RNA' },
  { flashcardId: 7, creationDate: 2, state: SPACED_REPETITION_GOOD, tagIds: [4], fullText: 'Cell' },
  { flashcardId: 8, creationDate: 6, state: BAD, tagIds: [4], fullText: '' },
  { flashcardId: 9, creationDate: 4, state: BAD, tagIds: [6], fullText: 'Cell' },
  { flashcardId: -1, creationDate: 10, tagIds: undefined, fullText: 'NEW CELL' },
);

/** For the smart order. */
export const rated = skeletons(
  { flashcardId: 11, weightedAvgState: 1, lastFlashcardRatingsCounter: 20 },
  { flashcardId: 12, weightedAvgState: 0.5, lastFlashcardRatingsCounter: 0 },
  { flashcardId: 13, rating: 1, weightedAvgState: 0.7, lastFlashcardRatingsCounter: 15 },
  { flashcardId: 14, rating: 0.5, weightedAvgState: 0.25, lastFlashcardRatingsCounter: 19 },
  { flashcardId: 15, rating: 1, weightedAvgState: 1, lastFlashcardRatingsCounter: 10 },
);
