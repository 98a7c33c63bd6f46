/*
 * Pins down how two versions of a note are joined against their common base: first lists of
 * blocks, then the words within one block, then whole elements with several possible bases.
 */
import { mergeBlocks, mergeElements } from './merge-texts';

// Each word stands for a block and each dash for a space within it: 'a-b-c f' becomes the blocks
// 'a b c' and 'f'.
it.each([
  ['a change of one alone', 'a b c', 'a B c', 'a b c', 'a B c'],
  ['changes in different places', 'a b c d', 'A b c d', 'a b c D x', 'A b c D x'],
  ['changes side by side', 'a b', 'A b', 'a B', 'A B'],
  ['the same change', 'a b', 'a b x', 'a b x', 'a b x'],
  ['two ends', 'a', 'a x', 'a y z', 'a x y z'],
  ['what one has deleted and the other left alone', 'a b c', 'a c', 'a b c x', 'a c x'],
  ['what one has deleted and the other changed', 'a b c', 'a c', 'a B c', 'a B c'],
  ['a text that both began', '', 'x', 'y', 'x y'],
  ['a line once that only one has gone on with', 'a-b-c-d f', 'a-b-c-d-e F', 'a-b-c f x', 'a-b-c-d-e F x'],
])('keeps %s', (_, base, mine, theirs, merged) => {
  const split = (text: string) =>
    text
      .split(' ')
      .filter(Boolean)
      .map((line) => line.replaceAll('-', ' '));
  expect(mergeBlocks(split(base), split(mine), split(theirs))).toEqual(split(merged));
});

// Words are joined only while the tags stay the same. In the last row `<b>` is added, so both
// blocks remain whole.
it.each([
  ['<p>one two</p>', '<p>one two three</p>', '<p>zero one two</p>', ['<p>zero one two three</p>']],
  ['<p>one</p>', '<p>one two</p>', '<p>one three</p>', ['<p>one two three</p>']],
  ['<p>o</p>', '<p>one two</p>', '<p>one</p>', ['<p>one two</p>']],
  ['<p>one</p>', '<p><b>one</b></p>', '<p>one two</p>', ['<p><b>one</b></p>', '<p>one two</p>']],
])('%s becomes %s here and %s there', (base, mine, theirs, merged) => {
  expect(mergeBlocks([base], [mine], [theirs])).toEqual(merged);
});

// Theirs differs from `before` by three blocks and from `sent` by one, so `sent` becomes the base
// and 'a b' isn't taken for something new.
it('takes a text that arrived without an answer for its own', () => {
  const [before, sent, mine, theirs] = ['<p>a</p>', '<p>a b</p>', '<p>a b c</p>', '<p>a b</p><p>d</p>'].map((text) => [
    { id: 1, text },
  ]);
  expect(mergeElements([before!, sent!], mine!, theirs!)).toEqual([{ id: 1, text: '<p>a b c</p><p>d</p>' }]);
});
