// Handouts for the classroom: the texts of the flashcards as pages of a PDF.
import { readFileSync } from 'node:fs';
import { readTopics, type Topic } from './cards.ts';

/** File of the cards, and the document's name. */
export const DOCUMENTS: Readonly<Record<string, string>> = {
  biologie: 'Skript Biologie, 2. Halbjahr',
  geschichte: 'Zeitleiste 1918 bis 1990',
  faust: 'Handout Faust I',
  cognition: 'Lecture 4: Memory and Attention',
  methods: 'Research Methods Handbook',
  revision: 'Revision pack',
};

/** Of longer documents: several files of cards, one after the other. */
const PARTS: Readonly<Record<string, readonly string[]>> = {
  revision: ['cognition', 'neuroscience', 'statistics', 'economics', 'physik'],
};
const readPages = (file: string): Topic[] => (PARTS[file] ?? [file]).flatMap(readTopics);

/** Those that cannot be made on the spot, by the names of their files. */
const FILES: Readonly<Record<string, string>> = {
  /** The password is "geheim". */
  locked: 'Locked document',
  /** Five pages, of which nobody finds any who does not unpack the file. */
  streams: 'Compressed document',
};

/** As the app counts them when it uploads a file. */
export const pageCountOf = (file: string): number => (file in FILES ? 1 : readPages(file).length);
export const nameOf = (file: string): string | undefined => DOCUMENTS[file] ?? FILES[file];

const wrap = (text: string, length = 84): string[] =>
  text.split(' ').reduce<string[]>((lines, word) => {
    const last = lines.at(-1) ?? '';
    return last && last.length + word.length < length ? [...lines.slice(0, -1), `${last} ${word}`] : [...lines, word];
  }, []);

/** Fonts of a PDF know these characters by other numbers. */
const WIN_ANSI: Readonly<Record<string, string>> = { '–': '\x96', '„': '\x84', '“': '\x93', '”': '\x94', '’': '\x92' };
const toPdfText = (text: string) =>
  text.replace(/[–„“”’]/g, (character) => WIN_ANSI[character] ?? '').replace(/[\\()]/g, '\\$&');

function drawPage(title: string, { name, cards }: Topic): string {
  const show = (font: string, text: string) => `/${font} Tf (${toPdfText(text)}) Tj T*`;
  const lines = cards.flatMap(({ question, answers }) => {
    const solution = answers.flatMap(({ text, is_correct }) => (is_correct ? [text] : [])).join(', ');
    // Nobody typesets formulas here
    if ((question + solution).includes('\\(')) return [];
    return [
      ...wrap(question).map((line) => show('B 11', line)),
      ...wrap(solution).map((line) => show('R 11', line)),
      'T*',
    ];
  });
  return `BT 56 770 Td 15 TL ${show('B 18', name || title)} T* ${lines.slice(0, 46).join('\n')} ET`;
}

function toPdf(pages: readonly string[]): Blob {
  const font = (name: string) => `<< /Type /Font /Subtype /Type1 /BaseFont /${name} /Encoding /WinAnsiEncoding >>`;
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    `<< /Type /Pages /Count ${pages.length} /Kids [${pages.map((_, i) => `${5 + 2 * i} 0 R`).join(' ')}] >>`,
    font('Helvetica'),
    font('Helvetica-Bold'),
    ...pages.flatMap((content, i) => [
      `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents ${6 + 2 * i} 0 R /Resources << /Font << /R 3 0 R /B 4 0 R >> >> >>`,
      `<< /Length ${content.length} >>\nstream\n${content}\nendstream`,
    ]),
  ];
  let file = '%PDF-1.4\n';
  const places = objects.map((object, i) => {
    const start = file.length;
    file += `${i + 1} 0 obj\n${object}\nendobj\n`;
    return `${String(start).padStart(10, '0')} 00000 n \n`;
  });
  const table = `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${places.join('')}`;
  const end = `trailer << /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${file.length}\n%%EOF\n`;
  return new Blob([Buffer.from(file + table + end, 'latin1')], { type: 'application/pdf' });
}

export function readDocument(file: string): Blob | undefined {
  if (file in FILES)
    return new Blob([readFileSync(new URL(`files/${file}.pdf`, import.meta.url))], { type: 'application/pdf' });
  const title = DOCUMENTS[file];
  return title === undefined ? undefined : toPdf(readPages(file).map((topic) => drawPage(title, topic)));
}

/** The first page, small. */
export function drawThumbnail(file: string): string | undefined {
  const title = DOCUMENTS[file];
  if (title === undefined) return undefined;
  const lines = Array.from({ length: 11 }, (_, i) => {
    const width = i % 2 ? 150 + ((i * 37) % 50) : 90 + ((i * 23) % 60);
    return `<rect x="24" y="${76 + i * 18}" width="${width}" height="7" rx="3" fill="${i % 2 ? '#d5d8e2' : '#9aa2ba'}"/>`;
  });
  const heading = wrap(title, 22).map((line, i) => `<tspan x="24" y="${36 + i * 20}">${line}</tspan>`);
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 248 300" width="248" height="300"><rect width="248" height="300" fill="#fff"/><text font-family="sans-serif" font-size="15" font-weight="bold" fill="#252c47">${heading.join('')}</text>${lines.join('')}</svg>`;
}
