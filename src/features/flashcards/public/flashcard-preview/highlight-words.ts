/** What the typesetter takes for a formula. */
const Formula = String.raw`\$\$[^]*?\$\$|\\\([^]*?\\\)|\\\[[^]*?\\\]|\\begin\{(?<name>[^}]*)\}[^]*?\\end\{\k<name>\}`;

/** Marks the searched words in the text of some HTML, not in its tags and formulas. */
export function highlightWords(html: string, searchText: string): string {
  const words = searchText.replace(/[.+*?^$()[\]{}\\/<>]/g, '').replaceAll('|', String.raw`\|`);
  return words.trim() ? markText(html, words, 'flashcard-preview-highlight') : html;
}

/** Gives a class to all that the pattern finds in the text of some HTML, whatever its case; never in tags and formulas. */
export function markText(html: string, wordsPattern: string, className: string): string {
  const pattern = new RegExp(`${Formula}|(?<words>${wordsPattern})`, 'gi');
  // Nothing in it loads or runs
  const template = document.createElement('template');
  template.innerHTML = html;
  const nodes = document.createNodeIterator(template.content, NodeFilter.SHOW_TEXT);
  const texts: Text[] = [];
  while (nodes.nextNode()) texts.push(nodes.referenceNode as Text);
  for (const text of texts) if (!text.parentElement?.closest('math')) highlightText(text, pattern, className);
  return template.innerHTML;
}

function highlightText(text: Text, pattern: RegExp, className: string): void {
  // From the end, since each one shortens the text
  for (const { index, groups } of [...text.data.matchAll(pattern)].reverse()) {
    const words = groups?.['words'];
    if (!words) continue;
    const highlight = document.createElement('span');
    highlight.className = className;
    const match = text.splitText(index);
    match.splitText(words.length);
    match.replaceWith(highlight);
    highlight.append(match);
  }
}
