/** Texts under the parts of their keys: `{ GLOBAL: { OK: 'OK' } }` holds GLOBAL.OK. */
export interface TranslationTree {
  readonly [key: string]: string | TranslationTree;
}

/** A tree with the texts of all; where two hold the same, the later one wins. */
export function mergeTrees(trees: readonly TranslationTree[]): TranslationTree {
  const merged: Record<string, string | TranslationTree> = {};
  for (const [key, value] of trees.flatMap((tree) => Object.entries(tree))) {
    const earlier = merged[key];
    merged[key] = typeof earlier === 'object' && typeof value === 'object' ? mergeTrees([earlier, value]) : value;
  }
  return merged;
}

/** Undefined when the key leads nowhere or to a group of texts. A missing or empty plural falls back to the plain text. */
export function findText(tree: TranslationTree, key: string, isPlural: boolean): string | undefined {
  const path = key.split('.');
  const name = path.pop() ?? '';
  let group: string | TranslationTree | undefined = tree;
  for (const part of path) group = typeof group === 'object' ? group[part] : undefined;
  if (typeof group !== 'object') return undefined;
  const text = (isPlural && group[`${name}_plural`]) || group[name];
  return typeof text === 'string' ? text : undefined;
}
