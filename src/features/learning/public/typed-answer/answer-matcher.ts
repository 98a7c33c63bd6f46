import { markText } from '@/features/flashcards/public/flashcard-preview/highlight-words';

export const AnswerHighlightClass = { SUCCESS: 'highlight', PARTIAL_SUCCESS: 'partial-highlight' } as const;
export type AnswerHighlightClass = (typeof AnswerHighlightClass)[keyof typeof AnswerHighlightClass];

export const DefaultAnswerSimilarityThreshold = 0.6;
/** A quiz is stricter, both for a word and for a whole answer. */
export const QuizAnswerSimilarityThreshold = 0.8;
/** Of two words that differ only in case or accents. */
const SIMILARITY_WITHOUT_ACCENTS = 0.9;

/** Tags that stand inside a word: in H<sub>2</sub>O they separate nothing. */
const InlineTag = /<\/?(?:sub|sup|b|i|u|em|strong|span|font)(?:\s[^>]*)?>/gi;
const CharacterReferences = { '&lt;': '<', '&gt;': '>', '&quot;': '"', '&amp;': '&' } as const;

export interface AnswerComparison {
  /** As they are written, from both texts. */
  readonly matchedWords: readonly string[];
  readonly partiallyMatchedWords: readonly string[];
  /** From 0 to 1. Only the typed words count. */
  readonly overallSimilarity: number;
}

/** Finds for every typed word the most similar one of the right answer. */
export function compareAnswerWords(
  userAnswer: string,
  correctAnswer: string,
  threshold = DefaultAnswerSimilarityThreshold,
): AnswerComparison {
  const userWords = splitAnswerWords(userAnswer);
  const correctWords = splitAnswerWords(correctAnswer);
  const candidates = correctWords.map(fold);
  const matchedWords = new Set<string>();
  const partiallyMatchedWords = new Set<string>();
  let sum = 0;
  for (const word of userWords) {
    const similarities = candidates.map((candidate) => getSimilarity(fold(word), candidate));
    const best = Math.max(0, ...similarities);
    const correctWord = correctWords[similarities.indexOf(best)];
    if (word === correctWord) {
      matchedWords.add(word);
      sum += 1;
      continue;
    }
    const similarity = Math.min(best, best === 1 ? SIMILARITY_WITHOUT_ACCENTS : best);
    sum += similarity;
    if (correctWord && similarity > threshold) partiallyMatchedWords.add(word).add(correctWord);
  }
  return {
    matchedWords: [...matchedWords],
    partiallyMatchedWords: [...partiallyMatchedWords],
    overallSimilarity: userWords.length ? sum / userWords.length : 0,
  };
}

/** What a learner would have to type: the answer without its formulas and markup. */
export function getAnswerText(html: string): string {
  return toPlainText(stripLatexFormulas(html));
}

/** Whether both are the same but for capitals, accents, blanks and the signs around a formula. */
export function isSameAnswer(userAnswer: string, correctAnswer: string): boolean {
  const toCore = (text: string) =>
    fold(text)
      .replace(/\\[()[\]]|[\s${}]/g, '')
      .replace(/[.!?]+$/, '');
  const typed = toCore(userAnswer);
  return !!typed && typed === toCore(toPlainText(correctAnswer));
}

/** Marks every occurrence of the word in the text of some HTML, also inside longer words. */
export function highlightOccurrences(
  html: string,
  word: string,
  highlightClass: AnswerHighlightClass = AnswerHighlightClass.SUCCESS,
): string {
  const literally = word.replace(/[.*+?^${}()|[\]\\]/g, String.raw`\$&`);
  return literally ? markText(html, literally, highlightClass) : html;
}

export function splitAnswerWords(text: string): string[] {
  return normalizeAnswerText(text)
    .replace(/[.,:!?]/g, ' ')
    .split(' ')
    .filter(Boolean);
}
export function normalizeAnswerText(text: string): string {
  return collapseBlanks(text.replace(/\r\n|\n|\r/g, ' '));
}
export function collapseBlanks(text: string): string {
  return text.replace(/ +/g, ' ');
}
export function removeDiacritics(text: string): string {
  return text.normalize('NFD').replace(/[\u0300-\u036f]/g, '');
}
export function stripHtmlTags(text: string, separator = ' '): string {
  return collapseBlanks(text.replace(/<[^>]*>/g, separator).trim());
}
/** From the first opening to the last closing sign of each kind. */
export function stripLatexFormulas(text: string, separator = ' '): string {
  const formulas = [/\$\$[^]*\$\$/, /\\\([^]*\\\)/, /\\\[[^]*\\\]/];
  return collapseBlanks(formulas.reduce((rest, formula) => rest.replace(formula, () => separator), text).trim());
}

function toPlainText(html: string): string {
  const text = stripHtmlTags(html.replace(InlineTag, '').replace(/&nbsp;|\u00a0/g, ' '));
  return text.replace(/&(?:lt|gt|quot|amp);/g, (name) => CharacterReferences[name as keyof typeof CharacterReferences]);
}

function fold(word: string): string {
  return removeDiacritics(word.toLowerCase());
}

/** Share of the pairs of neighbouring characters that both words have. */
function getSimilarity(first: string, second: string): number {
  if (first === second) return 1;
  const firstPairs = getPairs(first);
  const rest = getPairs(second);
  const total = firstPairs.length + rest.length;
  if (!firstPairs.length || !rest.length) return 0;
  let shared = 0;
  for (const pair of firstPairs) {
    const index = rest.indexOf(pair);
    if (index < 0) continue;
    rest.splice(index, 1);
    shared++;
  }
  return (2 * shared) / total;
}
function getPairs(word: string): string[] {
  const letters = word.replace(/\s/g, '');
  return Array.from({ length: Math.max(letters.length - 1, 0) }, (_, index) => letters.slice(index, index + 2));
}
