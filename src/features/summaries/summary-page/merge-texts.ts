import { SummaryElement, normalizeElementText } from '@/models/summary';
import { toBlocks } from './summary-elements';

/** For each item of the first list its place in the second, or -1: what both have in the same order. */
function align(from: readonly string[], to: readonly string[]): number[] {
  const places = from.map(() => -1);
  let start = 0;
  while (start < from.length && start < to.length && from[start] === to[start]) places[start] = start++;
  let end = 0;
  while (end < from.length - start && end < to.length - start && from.at(-1 - end) === to.at(-1 - end))
    places[from.length - 1 - end] = to.length - 1 - end++;
  // Only what lies between has to be compared with each other
  const [rows, columns] = [from.slice(start, from.length - end), to.slice(start, to.length - end)];
  const lengths = Array.from({ length: rows.length + 1 }, () => new Uint32Array(columns.length + 1));
  const lengthAt = (row: number, column: number) => lengths[row]![column]!;
  for (let row = rows.length - 1; row >= 0; row--)
    for (let column = columns.length - 1; column >= 0; column--)
      lengths[row]![column] =
        rows[row] === columns[column]
          ? lengthAt(row + 1, column + 1) + 1
          : Math.max(lengthAt(row + 1, column), lengthAt(row, column + 1));
  for (let row = 0, column = 0; row < rows.length && column < columns.length;) {
    if (rows[row] === columns[column]) places[start + row++] = start + column++;
    else if (lengthAt(row + 1, column) >= lengthAt(row, column + 1)) row++;
    else column++;
  }
  return places;
}

type MergeItems = (base: readonly string[], mine: readonly string[], theirs: readonly string[]) => readonly string[];

/** Joins what two have made of one list. `resolve` gets each stretch that both have changed. */
function merge(
  base: readonly string[],
  mine: readonly string[],
  theirs: readonly string[],
  resolve: MergeItems,
): string[] {
  const [inMine, inTheirs] = [align(base, mine), align(base, theirs)];
  const merged: string[] = [];
  let [fromBase, fromMine, fromTheirs] = [0, 0, 0];
  for (let i = 0; i <= base.length; i++) {
    const isEnd = i === base.length;
    const [toMine, toTheirs] = isEnd ? [mine.length, theirs.length] : [inMine[i]!, inTheirs[i]!];
    if (toMine < 0 || toTheirs < 0) continue;
    const stretches = [
      base.slice(fromBase, i),
      mine.slice(fromMine, toMine),
      theirs.slice(fromTheirs, toTheirs),
    ] as const;
    const [was, isMine, isTheirs] = stretches.map((stretch) => stretch.join('\0'));
    if (isMine === was || isMine === isTheirs) merged.push(...stretches[2]);
    else if (isTheirs === was) merged.push(...stretches[1]);
    else merged.push(...resolve(...stretches));
    if (!isEnd) merged.push(base[i]!);
    [fromBase, fromMine, fromTheirs] = [i + 1, toMine + 1, toTheirs + 1];
  }
  return merged;
}

const isWithin = (part: readonly string[], whole: readonly string[]) => !align(part, whole).includes(-1);
const toWords = (html: string) => html.match(/<[^>]*>|\s+|[^<\s]+/g) ?? [];
/** Whether a block has grown into the other one. */
const isEarlier = (block: string, later: string) => {
  const [words, laterWords] = [toWords(block), toWords(later)];
  return 2 * words.length > laterWords.length && isWithin(words, laterWords);
};
const tagsOf = (html: string) => html.match(/<[^>]*>/g)?.join('');

/** Where both have written in one block, their words stand side by side; after a change of formats the whole blocks do. */
function mergeBlock(base: string, mine: string, theirs: string): readonly string[] {
  if (mine === base || mine === theirs) return [theirs];
  if (theirs === base) return [mine];
  if (tagsOf(mine) !== tagsOf(base) || tagsOf(theirs) !== tagsOf(base)) return [mine, theirs];
  const keepBoth: MergeItems = (was, words, others) => {
    if (isWithin(others, words)) return words;
    return isWithin(words, others) ? others : [...words, ...others.filter((word) => !was.includes(word))];
  };
  return [merge(toWords(base), toWords(mine), toWords(theirs), keepBoth).join('')];
}

/** What two devices have made of the blocks of one text. Nothing that somebody has written gets lost. */
export function mergeBlocks(base: readonly string[], mine: readonly string[], theirs: readonly string[]): string[] {
  return merge(base, mine, theirs, (was, blocks, others) => {
    if (was.length === blocks.length && was.length === others.length)
      return was.flatMap((block, i) => mergeBlock(block, blocks[i]!, others[i]!));
    const isNew = (block: string) => !was.includes(block) && !blocks.some((mine) => isEarlier(block, mine));
    return [...blocks, ...others.filter(isNew)];
  });
}

/** How many blocks only one of the two has. */
function countDifferences(one: readonly string[], other: readonly string[]): number {
  const shared = align(one, other).filter((place) => place >= 0).length;
  return one.length + other.length - 2 * shared;
}

const blocksOf = ({ text }: SummaryElement) => toBlocks(normalizeElementText(text)).map(({ outerHTML }) => outerHTML);

/**
 * The elements of one note, as they are here and as somebody else has saved them. Of the versions that the server may have
 * had before, theirs began with the one that is most like it: what was sent from here without an answer may have arrived.
 */
export function mergeElements(
  versions: readonly (readonly SummaryElement[])[],
  mine: readonly SummaryElement[],
  theirs: readonly SummaryElement[],
): SummaryElement[] {
  const blocks = theirs.flatMap(blocksOf);
  const distances = versions.map((version) => countDifferences(version.flatMap(blocksOf), blocks));
  const base = versions[distances.indexOf(Math.min(...distances))] ?? [];
  return mine.map((element, i) => {
    const before = base.find(({ id }) => id === element.id);
    const text = mergeBlocks(before ? blocksOf(before) : [], blocksOf(element), blocksOf(theirs[i]!)).join('');
    return { ...element, text };
  });
}
