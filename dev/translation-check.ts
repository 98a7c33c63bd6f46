export interface TranslationTree {
  readonly [key: string]: string | TranslationTree;
}
/** Texts by key. */
export type Texts = ReadonlyMap<string, string>;

const PLURAL = '_plural';
const PLACEHOLDER = /\{\{\s?([^\s{}]*)\s?\}\}/g;
// A quoted key, or the part of one that the code completes: 'STATS.' + name, `STATS.${name}.TITLE`
const USED_KEY = /(['"`])([A-Z][A-Z0-9_]*\.(?:[A-Z0-9_.]|\$\{[^}]*\})*)\1(\s*\+)?/g;
const ANY_PART = '[A-Z0-9_.]+';

export function textsOf(trees: readonly TranslationTree[]): Texts {
  const entries = (tree: TranslationTree, prefix: string): [string, string][] =>
    Object.entries(tree).flatMap(([key, value]) =>
      typeof value === 'string' ? [[prefix + key, value]] : entries(value, `${prefix}${key}.`),
    );
  return new Map(trees.flatMap((tree) => entries(tree, '')));
}

/** Which keys a source file uses, and what it writes that is no key. */
export function usedKeys(source: string, texts: Texts): { used: string[]; missing: string[] } {
  const used: string[] = [];
  const missing: string[] = [];
  for (const [, , written = '', plus] of source.matchAll(USED_KEY)) {
    const found = keysLike(written, !!plus, texts);
    if (found.length) used.push(...found);
    else missing.push(written);
  }
  return { used, missing };
}

function keysLike(written: string, hasPlus: boolean, texts: Texts): string[] {
  const pattern = written
    .replaceAll('.', '\\.')
    .split(/\$\{[^}]*\}/)
    // The code may also add nothing
    .join('[A-Z0-9_.]*');
  // The name of a group stands for all below it: the code adds the rest elsewhere
  const rest = hasPlus || /[._]$/.test(written) ? ANY_PART : '(\\..+)?';
  const expression = new RegExp(`^${pattern}${rest}(${PLURAL})?$`);
  return [...texts.keys()].filter((key) => expression.test(key));
}

/** What a language lacks or spells differently. A variant holds only what differs from its language. */
export function compare(english: Texts, texts: Texts, { isVariant = false } = {}): string[] {
  const problems = isVariant ? [] : [...english.keys()].filter((key) => !texts.get(key)).map((key) => `lacks ${key}`);
  for (const [key, text] of texts) {
    const original = english.get(key);
    if (original === undefined) problems.push(`has ${key}, which English lacks`);
    else if (placeholders(text) !== placeholders(original))
      problems.push(
        `has ${placeholders(text) || 'no parameters'} in ${key}, English ${placeholders(original) || 'none'}`,
      );
    if (/\{\{|\}\}/.test(text.replace(PLACEHOLDER, ''))) problems.push(`has a broken placeholder in ${key}`);
  }
  return problems;
}

function placeholders(text: string): string {
  return [...new Set([...text.matchAll(PLACEHOLDER)].map(([, name]) => name))].sort().join(', ');
}
