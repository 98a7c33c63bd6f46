/*
 * Checks how edited HTML is divided among the elements of a summary again, and how picture sources
 * are added for display and dropped for storage. The table runs different texts against the same
 * three elements and compares the changed ones in a short form.
 */
import { Summary, SummaryElement, normalizeElementText } from '@/models/summary';
import { diffSummaryElements, insertSummaryImageSources, tagSummaryElements, toStoredDiffs } from './summary-elements';

/**
 * The first element has two blocks, so the cases can change, separate or move one of them without
 * the other.
 */
const elements: readonly SummaryElement[] = [
  { id: 1, text: '<p elementid="1">a</p><p elementid="1">b</p>' },
  { id: 2, text: '<p elementid="2">c</p>' },
  { id: 3, text: '<p elementid="3">d</p>' },
];

// The expected text names just the changed elements. With d moved to the top, element 3 becomes
// the current one; 1 and 2 come earlier in the order, so a, b and c stay with 3. The id 77 is not
// in the order at all, so its block stays with element 1.
it.each([
  ['a change', '<p elementid="1">A</p><p elementid="1">b</p><p elementid="2">c</p><p elementid="3">d</p>', '1: Ab'],
  [
    'new blocks',
    '<p>x</p><p elementid="1">ab</p><p elementid="2">c</p><p>y</p><p elementid="3">d</p>',
    '1: xab, 2: cy',
  ],
  [
    'what was moved down',
    '<p elementid="1">a</p><p elementid="2">c</p><p elementid="1">b</p><p elementid="3">d</p>',
    '1: a, 2: cb',
  ],
  [
    'what was moved up',
    '<p elementid="3">d</p><p elementid="1">a</p><p elementid="1">b</p><p elementid="2">c</p>',
    '1: , 2: , 3: dabc',
  ],
  [
    'what comes from another note',
    '<p elementid="1">a</p><p elementid="77">x</p><p>y</p><p elementid="1">b</p><p elementid="2">c</p><p elementid="3">d</p>',
    '1: axyb',
  ],
  [
    'a list that holds the tag',
    '<p elementid="1">a</p><p elementid="1">b</p><ul><li elementid="2">c</li></ul><p elementid="3">d</p>',
    '2: c',
  ],
  ['nothing at all', '', '1: , 2: , 3: '],
])('saves %s where it stands', (_, html, changes) => {
  const changed = diffSummaryElements(elements, html).filter(({ hasChanged }) => hasChanged);
  const texts = changed.map(({ summaryElement: { id, text } }) => `${id}: ${text.replace(/<[^>]*>/g, '')}`);
  expect(texts.join(', ')).toBe(changes);
});

it('shows pictures from where they lie now, and stores them as they were', () => {
  const text = '<p><img class="a" id="7" alt=""><img id="8"></p>';
  const summary = {
    summaryElements: [{ id: 1, text }],
    summaryImages: [{ id: 7, source: 'https://files.example/7?a=1&b=2' }],
  } as unknown as Summary;
  const [shown] = insertSummaryImageSources(tagSummaryElements(summary)).summaryElements;
  expect(shown?.text).toBe(
    '<p elementid="1"><img class="a" id="7" src="https://files.example/7?a=1&b=2" alt="">' +
      '<img id="8" src="assets/icons/image_placeholder.svg" style="width:30%"></p>',
  );
  // toStoredDiffs() takes out the placeholder alone. The element id and the real source are still
  // in the text, and normalizing removes them for the comparison.
  const [stored] = toStoredDiffs([{ summaryElement: shown!, hasChanged: true }]);
  expect(normalizeElementText(stored!.summaryElement.text)).toBe(text);
});
