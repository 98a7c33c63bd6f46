/** What a reader sees of a text with markup. Safe for what other people wrote: nothing of it loads or runs. */
export function htmlToText(html: string): string {
  const template = document.createElement('template');
  template.innerHTML = html;
  return template.content.textContent ?? '';
}

/** Makes HTML of plain text, in which a "<" would begin a tag. */
export function textToHtml(text: string): string {
  return text.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('>', '&gt;');
}

export function countImgTags(html: string): number {
  return html.split('<img').length - 1;
}

export function isImageLoaded(image: HTMLImageElement | null | undefined): boolean {
  return !!image?.currentSrc;
}
