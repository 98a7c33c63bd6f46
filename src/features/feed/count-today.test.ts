/*
 * Checks `countToday` on streaks that cross the week's end, break off or already hold the day; in
 * the week lists 0 is Monday and 6 is Sunday.
 */
import { countToday } from './count-today';

// The 6th of January 2025 was a Monday
it.each([
  ['goes on from Sunday to Monday', 4, [4, 5, 6], 6, 5, [4, 5, 6, 0]],
  ['goes on from Saturday to Sunday', 2, [4, 5], 12, 3, [4, 5, 6]],
  ['begins anew after a day without a login', 7, [0], 8, 1, [0, 2]],
  ['counts a day only once', 3, [2], 8, 3, [2]],
])('the streak %s', (_, days, week, date, expectedDays, expectedWeek) => {
  const streak = { currentLoggedInStreak: days, currentWeeklyStreak: week };
  // Date 8, for one, is a Wednesday and adds a 2.
  expect(countToday(streak, new Date(2025, 0, date, 23))).toEqual({
    currentLoggedInStreak: expectedDays,
    currentWeeklyStreak: expectedWeek,
  });
});
