export enum DurationMs {
  MONTH_30_DAYS = 2_592_000_000,
  WEEK = 604_800_000,
  DAY = 86_400_000,
  HOUR = 3_600_000,
  MINUTE = 60_000,
  SECOND = 1000,
}

export enum DurationSeconds {
  MONTH_30_DAYS = 2_592_000,
  WEEK = 604_800,
  DAY = 86_400,
  HOUR = 3600,
  MINUTE = 60,
}

/** A moment as a date, as the text that the backend sends, or in milliseconds since 1970. */
export type DateValue = Date | string | number;
type MaybeDateValue = DateValue | null | undefined;

export function secondsToMs(seconds: number): number {
  return seconds * DurationMs.SECOND;
}
export function minutesToMs(minutes: number): number {
  return minutes * DurationMs.MINUTE;
}
/** In whole hours, rounded down. */
export function daysToMs(days: number): number {
  return Math.floor(24 * days) * DurationMs.HOUR;
}
/** Months of 30 days. */
export function monthsToMs(months: number): number {
  return daysToMs(30 * months);
}
export function msToSeconds(milliseconds: number): number {
  return milliseconds / DurationMs.SECOND;
}

export function millisecondsSince(date: DateValue): number {
  return Date.now() - new Date(date).getTime();
}
export function secondsSince(date: DateValue): number {
  return msToSeconds(millisecondsSince(date));
}
export function hoursHavePassedSince(time: number, hours: number): boolean {
  return time + hours * DurationMs.HOUR < Date.now();
}
export function minutesHavePassedSince(time: number, minutes: number): boolean {
  return time + minutesToMs(minutes) < Date.now();
}
export function isInFuture(date: DateValue): boolean {
  return millisecondsSince(date) < 0;
}

/** Whole days on the calendar, whatever the time of day: 1 for tomorrow, -1 for yesterday. */
export function calendarDaysBetween(date: DateValue, reference: DateValue = new Date()): number {
  return (utcMidnight(date) - utcMidnight(reference)) / DurationMs.DAY;
}

/** Periods of 24 hours between two moments, rounded up, whichever comes first. */
export function getDayDifference(date: DateValue, reference: DateValue = new Date()): number {
  const difference = new Date(date).getTime() - new Date(reference).getTime();
  return Math.ceil(Math.abs(difference) / DurationMs.DAY);
}

/** The next full quarter of an hour; now when it is one. */
export function nextQuarterHour(): Date {
  // Every time zone is whole quarters away from UTC
  const quarter = 15 * DurationMs.MINUTE;
  return new Date(Math.ceil(Date.now() / quarter) * quarter);
}

/** The day in numbers, ordered as the device's language has it. */
export function formatLocaleDate(date: Date): string {
  const format = { year: 'numeric', month: '2-digit', day: '2-digit' } as const;
  return new Intl.DateTimeFormat([navigator.language, 'en'], format).format(date);
}

/** "07:05", in local time. */
export function formatHoursMinutes(date: Date): string {
  return date.toTimeString().slice(0, 5);
}

/** "7:05 AM" or "07:05", as the locale writes it. */
export function formatTimeOfDay(hour: number, minute: number, locale: string): string {
  const date = new Date();
  date.setHours(hour, minute);
  return date.toLocaleTimeString(locale, { hour: 'numeric', minute: 'numeric' });
}

/** "59 s", "1.5 m" or "1.5 h". */
export function formatDurationShort(seconds: number): string {
  if (seconds < DurationSeconds.MINUTE) return `${seconds} s`;
  if (seconds < DurationSeconds.HOUR) return `${(seconds / DurationSeconds.MINUTE).toFixed(1)} m`;
  return `${(seconds / DurationSeconds.HOUR).toFixed(1)} h`;
}

/** From Monday to Sunday. */
export function localizedWeekdayNames(
  locale: string,
  weekday: Intl.DateTimeFormatOptions['weekday'] = 'short',
): string[] {
  const format = new Intl.DateTimeFormat(locale, { weekday, timeZone: 'UTC' });
  const monday = Date.UTC(2024, 0, 1);
  return Array.from({ length: 7 }, (_, day) => format.format(monday + day * DurationMs.DAY));
}

/** The date on the user's calendar as the backend wants days: "2025-05-07T00:00:00.000Z". */
export function toMidnightDateString<Default extends string | null = null>(
  date: MaybeDateValue,
  defaultValue: Default = null as Default,
): string | Default {
  return date === null || date === undefined ? defaultValue : new Date(utcMidnight(date)).toISOString();
}

/** A day alone, or with midnight in UTC behind it, as the backend has days. */
const WrittenDay = /^(\d{4}-\d\d-\d\d)(T00:00(:00(\.0+)?)?(Z|\+00:00))?$/;

/**
 * What calendar and clock of the user show, written as if it were UTC: "2025-05-07T20:15:00.000Z" for a quarter past
 * eight in the evening. For pickers, which ignore time zones. A text that names a day keeps that day everywhere.
 */
export function toWallClockString(date: DateValue): string {
  const day = WrittenDay.exec(String(date))?.[1];
  if (day) return `${day}T00:00:00.000Z`;
  const local = new Date(date);
  return new Date(local.getTime() - minutesToMs(local.getTimezoneOffset())).toISOString();
}

export function isInvalidDate(value: unknown): boolean {
  return Number.isNaN(Date.parse(String(value)));
}

/** For choosing one; this year is always among them. */
export function getYearValues({
  yearsIntoPast,
  yearsIntoFuture,
}: {
  yearsIntoPast: number;
  yearsIntoFuture: number;
}): number[] {
  const first = new Date().getFullYear() - Math.max(yearsIntoPast, 0);
  const last = new Date().getFullYear() + Math.max(yearsIntoFuture, 0);
  return Array.from({ length: last - first + 1 }, (_, index) => first + index);
}

/** For sorting; missing dates come last. */
export function compareDatesNewestFirst(a: MaybeDateValue, b: MaybeDateValue): number {
  return timeOrOldest(b) - timeOrOldest(a);
}

function timeOrOldest(date: MaybeDateValue): number {
  return date === null || date === undefined ? Number.MIN_SAFE_INTEGER : new Date(date).getTime();
}

/** Midnight in UTC of the day that the local calendar shows. Unlike local midnights these lie whole days apart. */
function utcMidnight(date: DateValue): number {
  // A day without a time, as of an exam, is that day everywhere; alone it would be the day before in America
  const isDay = typeof date === 'string' && /^\d{4}-\d\d-\d\d$/.test(date);
  const local = new Date(isDay ? `${date}T00:00` : date);
  return Date.UTC(local.getFullYear(), local.getMonth(), local.getDate());
}
