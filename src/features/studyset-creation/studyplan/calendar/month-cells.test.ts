/*
 * Checks the grid of weeks with months whose start, length or clock change could shift a day.
 */
import { getWeeks } from './month-cells';

// Months count from 0, so 3 is April. The last two numbers are the empty cells before day 1 and
// the month's length.
it.each([
  ['begins on a Monday', { month: 3, year: 2024 }, 0, 30],
  ['begins on a Sunday', { month: 8, year: 2024 }, 6, 30],
  ['is the February of a leap year', { month: 1, year: 2024 }, 3, 29],
  ['has a change of clocks', { month: 2, year: 2024 }, 4, 31],
])('a month that %s has each day once, under its weekday', (_, month, emptyCells, dayCount) => {
  const weeks = getWeeks(month);
  expect(weeks.every((week) => week.length === 7)).toBe(true);
  const days = weeks.flat().map((date) => date?.day);
  expect(days.indexOf(1)).toBe(emptyCells);
  expect(days.filter(Boolean)).toEqual(Array.from({ length: dayCount }, (_, index) => index + 1));
});
