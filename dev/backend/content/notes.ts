import { readFileSync } from 'node:fs';

export interface NoteText {
  readonly name: string;
  /** HTML, a part for each heading. */
  readonly elements: readonly string[];
}

const toHtml = (text: string) => text.replaceAll('<', '&lt;').replace(/\*\*(.+?)\*\*/g, '<strong>$1</strong>');

/** The first line is the title. "##" begins a heading, "-" an entry of a list, everything else is a paragraph. */
export function readNote(file: string): NoteText {
  const text = readFileSync(new URL(`notes/${file}.txt`, import.meta.url), 'utf8');
  const [name = '', ...sections] = text.split(/^## /m).map((section) => section.trim());
  const elements = sections.map((section) => {
    const [heading = '', ...lines] = section.split('\n');
    const body = lines.map((line) =>
      line.startsWith('- ') ? `<li>${toHtml(line.slice(2))}</li>` : `<p>${toHtml(line)}</p>`,
    );
    return `<h2>${toHtml(heading)}</h2>${body.join('').replace(/(<li>.*<\/li>)/g, '<ul>$1</ul>')}`;
  });
  return { name, elements };
}

export function toPlainText(html: string): string {
  return html
    .replace(/<\/(h2|p|li)>/g, ' ')
    .replace(/<[^>]*>/g, '')
    .replaceAll('&lt;', '<')
    .trim();
}
