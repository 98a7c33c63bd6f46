/*
 * Checks which typed texts pass as a web address, which get https in front, and which give
 * undefined.
 */
import { normalizeHttpUrl } from './web-address';

it.each([
  ['http://quillora.example/a', 'http://quillora.example/a'],
  ['quillora.example/a', 'https://quillora.example/a'],
  ['http://', undefined],
  ['javascript:alert(1)', undefined],
  ['two words', undefined],
])('%j becomes %j', (text, address) => {
  expect(normalizeHttpUrl(text)).toBe(address);
});
