import { readFileSync } from 'node:fs';
import type { PersonName } from './people.ts';
import { PICTURES } from './pictures.ts';

export interface NoteSource {
  readonly name: string;
  /** HTML, a part for each heading. */
  readonly elements: readonly string[];
  /** Somebody other than the owner of the studyset. */
  readonly author?: PersonName;
  /** The server's name of what it was made from. */
  readonly template?: string;
}

/** By which texts name the pictures that are there from the start. */
export const pictureId = (name: string): number => Object.keys(PICTURES).indexOf(name) + 1;

const toLink = (_: string, text: string, address: string) => {
  const [, studysetId, summaryId] = address.match(/^(\d+)\/(\d+)$/) ?? [];
  return studysetId
    ? `<a data-studyset-id="${studysetId}" data-summary-id="${summaryId}" href="https://app.quillora.example/">${text}</a>`
    : `<a href="${address}">${text}</a>`;
};
const toHtml = (text: string) =>
  text
    .replaceAll('<', '&lt;')
    .replace(/!\[(.+?)\]/g, (_, name: string) => `<img id="${pictureId(name)}" alt="">`)
    .replace(/\[([^\]]+)\]\((\S+?)\)/g, toLink)
    .replace(/\*\*(.+?)\*\*/g, '<strong>$1</strong>');

/**
 * The first line is the title. "##" begins a heading, "-" an entry of a list, everything else is a paragraph. A picture
 * is "![cell]", a link "[text](10/101)" for a note in a studyset or "[text](https://…)".
 */
export function readNote(file: string): NoteSource {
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
    .replace(/<\/(h2|p|li)>|<br>/g, ' ')
    .replace(/<[^>]*>/g, '')
    .replaceAll('&lt;', '<')
    .trim();
}
