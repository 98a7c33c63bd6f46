import { readFileSync } from 'node:fs';
import type { PersonName } from './people.ts';

export interface CardText {
  readonly question: string;
  readonly answers: readonly { readonly text: string; readonly is_correct: boolean }[];
  readonly hints: readonly string[];
  readonly explanation: string;
  readonly tags: readonly string[];
  /** Tags that other people gave it. */
  readonly communityTags: readonly string[];
  /** Who wrote it, when that was not the studyset's owner. */
  readonly author?: PersonName;
  /** Name of the picture below the question. */
  readonly picture?: string;
}

export interface Topic {
  /** Empty for the cards above the first heading: they lie in the studyset itself. */
  readonly name: string;
  readonly cards: readonly CardText[];
}

/**
 * One card a line: "question | answer", then in any order "? hint", "! explanation", "# tag", "* somebody else's tag"
 * and "~ author". Several answers begin with "+" when right and "-" when wrong. "@name" behind the question shows a
 * picture.
 */
function parseCard(line: string): CardText {
  // The texts are HTML to the client: a "<" that opens no element is escaped
  const [front = '', ...parts] = line.replace(/<(?![/a-z])/gi, '&lt;').split(' | ');
  const [question = '', picture] = front.split(' @');
  const having = (marks: string) => parts.filter((part) => marks.includes(part.slice(0, 2)));
  const rest = (part: string) => part.slice(2);
  const options = having('+ - ').map((part) => ({ text: rest(part), is_correct: part.startsWith('+') }));
  return {
    question,
    picture,
    answers: options.length ? options : [{ text: parts[0] ?? '', is_correct: true }],
    hints: having('? ').map(rest),
    explanation: having('! ').map(rest).join(' '),
    tags: having('# ').map(rest),
    communityTags: having('* ').map(rest),
    author: having('~ ').map(rest)[0] as PersonName | undefined,
  };
}

/** Two cards for each element of the periodic table. */
function elementCards(lines: readonly string[]): string[] {
  return lines.flatMap((line) => {
    const [number, symbol, name, group] = line.split(' ');
    return [
      `Welches Element hat das Symbol ${symbol}? | ${name} | ? Ordnungszahl ${number} | # Symbole`,
      `In welcher Gruppe steht ${name}? | In Gruppe ${group} | # Gruppen`,
    ];
  });
}

export function readTopics(file: string): Topic[] {
  const text = readFileSync(new URL(`${file}.txt`, import.meta.url), 'utf8');
  return text.split(/^## /m).flatMap((section, i) => {
    const lines = section.split('\n').filter(Boolean);
    const name = i ? (lines.shift() ?? '') : '';
    const cards = (file === 'elements' ? elementCards(lines) : lines).map(parseCard);
    return cards.length ? [{ name, cards }] : [];
  });
}

/** As many different cards as wanted, made on the spot: a few kinds of exercise with ever new numbers. */
export function drillCards(count: number): string[] {
  return Array.from({ length: count }, (_, i) => {
    const [a, n] = [2 + (((i / 5) % 48) | 0), 2 + ((i / 240) | 0)];
    return [
      `Leite ab: \\(f(x) = ${a}x^{${n + 1}}\\) | \\(f'(x) = ${a * (n + 1)}x^{${n}}\\) | # Ableitung`,
      `Bilde eine Stammfunktion: \\(f(x) = ${a * (n + 1)}x^{${n}}\\) | \\(F(x) = ${a}x^{${n + 1}}\\) | # Integral`,
      `Multipliziere aus: \\((x + ${a})(x + ${n})\\) | \\(x^2 + ${a + n}x + ${a * n}\\) | # Terme`,
      `Wie viel sind ${n * 5} % von ${a * 20}? | ${n * a} | ? \\(\\frac{${n * 5}}{100} \\cdot ${a * 20}\\) | # Prozente`,
      `What is \\(${a + 10} \\times ${n + 10}\\)? | ${(a + 10) * (n + 10)} | # Mental arithmetic`,
    ][i % 5] as string;
  });
}

/** The cards of a studyset: from a text file, from lines, or so many drills. */
export function toTopics(cards: string | readonly string[] | number): Topic[] {
  if (typeof cards === 'string') return readTopics(cards);
  return [{ name: '', cards: (typeof cards === 'number' ? drillCards(cards) : cards).map(parseCard) }];
}
