import type { Account } from './accounts.ts';

const FORMER_SECONDS = 41 * 3600;
const seconds = new WeakMap<Account, number>();

/** Seconds of study so far. */
export const studyTimeOf = (account: Account): number => seconds.get(account) ?? (account.sample ? FORMER_SECONDS : 0);

export function addStudyTime(account: Account, start: string, end: string): void {
  seconds.set(account, studyTimeOf(account) + Math.round((Date.parse(end) - Date.parse(start)) / 1000));
}
