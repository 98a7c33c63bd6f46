/*
 * Pins down how the filter converter treats short input, stored order and hidden cards.
 */
import { FeedbackState } from './feedback-state';
import { FeedbackStateFilterConverter } from './feedback-state-filter';

const { fromArray, toArray, getActiveFilterStates, equal } = FeedbackStateFilterConverter;

it('reads a stored filter that is too short, showing what it does not mention except hidden cards', () => {
  // Replacing console.warn keeps the expected warning out of the test output and lets the call be
  // checked.
  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  expect(toArray(fromArray([false, true]))).toEqual([false, true, true, false, true]);
  expect(warn).toHaveBeenCalledWith('Length of filter array != 5.');
});

it('lists the shown ratings in their stored order, with unrated last', () => {
  // BAD is 0 and UNRATED is -1, so sorting by number would swap them.
  expect(getActiveFilterStates({ [FeedbackState.UNRATED]: true, [FeedbackState.BAD]: true })).toEqual([0, -1]);
});

it('tells filters apart that differ only in hidden cards', () => {
  // The fourth flag is the one for hidden cards.
  const filter = fromArray([true, true, false, true, false]);
  expect(equal(filter, fromArray([true, true, false, true, false]))).toBe(true);
  expect(equal(filter, { ...filter, [FeedbackState.HIDDEN]: false })).toBe(false);
});
