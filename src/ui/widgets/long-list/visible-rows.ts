export interface VisibleRows {
  /** From the first row up to, but without, the last. */
  readonly first: number;
  readonly last: number;
  /** In px: the space of all rows before and after them. */
  readonly above: number;
  readonly below: number;
}

/** The rows that have a part between two places, which are given in px from the top of the list. */
export function findVisibleRows(heights: readonly number[], from: number, to: number): VisibleRows {
  let [first, last, above, below, top] = [0, 0, 0, 0, 0];
  for (const height of heights) {
    const bottom = top + height;
    if (bottom <= from) {
      first++;
      above += height;
    }
    if (top < to) last++;
    else below += height;
    top = bottom;
  }
  return { first: Math.min(first, last), last, above, below };
}
