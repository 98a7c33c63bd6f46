import type { Account } from './accounts.ts';

const FORMER_SECONDS = 41 * 3600;
/** Minutes of a usual week, the newest first. */
const FORMER_DAYS = [24, 41, 9, 52, 23, 31, 16];
const DAYS = { daily: 1, weekly: 7, monthly: 30 };
const seconds = new WeakMap<Account, number>();

const formerSecondsOf = ({ sample }: Account) => (sample && sample !== 'nora' ? FORMER_SECONDS : 0);

/** Seconds of study so far. */
export const studyTimeOf = (account: Account): number => seconds.get(account) ?? formerSecondsOf(account);

export function addStudyTime(account: Account, start: string, end: string): void {
  seconds.set(account, studyTimeOf(account) + Math.round((Date.parse(end) - Date.parse(start)) / 1000));
}

/** Seconds in each of the last days, weeks or months, the oldest first. */
export function studyTimesOf(account: Account, type: string, count: number): number[] {
  const days = DAYS[type as keyof typeof DAYS];
  const former = formerSecondsOf(account);
  const today = studyTimeOf(account) - former;
  const secondsOn = (daysAgo: number) => (former ? 60 * (FORMER_DAYS[daysAgo % 7] ?? 0) : 0);
  return Array.from({ length: count }, (_, i) => {
    const periodsAgo = count - 1 - i;
    const period = Array.from({ length: days }, (_, day) => secondsOn(periodsAgo * days + day));
    return period.reduce((sum, value) => sum + value, periodsAgo ? 0 : today);
  });
}
