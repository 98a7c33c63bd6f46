import {
  ELEMENT_ID_ATTRIBUTE,
  Summary,
  SummaryElement,
  SummaryElementDiff,
  normalizeElementText,
} from '@/models/summary';
import { sanitizeHtmlForEditor } from '@/ui/rich-text/sanitize-html';

/** The blocks of a text. What stands beside them is not part of it. */
export function toBlocks(html: string): Element[] {
  const template = document.createElement('template');
  template.innerHTML = html;
  return [...template.content.children];
}

export function tagElementHtml({ id, text }: SummaryElement): string {
  // As the editor gives it back, or a block that nobody touches would seem changed
  return toBlocks(sanitizeHtmlForEditor(text))
    .map((block) => {
      block.setAttribute(ELEMENT_ID_ATTRIBUTE, String(id));
      return block.outerHTML;
    })
    .join('');
}

/** Lets each block say which element it belongs to. */
export function tagSummaryElements(summary: Summary): Summary {
  const summaryElements = summary.summaryElements.map((element) => ({ ...element, text: tagElementHtml(element) }));
  return { ...summary, summaryElements };
}

/** In place of a picture that the note does not have. */
const PLACEHOLDER = ' src="assets/icons/image_placeholder.svg" style="width:30%"';

/** Pictures are stored without their addresses. */
export function insertSummaryImageSources(summary: Summary): Summary {
  const { summaryImages } = summary;
  if (!summaryImages.length) return summary;
  const sources = new Map(summaryImages.map(({ id, source }) => [String(id), source]));
  const summaryElements = summary.summaryElements.map((element) => ({
    ...element,
    text: element.text.replace(/<img[^<]*?\sid="(\d+)"/g, (tag, id: string) => {
      const source = sources.get(id);
      return source ? `${tag} src="${source.replaceAll('"', '&quot;')}"` : tag + PLACEHOLDER;
    }),
  }));
  return { ...summary, summaryElements };
}

/** As it is shown and written in. */
export function toShownSummary(summary: Summary): Summary {
  return insertSummaryImageSources(tagSummaryElements(summary));
}
export function joinElements({ summaryElements }: Pick<Summary, 'summaryElements'>): string {
  return summaryElements.map(({ text }) => text).join('');
}

export interface SummaryHeadline {
  readonly textContent: string;
  readonly tagName: string;
}

/** In the order of the text, at any depth. */
export function getSummaryHeadlines(html: string): SummaryHeadline[] {
  const template = document.createElement('template');
  template.innerHTML = html;
  return [...template.content.querySelectorAll('h1, h2, h3, h4, h5, h6')].map(({ textContent, tagName }) => ({
    textContent,
    tagName,
  }));
}

/** The element that the editor, or a paste from there, has named; its own tag comes before those within it. */
function findElementId(block: Element): number | undefined {
  const tagged = [block, ...block.querySelectorAll(`[${ELEMENT_ID_ATTRIBUTE}]`)];
  return tagged.map((element) => Number(element.getAttribute(ELEMENT_ID_ATTRIBUTE))).find((id) => id);
}

/**
 * Takes the text of the editor apart again. A block without a tag belongs to the element of the block before it, and so
 * does one that now stands below a later element or comes from another note.
 */
export function splitEditorHtmlByElement(
  html: string,
  startId: number,
  order: readonly number[],
): ReadonlyMap<number, string> {
  const texts = new Map([[startId, '']]);
  let current = startId;
  for (const block of toBlocks(html)) {
    const id = findElementId(block);
    if (id && order.indexOf(id) > order.indexOf(current)) current = id;
    block.setAttribute(ELEMENT_ID_ATTRIBUTE, String(current));
    texts.set(current, (texts.get(current) ?? '') + block.outerHTML);
  }
  return texts;
}

/** What the note gets back: the placeholders were only shown. */
export function toStoredDiffs(diffs: readonly SummaryElementDiff[]): SummaryElementDiff[] {
  return diffs.map(({ summaryElement, hasChanged }) => {
    const text = summaryElement.text.replaceAll(PLACEHOLDER, '');
    return { summaryElement: { ...summaryElement, text }, hasChanged };
  });
}

/** One entry for each element, with its text as the editor has it. */
export function diffSummaryElements(elements: readonly SummaryElement[], html: string): SummaryElementDiff[] {
  const [first] = elements;
  if (!first) throw new Error('Corrupt summary: No summaryElements available');
  const order = elements.map(({ id }) => id);
  const texts = splitEditorHtmlByElement(html, first.id, order);
  return elements.map((summaryElement) => {
    const text = texts.get(summaryElement.id) ?? '';
    const isSame = !!text && normalizeElementText(summaryElement.text) === normalizeElementText(text);
    return { summaryElement: isSame ? summaryElement : { ...summaryElement, text }, hasChanged: !isSame };
  });
}
