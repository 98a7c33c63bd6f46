import { ELEMENT_ID_ATTRIBUTE, Summary, SummaryElement } from '@/models/summary';

/** The blocks of a text. What stands beside them is not part of it. */
export function toBlocks(html: string): Element[] {
  const template = document.createElement('template');
  template.innerHTML = html;
  return [...template.content.children];
}

export function tagElementHtml({ id, text }: SummaryElement): string {
  return toBlocks(text)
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

/** Pictures are stored without their addresses. */
export function insertSummaryImageSources(summary: Summary): Summary {
  const { summaryImages } = summary;
  if (!summaryImages.length) return summary;
  const sources = new Map(summaryImages.map(({ id, source }) => [String(id), source]));
  const summaryElements = summary.summaryElements.map((element) => ({
    ...element,
    text: element.text.replace(/<img[^<]*?\sid="(\d+)"/g, (tag, id: string) => {
      const source = sources.get(id);
      return source
        ? `${tag} src="${source.replaceAll('"', '&quot;')}"`
        : `${tag} src="assets/icons/image_placeholder.svg" style="width:30%"`;
    }),
  }));
  return { ...summary, summaryElements };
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
