/** Whether both hold the same, in any order. Compared as texts: [1, 2] equals ['2', '1']. */
export function haveSameElements(a: readonly unknown[] = [], b: readonly unknown[] = []): boolean {
  return [...a].sort().join() === [...b].sort().join();
}

export function uniqueElements<Item>(list: readonly Item[]): Item[] {
  return [...new Set(list)];
}

export function hasNoDuplicates(list: readonly unknown[]): boolean {
  return new Set(list).size === list.length;
}

export function haveCommonElement<Item>(a: readonly Item[] = [], b: readonly Item[] = []): boolean {
  return a.some((item) => b.includes(item));
}

export function findFirstIncludedIn<Item>(list: readonly Item[], other: readonly Item[]): Item | undefined {
  return list.find((item) => other.includes(item));
}

/** Takes the first match only. Without a `replaceBy`, or with an empty one such as 0, the element goes. */
export function replaceOrRemoveElement<Item>({
  array,
  toRemove,
  replaceBy,
}: {
  array: readonly Item[];
  toRemove: Item | ((item: Item) => boolean);
  replaceBy?: Item | null;
}): readonly Item[] {
  const index = isPredicate(toRemove) ? array.findIndex(toRemove) : array.indexOf(toRemove);
  if (index >= 0) return array.toSpliced(index, 1, ...(replaceBy ? [replaceBy] : []));
  console.warn('Element not found, will return original array');
  return array;
}

/** What came and what went. Records are the same only as the same object, unless their field `compareKey` tells. */
export function diffAddedRemoved<Item>({
  previous,
  current,
  compareKey,
}: {
  previous: readonly Item[];
  current: readonly Item[];
  compareKey?: keyof Item;
}): { added: Item[]; removed: Item[] } {
  const keyOf = (item: Item): unknown => (compareKey === undefined ? item : item[compareKey]);
  const missingIn = (others: readonly Item[]) => {
    const keys = new Set(others.map(keyOf));
    return (item: Item) => !keys.has(keyOf(item));
  };
  return { added: current.filter(missingIn(previous)), removed: previous.filter(missingIn(current)) };
}

/** Several when they occur equally often. */
export function mostFrequentElements<Item>(list: readonly Item[]): Item[] {
  const counts = new Map<Item, number>();
  for (const item of list) counts.set(item, (counts.get(item) ?? 0) + 1);
  const highest = Math.max(...counts.values());
  return [...counts.keys()].filter((item) => counts.get(item) === highest);
}

/** 0, 1, ... up to `count` - 1. */
export function rangeArray(count: number): number[] {
  return Array.from({ length: count }, (_, index) => index);
}

/** Sorts the list itself, which must not come from the store. The order within both groups stays. */
export function sortPredicateFirst<Item>(list: Item[], predicate: (item: Item) => boolean): Item[] {
  return list.sort((a, b) => Number(predicate(b)) - Number(predicate(a)));
}

export function shuffle<Item>(list: readonly Item[], random = Math.random): Item[] {
  const shuffled = [...list];
  for (let i = 0; i < shuffled.length; i++) {
    const other = i + Math.floor(random() * (shuffled.length - i));
    [shuffled[i], shuffled[other]] = [shuffled[other]!, shuffled[i]!];
  }
  return shuffled;
}

export function trackById<Id>(_index: number, item: { readonly id: Id } | null | undefined): Id | undefined {
  return item?.id;
}

export function trackByValue<Item>(_index: number, item: Item): Item {
  return item;
}

function isPredicate<Item>(value: Item | ((item: Item) => boolean)): value is (item: Item) => boolean {
  return typeof value === 'function';
}
