/*
 * Checks the date helpers in fixed time zones, because most of them depend on the local day.
 * Berlin is the default, and New York stands for places west of UTC. Texts without an offset are
 * read as local time, those ending in Z as UTC.
 */
import {
  calendarDaysBetween,
  compareDatesNewestFirst,
  daysToMs,
  formatDurationShort,
  localizedWeekdayNames,
  nextQuarterHour,
  toMidnightDateString,
  toWallClockString,
} from './dates';

beforeEach(() => vi.stubEnv('TZ', 'Europe/Berlin'));
afterEach(() => {
  vi.unstubAllEnvs();
  vi.useRealTimers();
});

// In Berlin the clocks go forward on 30 March 2025. Its two midnights lie 23 hours apart, so whole
// spans of 24 hours would count 0 days instead of 1.
it.each([
  ['tomorrow noon, seen this evening', '2025-05-08T12:00', '2025-05-07T22:00', 1],
  ['yesterday', '2025-05-06T23:59', '2025-05-07T00:00', -1],
  ['tomorrow, across the night of 23 hours', '2025-03-31T00:00', '2025-03-30T00:00', 1],
])('counts the days until %s', (_, date, reference, days) => {
  // Makes sure that the stubbed time zone is in force: Berlin in summer is two hours ahead of UTC.
  expect(new Date('2025-03-31T00:00').getTimezoneOffset()).toBe(-120);
  expect(calendarDaysBetween(date, reference)).toBe(days);
});

it('takes a day without a time for that day, also west of Greenwich', () => {
  vi.stubEnv('TZ', 'America/New_York');
  // JavaScript reads a bare date as midnight UTC, which in New York is 20:00 on 7 May. Taken that
  // way, the difference would be 0.
  expect(calendarDaysBetween('2025-05-08', '2025-05-07T22:00')).toBe(1);
  expect(toMidnightDateString('2025-05-08')).toBe('2025-05-08T00:00:00.000Z');
});

it.each([
  ['2025-05-07T00:30', '2025-05-07T00:00:00.000Z'],
  ['2025-05-07T23:30', '2025-05-07T00:00:00.000Z'],
  [null, null],
])('writes the local day of %s', (date, text) => {
  expect(toMidnightDateString(date)).toBe(text);
});

// The result carries the local clock time under a Z. 02:30 UTC on 2 May is 22:30 on 1 May in New
// York, four hours behind. Midnight UTC given as text counts as a plain day and is not shifted.
it.each([
  ['a day', '2025-05-01', '2025-05-01T00:00:00.000Z'],
  ['a day as the backend has it', '2025-05-01T00:00:00Z', '2025-05-01T00:00:00.000Z'],
  ['what a picker tells', '2025-05-01T20:00:00', '2025-05-01T20:00:00.000Z'],
  ['a moment', '2025-05-02T02:30:00Z', '2025-05-01T22:30:00.000Z'],
  ['midnight on the clock', new Date('2025-05-01T04:00:00Z'), '2025-05-01T00:00:00.000Z'],
])('west of UTC %s stays the day that the user means', (_, date, text) => {
  vi.stubEnv('TZ', 'America/New_York');
  expect(toWallClockString(date)).toBe(text);
});

// A time exactly on a quarter stays as it is, while one millisecond past 23:59:59 already leads
// into the next day.
it.each([
  ['2025-05-07T10:07:30.500Z', '2025-05-07T10:15:00.000Z'],
  ['2025-05-07T10:15:00.000Z', '2025-05-07T10:15:00.000Z'],
  ['2025-05-07T23:59:59.001Z', '2025-05-08T00:00:00.000Z'],
])('the quarter of an hour after %s', (now, quarter) => {
  vi.useFakeTimers({ now: new Date(now) });
  expect(nextQuarterHour().toISOString()).toBe(quarter);
});

it('sorts the newest first and missing dates last', () => {
  const dates = ['2024-01-01', undefined, '2025-01-01'].map((date) => ({ date }));
  expect(dates.sort((a, b) => compareDatesNewestFirst(a.date, b.date)).map(({ date }) => date)).toEqual([
    '2025-01-01',
    '2024-01-01',
    undefined,
  ]);
});

it('formats durations and weekdays, and cuts days to whole hours', () => {
  // The unit is chosen before rounding: 3599 s is still below an hour, and its 59.98 minutes show
  // as 60.0.
  expect([59, 90, 3599, 5400].map(formatDurationShort)).toEqual(['59 s', '1.5 m', '60.0 m', '1.5 h']);
  expect(localizedWeekdayNames('de')).toEqual(['Mo', 'Di', 'Mi', 'Do', 'Fr', 'Sa', 'So']);
  // 1.5 days are 36 hours; 0.01 days are 0.24 hours, which leaves no whole hour.
  expect([1.5, 0.01].map(daysToMs)).toEqual([129_600_000, 0]);
});
