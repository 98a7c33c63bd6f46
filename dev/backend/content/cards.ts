import { readFileSync } from 'node:fs';

export interface CardText {
  readonly question: string;
  readonly answers: readonly { readonly text: string; readonly is_correct: boolean }[];
  readonly hints: readonly string[];
  readonly explanation: string;
  readonly tags: readonly string[];
  /** Name of the picture below the question. */
  readonly picture?: string;
}

export interface Topic {
  /** Empty for the cards above the first heading: they lie in the studyset itself. */
  readonly name: string;
  readonly cards: readonly CardText[];
}

/**
 * One card a line: "question | answer", then in any order "? hint", "! explanation" and "# tag". Several answers begin
 * with "+" when right and "-" when wrong. "@name" behind the question shows a picture.
 */
function parseCard(line: string): CardText {
  // The texts are HTML to the client
  const [front = '', ...parts] = line.replaceAll('<', '&lt;').split(' | ');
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
