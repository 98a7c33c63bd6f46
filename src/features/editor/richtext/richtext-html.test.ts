/*
 * Checks that wrapBareText and toStoredHtml undo each other, and what the second makes of empty or
 * marked blocks.
 */
import { RichtextEditorType } from '../public/editor.types';
import { toStoredHtml, wrapBareText } from './richtext-html';

const { FLASHCARD, SUMMARY } = RichtextEditorType;

it.each([
  [FLASHCARD, 'a<br>b <b>c</b><div>d</div>e', 3],
  [FLASHCARD, '<math><mi>x</mi></math> ist a', 1],
  [FLASHCARD, '<details><summary>s</summary></details>', 1],
  [SUMMARY, '<svg></svg><p>a</p>', 2],
])('in a %s every line of %s has its block while it is edited, and is stored without', (type, html, blocks) => {
  const wrapped = wrapBareText(html, type);
  const { children, childNodes } = Object.assign(document.createElement('div'), { innerHTML: wrapped });
  // Equal counts mean that no text is left outside of a block. The first case has three: one for
  // "a" to "c", the div that was there, and one for "e".
  expect([children.length, childNodes.length]).toEqual([blocks, blocks]);
  expect(toStoredHtml(wrapped)).toBe(html);
});

// Of two marked lines in a row the second keeps its div, as "a" and "b" would otherwise run
// together.
it.each([
  ['<div><br></div>', ''],
  ['<ul><li></li></ul>', ''],
  ['<div data-bare=""><br></div>', ''],
  ['<div data-bare="">a</div><div data-bare="">b</div><div>c</div>', 'a<div>b</div><div>c</div>'],
  ['<div><img></div>', '<div><img></div>'],
])('%s is stored as %s', (html, stored) => {
  expect(toStoredHtml(html)).toBe(stored);
});
