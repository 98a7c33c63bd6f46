/*
 * Checks that `htmlToText` drops tags, decodes entities and keeps blanks as they are.
 */
import { htmlToText } from './html';

it.each([
  ['<p>hi <img src="x"> there</p>', 'hi  there'],
  ['  a &lt; b', '  a < b'],
  ['<img alt="x > 3" src="x">hi', 'hi'],
  ['', ''],
])('%j reads %j', (html, text) => {
  expect(htmlToText(html)).toBe(text);
});
