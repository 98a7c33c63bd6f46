import { textToHtml } from '@/core/util/html';
import { sanitizeHtml } from '@/ui/rich-text/sanitize-html';

const Superscripts = toMap('0123456789+-−–=()n', '⁰¹²³⁴⁵⁶⁷⁸⁹⁺⁻⁻⁻⁼⁽⁾ⁿ');
const Subscripts = toMap('0123456789+-−–=()n', '₀₁₂₃₄₅₆₇₈₉₊₋₋₋₌₍₎ₙ');

/** As browsers write a tab themselves; in other text it would be a blank. */
const TAB = '<span style="white-space: pre;">\t</span>';

/** What a text of the clipboard becomes in an editor: its letters, lines and tabs, and nothing that was markup. */
export function plainTextToHtml(text: string): string {
  return textToHtml(text).replace(/\r?\n/g, '<br>').replaceAll('\t', TAB);
}

/**
 * What a reader sees of formatted text, without its format. The text that programs put beside it makes "10-31" of a
 * number with an exponent.
 */
export function readFormattedText(html: string): string {
  const box = document.createElement('div');
  // Only what is laid out has lines and columns
  box.style.cssText = 'position: fixed; top: 0; width: 100vw; height: 0; overflow: hidden; opacity: 0;';
  const template = document.createElement('template');
  template.innerHTML = sanitizeHtml(html);
  for (const element of template.content.querySelectorAll('img, video, audio')) element.remove();
  box.append(template.content);
  document.body.append(box);
  for (const element of box.querySelectorAll<HTMLElement>('sup, sub, [style*="vertical-align"]')) raise(element);
  const text = box.innerText;
  box.remove();
  return text;
}

export function hasRaisedText(html: string): boolean {
  return /<su[bp]\b|vertical-align:\s*su[bp]/i.test(html);
}

/** Only as a whole: of "5th" nothing is left higher. */
function raise(element: HTMLElement): void {
  const { verticalAlign } = getComputedStyle(element);
  const signs = verticalAlign === 'super' ? Superscripts : verticalAlign === 'sub' ? Subscripts : undefined;
  const text = element.textContent.trim();
  const raised = [...text].map((letter) => signs?.get(letter));
  if (text && !raised.includes(undefined)) element.textContent = raised.join('');
}

function toMap(letters: string, signs: string): ReadonlyMap<string, string> {
  const list = [...signs];
  return new Map([...letters].map((letter, index) => [letter, list[index]!]));
}
