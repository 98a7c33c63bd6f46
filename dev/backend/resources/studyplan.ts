/*
 * Serves the dated events of a study plan: listing one year, adding, changing and deleting. Both
 * writing routes send their body through toValues, which checks the date and brings it into the
 * form YYYY-MM-DD. The year filter of the listing relies on that form, because it compares the
 * start of the date as text. Two samples start with events around today, and other accounts start
 * empty.
 */
import { ApiError, readBody, type Json, type Route } from '../api.ts';
import { studysets } from '../library.ts';
import { daysFromNow } from '../records.ts';
import { Table } from '../table.ts';

const PATH = 'studyplan-events/';
const KEYS = ['name', 'date', 'reminder_days', 'reminder_time'] as const;

interface StudyplanEvent extends Json {
  readonly id: number;
  readonly date: string;
}

/**
 * Without reminder days there is no reminder time either: [] gives null, and [1, 3] gives
 * 09:00:00.
 */
const event = (id: number, date: string, name: string, studyset_id: number | null, reminder_days: number[] = []) => ({
  id,
  name,
  date: date.slice(0, 10),
  created: daysFromNow(-20),
  reminder_days,
  reminder_time: reminder_days.length ? '09:00:00' : null,
  studyset_id,
});
const inDays = daysFromNow;
/** The month of today has this one, too. */
const otherDay = () => inDays(new Date().getDate() > 15 ? -4 : 4);
const nextYear = () => `${new Date().getFullYear() + 1}-01-15`;

const events = new Table<StudyplanEvent>(({ sample }) => {
  if (sample === 'mia')
    return [
      event(1, inDays(0), 'Ableitungen wiederholen', 10, [1, 3]),
      event(2, otherDay(), 'Lerngruppe Biologie', 20, [5]),
      event(3, inDays(24), 'Abitur Mathe', 10),
      event(4, inDays(31), 'Abitur Biologie', 20),
      event(5, nextYear(), 'Führerschein: Prüfung', 170),
    ];
  if (sample === 'oliver')
    return [
      event(1, inDays(0), 'Revise hypothesis tests', 110, [2, 4]),
      event(2, otherDay(), 'Study group: memory', 120),
      event(3, inDays(17), 'Statistics exam', 110),
    ];
  return [];
});

/** The client writes 2024-3-5, and all answers say 2024-03-05. */
function toValues(account: Parameters<typeof studysets.find>[0], body: Json): Json & { date: string } {
  const { date, ...values } = readBody(body, KEYS, ['studyset_id']);
  const [year = '', month = '', day = ''] = String(date).split('-');
  // With fewer than two hyphens the day stays empty, so "2024-03" is refused just as "5.3.2024"
  // is.
  if (!/^\d{4}$/.test(year) || !day) throw new ApiError(400, { date: ['This is no date.'] });
  // An event may stand without a studyset: null or 0 skips the lookup.
  if (values.studyset_id) studysets.find(account, Number(values.studyset_id));
  return { studyset_id: null, ...values, date: `${year}-${month.padStart(2, '0')}-${day.padStart(2, '0')}` };
}

export const routes: Route[] = [
  {
    method: 'GET',
    path: PATH,
    answer: ({ account, query }) => {
      const ids = studysets.of(account).map(({ id }) => id);
      // The stored events stay as they are. Only in the answer does a studyset_id become null when
      // the account has no such studyset. A query without a year looks for "null-", which fits no
      // date that toValues made.
      return events
        .of(account)
        .filter(({ date }) => date.startsWith(`${query.get('year')}-`))
        .map((event) => ({ ...event, studyset_id: ids.find((id) => id === event['studyset_id']) ?? null }));
    },
  },
  {
    method: 'POST',
    path: PATH,
    // toValues runs before add, so a refused date stores nothing.
    answer: ({ account, body }) => events.add(account, { id: 0, created: daysFromNow(0), ...toValues(account, body) }),
  },
  {
    method: 'PATCH',
    path: `${PATH}:eventId/`,
    // Both the lookup and the check of the body come before the assignment, so an error in either
    // leaves the event unchanged.
    answer: ({ account, params, body }) =>
      Object.assign(events.find(account, params['eventId']), toValues(account, body)),
  },
  {
    method: 'DELETE',
    path: `${PATH}:eventId/`,
    answer: ({ account, params }) => events.remove(account, [events.find(account, params['eventId']).id]),
  },
];
