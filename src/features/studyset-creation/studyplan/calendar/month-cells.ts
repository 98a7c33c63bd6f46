import { CalendarDate, CalendarMonth } from '@/models/calendar-date';

const DAYS_OF_WEEK = 7;

/** The weeks of a month from Monday on. Days of its neighbours are undefined. */
export function getWeeks({ month, year }: CalendarMonth): (CalendarDate | undefined)[][] {
  const emptyCells = (new Date(year, month, 1).getDay() + DAYS_OF_WEEK - 1) % DAYS_OF_WEEK;
  const dayCount = new Date(year, month + 1, 0).getDate();
  return Array.from({ length: Math.ceil((emptyCells + dayCount) / DAYS_OF_WEEK) }, (_, week) =>
    Array.from({ length: DAYS_OF_WEEK }, (_, weekday) => {
      const day = week * DAYS_OF_WEEK + weekday - emptyCells + 1;
      return day >= 1 && day <= dayCount ? { day, month, year } : undefined;
    }),
  );
}
