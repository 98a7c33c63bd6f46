import { DateValue } from '@/core/util/dates';

/** A month on the calendar. */
export interface CalendarMonth {
  /** 0 is January. */
  readonly month: number;
  readonly year: number;
}

/** A day on the calendar, the same in every time zone. */
export interface CalendarDate extends CalendarMonth {
  readonly day: number;
}

export const CalendarDate = {
  /** The day on which a moment falls for the user. Not for texts that name a day: those may be the day before elsewhere. */
  fromDate(value: DateValue): CalendarDate {
    const date = new Date(value);
    return { day: date.getDate(), month: date.getMonth(), year: date.getFullYear() };
  },
  /** The day that a text names, such as "2024-03-05", whatever stands behind it. */
  fromText(text: string): CalendarDate {
    const [year, month, day] = text.split('T', 1)[0]!.split('-').map(Number);
    return { day: day!, month: month! - 1, year: year! };
  },
  /** "2024-03-05". */
  toText({ day, month, year }: CalendarDate): string {
    return [year, month + 1, day].map((part) => String(part).padStart(2, '0')).join('-');
  },
  /** The local midnight at its start. */
  toDate({ day, month, year }: CalendarDate): Date {
    return new Date(year, month, day);
  },
};

export function isSameMonth(a: CalendarMonth, b: CalendarMonth): boolean {
  return a.month === b.month && a.year === b.year;
}
export function isSameDay(a: CalendarDate, b: CalendarDate): boolean {
  return a.day === b.day && isSameMonth(a, b);
}

/** Takes negative numbers, too. */
export function addMonths({ month, year }: CalendarMonth, count: number): CalendarMonth {
  const { month: nextMonth, year: nextYear } = CalendarDate.fromDate(new Date(year, month + count));
  return { month: nextMonth, year: nextYear };
}
