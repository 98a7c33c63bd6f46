/*
 * Pins the limits of the age and usage labels with a faked clock: the day before a birthday and
 * the day itself, and account ages of exactly 1 and 365 days.
 */
import { getAgeGroup, getAppUsageLabel } from './nps-survey';

describe('what the survey tells of who answers', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  it.each([
    ['2006-06-15', '2020-06-14', 'unknown'],
    ['2006-06-15', '2020-06-15', '14 - 18'],
    ['1990-12-31', '2020-12-30', '26 - 29'],
    ['1979-06-15', '2020-06-15', '41 and older'],
    ['soon', '2020-06-15', 'unknown'],
    [undefined, '2020-06-15', 'unknown'],
  ])('born on %s, on %s: %s', (birthday, today, label) => {
    // Without a zone this is noon local time, which matches getAgeGroup(), as that compares local
    // dates.
    vi.setSystemTime(`${today}T12:00`);
    expect(getAgeGroup(birthday)).toBe(label);
  });

  it.each([
    ['2020-01-01T12:00:01Z', 'I just started today.'],
    ['2020-01-01T12:00:00Z', 'Up to one week.'],
    ['2019-01-03T12:00:00Z', 'Up to one year.'],
    ['2019-01-02T12:00:00Z', 'More than one year.'],
  ])('an account since %s: %s', (dateJoined, label) => {
    vi.setSystemTime('2020-01-02T12:00:00Z');
    expect(getAppUsageLabel(dateJoined)).toBe(label);
  });
});
