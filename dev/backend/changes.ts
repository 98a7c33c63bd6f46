// What changed when, for a phone that asks what is new since its last visit.
import type { Account } from './accounts.ts';

const changes = new WeakMap<object, number>();
const departures = new WeakMap<
  Account,
  { readonly cardId: number; readonly studysetId: number; readonly time: number }[]
>();

/** Changes a row, or notes that it has been changed. */
export function noteChange<Row extends object, Values extends object>(row: Row, values?: Values): Row & Values {
  changes.set(row, Date.now());
  return Object.assign(row, values);
}

export const hasChangedSince = (row: object, time: number): boolean => (changes.get(row) ?? 0) >= time;

export function noteDeparture(account: Account, cardId: number, studysetId: number): void {
  const list = departures.get(account) ?? [];
  departures.set(account, list);
  list.push({ cardId, studysetId, time: Date.now() });
}

/** Cards that have left a studyset since then. */
export const departedSince = (account: Account, studysetId: number, time: number): number[] =>
  (departures.get(account) ?? []).flatMap((row) =>
    row.studysetId === studysetId && row.time >= time ? [row.cardId] : [],
  );
