/*
 * Pins down which texts readLoginCode accepts.
 */
import { readLoginCode } from './login-code';

// Six characters are the minimum, so Ab123 fails. "&x=1" and "/" fail as characters outside
// letters and digits, and a second marker fails by itself.
it.each([
  ['https://app.quillora.example/code?app-code=Ab1234', 'Ab1234'],
  ['app-code=0123456789', '0123456789'],
  ['https://app.quillora.example/code?app-code=Ab123', undefined],
  ['https://app.quillora.example/code?app-code=Ab1234&x=1', undefined],
  ['https://app.quillora.example/code?app-code=Ab1234/', undefined],
  ['app-code=Ab1234app-code=Ab1234', undefined],
  ['Ab1234', undefined],
])('of "%s" the code is %s', (text, code) => {
  expect(readLoginCode(text)).toBe(code);
});
