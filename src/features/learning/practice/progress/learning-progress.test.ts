/*
 * Checks the percentage known of a studyset, from counts listed as total, hidden, good and unsure.
 */
import { learningProgressPercent } from './learning-progress';

// 3.5 of 8 is 43.75, so 44; 10 of 16 is 62.5, so 63; 3 of 2 would be 150 and is capped.
it.each([
  ['counts unsure cards half and hidden ones not at all', [10, 2, 3, 1], 44],
  ['rounds halves up', [20, 4, 8, 4], 63],
  ['is nothing when all cards are hidden', [3, 3, 1, 0], 0],
  ['stays below 100 when the counts are out of step', [2, 0, 3, 0], 100],
])('what is known of a studyset %s', (_, counts, percent) => {
  const [flashcardCount = 0, flashcardTrashCount = 0, flashcardGoodCount = 0, flashcardMediumCount = 0] = counts;
  const studyset = { flashcardCount, flashcardTrashCount, flashcardGoodCount, flashcardMediumCount };
  expect(learningProgressPercent(studyset)).toBe(percent);
});
