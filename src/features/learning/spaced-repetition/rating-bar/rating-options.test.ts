/*
 * Checks the counts of the four rating options for new, once known and due cards.
 */
import { getRatingOptions } from './rating-options';

/**
 * The 0 for hard makes the third case fall back to 3, as in the last case without intervals.
 */
const intervals = { easy: 15, good: 6, hard: 0 };

it.each([
  ['a new card', { isReview: false, isKnownOnce: false, intervals }, [4, undefined, undefined, 3]],
  ['a card that was known once', { isReview: false, isKnownOnce: true, intervals }, [4, undefined, 6, 15]],
  ['a card to review, whose hard answer has no days', { isReview: true, isKnownOnce: false, intervals }, [4, 3, 6, 15]],
  ['a card to review without days', { isReview: true, isKnownOnce: false }, [4, 3, 4, 8]],
])('says when %s comes again', (_, situation, counts) => {
  expect(getRatingOptions(situation).map(({ count }) => count)).toEqual(counts);
});
