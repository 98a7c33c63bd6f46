/*
 * Checks the list helpers on small inputs where order, repeated elements or a missing match decide
 * the result.
 */
import { diffAddedRemoved, mostFrequentElements, replaceOrRemoveElement, sortPredicateFirst } from './lists';

it.each([
  ['replaces the first match', { toRemove: 2, replaceBy: 9 }, [1, 9, 2]],
  ['removes without a replacement', { toRemove: (n: number) => n > 1 }, [1, 2]],
  ['removes for an empty replacement', { toRemove: 1, replaceBy: 0 }, [2, 2]],
  ['keeps a list without a match', { toRemove: 7, replaceBy: 9 }, [1, 2, 2]],
])('%s', (_, change, expected) => {
  // Frozen, so that a change in place would throw: the helper has to answer with a copy.
  const array = Object.freeze([1, 2, 2]);
  vi.spyOn(console, 'warn').mockReturnValue();
  expect(replaceOrRemoveElement({ array, ...change })).toEqual(expected);
});

it('tells added from removed records by a field', () => {
  // The two records with id 2 are different objects; without `compareKey` they would count as both
  // added and removed.
  const previous = [{ id: 1 }, { id: 2 }];
  const current = [{ id: 2 }, { id: 3 }];
  expect(diffAddedRemoved({ previous, current, compareKey: 'id' })).toEqual({
    added: [{ id: 3 }],
    removed: [{ id: 1 }],
  });
});

it('gives every element that occurs most often, in order', () => {
  expect(mostFrequentElements(['a', 'b', 'b', 'a', 'c'])).toEqual(['a', 'b']);
  // `Math.max` of nothing is -Infinity, but there are no keys to compare with it either.
  expect(mostFrequentElements([])).toEqual([]);
});

it('puts matches first and keeps the order within both groups', () => {
  // Matches weigh 1 and the others 0; equal weights compare as 0, and the stable sort leaves those
  // in place.
  expect(sortPredicateFirst([1, 2, 3, 4, 5], (n) => n % 2 === 0)).toEqual([2, 4, 1, 3, 5]);
});
