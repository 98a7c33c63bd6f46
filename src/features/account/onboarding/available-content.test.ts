/*
 * Checks that both counts must reach their minimum before they replace the defaults.
 */
import { AvailableContent } from './available-content';

it.each([
  [{ summary_count: 100, flashcard_count: 1000, slideset_count: 5, exercise_count: 5 }, ['1000', '100']],
  [{ summary_count: 99, flashcard_count: 1000 }, ['70m', '15.000']],
  [{ summary_count: 100, flashcard_count: 999 }, ['70m', '15.000']],
  [{}, ['70m', '15.000']],
])('counts %j by subject only where there is a lot', (json, counts) => {
  // The order is that of the default items, with flashcards before summaries.
  expect(AvailableContent.fromJson(json).map(({ count }) => count)).toEqual([...counts, '1m', '400.000']);
});
