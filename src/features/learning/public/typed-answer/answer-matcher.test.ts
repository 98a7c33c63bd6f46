/*
 * Checks which differences isSameAnswer forgives, such as blanks or accents, and which ones make
 * an answer wrong.
 */
import { isSameAnswer } from './answer-matcher';

test.each([
  ['5 cm', '5cm', true],
  ['\\(x^{2}\\)', 'X^2', true],
  ['<p>à la carte.</p>', 'A la carte', true],
  ['x - 1', 'x + 1', false],
  ['1.5', '15', false],
  ['<img>', '.', false],
])('%s is as good as %s: %s', (correctAnswer, typed, expected) => {
  expect(isSameAnswer(typed, correctAnswer)).toBe(expected);
});
