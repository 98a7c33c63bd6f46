/*
 * Checks how the HTML of an element is normalised for storing, and how a note without content is
 * read.
 */
import { Summary, normalizeElementText } from './summary';

// An attribute cut out from between two others must leave one space. In the last row `src` stands
// outside the tag, so it is plain text and stays.
it.each([
  ['<p elementid="12">a</p>', '<p>a</p>'],
  ['<p class="x" elementid="12" style="y">a</p>', '<p class="x" style="y">a</p>'],
  ['<img id="7" src="https://files.example/7?a=b" width="9">', '<img id="7" width="9">'],
  ['<img src="assets/icons/image_placeholder.svg">', '<img src="assets/icons/image_placeholder.svg">'],
  ['<img id="7"> src="text"', '<img id="7"> src="text"'],
])('%s is stored as %s', (html, stored) => {
  expect(normalizeElementText(html)).toBe(stored);
});

it('reads a note of a list, which comes without its content', () => {
  expect(Summary.listFromJson({ results: [{ id: 1, name: 'Cells', summary_elements: null }] })).toMatchObject([
    { id: 1, summaryElements: [], summaryElementsOrder: [], summaryImages: [] },
  ]);
});
