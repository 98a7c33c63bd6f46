import type { Account } from '../accounts.ts';
import { readBody, type ApiRequest, type Route } from '../api.ts';

/** Seconds of study so far. */
const seconds = new WeakMap<Account, number>();
const FORMER_SECONDS = 41 * 3600;

const total = (account: Account) => seconds.get(account) ?? (account.sample ? FORMER_SECONDS : 0);

function addTimeslot({ account, body }: ApiRequest) {
  const { start_time: start, end_time: end } = readBody(body, ['start_time', 'end_time', 'feature', 'is_mobile']);
  seconds.set(account, total(account) + Math.round((Date.parse(String(end)) - Date.parse(String(start))) / 1000));
  return { seconds_total: total(account) };
}

export const routes: Route[] = [
  {
    method: 'GET',
    path: 'users/:userId/gamification/',
    answer: ({ account }) => ({ seconds_total: total(account), seconds_total_mobile: total(account) }),
  },
  { method: 'POST', path: 'users/:userId/timeslots/', answer: addTimeslot },
  { method: 'POST', path: 'studysets/:studysetId/timeslots/', answer: addTimeslot },
];
