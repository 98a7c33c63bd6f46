/*
 * Runs each text through a fresh pattern, which has to match it from end to end, so that a blank
 * on either side already refuses it.
 */
import { createEmailPattern } from './email-pattern';

it.each([
  ['lea.marie.wolf@uni-koeln.de', true],
  ['"lea @ home"@example.org', true],
  ['lea@[300.1.2.3]', true],
  ['lea@mail.example.museum', true],
  ['lea', false],
  ['lea@example', false],
  ['.lea@example.org', false],
  ['lea.@example.org', false],
  ['lea..wolf@example.org', false],
  ['lea wolf@example.org', false],
  ['lea@example.o', false],
  ['lea@example.c0m', false],
  ['lea@10.1.2.3', false],
  [' lea@example.org', false],
  ['lea@example.org ', false],
])('"%s" is an e-mail address: %s', (text, isAddress) => {
  expect(createEmailPattern().test(text)).toBe(isAddress);
});
