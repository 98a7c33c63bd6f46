/*
 * Checks that versions compare group by group as numbers, not as text, and that unequal lengths
 * make it throw.
 */
import { isVersionOlder } from './versions';

it.each([
  ['2.9.1', '2.10.0', true],
  ['app 2.10.3 (beta)', '2.10.3', false],
  ['3.0.0', '2.10.9', false],
])('%s is older than %s: %s', (a, b, isOlder) => {
  expect(isVersionOlder(a, b)).toBe(isOlder);
});

it('refuses versions of different length', () => {
  expect(() => isVersionOlder('3.0', '2.10.0')).toThrow('same number of digit groups');
});
