/*
 * Checks the pipe as a plain object, which works without a TestBed because it injects nothing.
 */
import { TruncateCenterWithEllipsisPipe } from './truncate-center.pipe';

const pipe = new TruncateCenterWithEllipsisPipe();

// Covers an odd rest (15 letters, split into 8 and 7), even ones, and a text exactly at the limit,
// which stays whole.
it.each([
  ['abcdefghijklmnopqrstuvwxyz', 16, 'abcdefgh…tuvwxyz'],
  ['0123456789012345678901234567890123456789', 25, '012345678901…890123456789'],
  ['sixteen letters!', 16, 'sixteen letters!'],
  ['Chapter 1 and 2', 9, 'Chap…nd 2'],
])('keeps both ends of "%s" within %i characters', (text, threshold, shown) => {
  expect(pipe.transform(text, threshold)).toBe(shown);
});

// The default ellipsis has one character, so the minimum is 1 + 2 = 3.
it('refuses a length that leaves no room for both ends', () => {
  expect(() => pipe.transform('text', 2)).toThrow('minimum truncateThreshold of 3');
});
