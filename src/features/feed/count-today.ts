import { FeedStreak } from '@/models/feed';

/** The streak with the day of `now` in it. It knows days of the week, not dates: a day of last week counts as today's. */
export function countToday(streak: FeedStreak, now: Date): FeedStreak {
  const { currentLoggedInStreak, currentWeeklyStreak } = streak;
  const today = (now.getDay() + 6) % 7;
  const yesterday = (today + 6) % 7;
  if (currentWeeklyStreak.includes(today)) return streak;
  return {
    currentLoggedInStreak: currentWeeklyStreak.includes(yesterday) ? currentLoggedInStreak + 1 : 1,
    currentWeeklyStreak: [...currentWeeklyStreak, today],
  };
}
