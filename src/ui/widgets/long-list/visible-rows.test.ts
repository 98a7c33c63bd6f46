/*
 * Checks which rows findVisibleRows picks for a stretch of the list and how much space it leaves
 * around them.
 */
import { findVisibleRows } from './visible-rows';

/**
 * The rows start at 0, 100, 300 and 350, and the list ends at 500.
 */
const HEIGHTS = [100, 200, 50, 150];

it.each([
  ['the top', 0, 120, { first: 0, last: 2, above: 0, below: 200 }],
  ['the middle, edges not counted', 100, 300, { first: 1, last: 2, above: 100, below: 200 }],
  ['the end', 320, 900, { first: 2, last: 4, above: 300, below: 0 }],
  ['a place far below the list', 2000, 3000, { first: 4, last: 4, above: 500, below: 0 }],
  ['a place far above the list', -3000, -2000, { first: 0, last: 0, above: 0, below: 500 }],
])('at %s only the rows in sight are there, and the rest keeps its space', (_, from, to, rows) => {
  expect(findVisibleRows(HEIGHTS, from, to)).toEqual(rows);
});
