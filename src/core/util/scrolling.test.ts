/*
 * Builds a page with a shadow root and checks which element `getScrollableParent` finds from a
 * node inside it.
 */
import { getScrollableParent } from './scrolling';

test('finds what scrolls around an element, also inside the shadow root of the page', () => {
  const page = document.createElement('section');
  page.attachShadow({ mode: 'open' }).innerHTML = '<main style="overflow-y: auto"><slot></slot></main>';
  page.innerHTML = '<div style="overflow-y: hidden"><p>Card</p></div>';
  const card = page.querySelector('p');
  document.body.append(page);
  // The way leads from the paragraph past the hidden `div` to its assigned slot and up to `main`;
  // over `parentNode` alone it would miss the shadow root.
  expect(getScrollableParent(card)).toBe(page.shadowRoot?.firstElementChild);
  document.body.append(card!);
  expect(getScrollableParent(card)).toBe(document.body);
  expect(getScrollableParent(null)).toBeNull();
});
