/*
 * Fills the start page with a greeting, a streak, the studysets used last, a proposal for what to
 * do next, and a feed. `lastUsed` feeds both the list of studysets and `nextAction`, so the
 * proposal concerns one of the studysets in that list or a new one. All of it is worked out anew
 * for each request.
 */
import type { Account } from '../accounts.ts';
import type { Json, Route } from '../api.ts';
import { isOwn, studysets, toStudysetsJson } from '../library.ts';
import { adsFor } from './ads.ts';

const GREETINGS = {
  de: ['Guten Morgen', 'Hallo', 'Guten Abend'],
  en: ['Good morning', 'Good afternoon', 'Good evening'],
};

function greet({ user }: Account): string {
  const greetings = String(user['language']).startsWith('de') ? GREETINGS.de : GREETINGS.en;
  const hour = new Date().getHours();
  // By the server's clock, hours 0 to 10 get the first greeting, 11 to 17 the second and later
  // ones the third.
  return `${greetings[hour < 11 ? 0 : hour < 18 ? 1 : 2]}, ${String((user['user'] as Json)['first_name'])}`;
}

const streakOf = ({ sample }: Account) => (sample && sample !== 'nora' ? 5 : 1);

/**
 * Keeps favourites and own studysets that are neither archived nor inside another, newest first.
 * Only the four that remain are turned into JSON.
 */
function lastUsed(account: Account): Json[] {
  const library = studysets
    .of(account)
    .filter((studyset) => !studyset.parent_studyset_id && !studyset['archived'])
    .filter((studyset) => studyset['is_favorite'] || isOwn(studyset))
    .toSorted((a, b) => Date.parse(String(b['last_used'])) - Date.parse(String(a['last_used'])));
  return toStudysetsJson(account, library.slice(0, 4));
}

/** The most urgent thing to do in what was used last. */
function nextAction(account: Account): Json {
  // Other people's favourites drop out here, so fewer than four may be left.
  const recent = lastUsed(account).filter((studyset) => isOwn(studyset as never));
  const offer = (action: string, studyset: Json, count: unknown) => ({
    action,
    data: { count, studyset_id: studyset['id'], studyset_name: studyset['name'] },
  });
  // Takes the first match, which is the one used most recently, among studysets with spaced
  // repetition or, if `isStarted` is false, among those without.
  const find = (key: string, isStarted = true) =>
    recent.find((studyset) => Number(studyset[key]) > 0 && Boolean(studyset['spaced_repetition']) === isStarted);
  const [due, unlearned, untouched] = [
    find('repetition_count'),
    find('unlearned_count'),
    find('flashcard_count', false),
  ];
  // The order of these lines is the order of urgency: a due card in the third studyset goes before
  // unlearned cards in the first.
  if (due) return offer('spaced_repetition_review', due, due['repetition_count']);
  if (unlearned) return offer('spaced_repetition_learn', unlearned, unlearned['unlearned_count']);
  if (untouched) return offer('spaced_repetition_start', untouched, untouched['flashcard_count']);
  // Reached when none of the three searches found anything; the newest own studyset is then
  // offered for new cards.
  if (recent[0]) return offer('create_flashcards', recent[0], 0);
  return { action: 'create_studyset', data: null };
}

export const routes: Route[] = [
  {
    method: 'GET',
    path: 'users/:userId/dashboard/welcome/',
    answer: ({ account }) => ({ title: greet(account), subtitle: '' }),
  },
  {
    method: 'GET',
    path: 'users/:userId/dashboard/streak/',
    answer: ({ account }) => {
      const days = streakOf(account);
      // `getDay` begins the week with Sunday as 0. The shift makes Monday 0 and Sunday 6.
      const today = (new Date().getDay() + 6) % 7;
      // The week's list does not reach back beyond Monday. A streak of 5 gives days 0 to 2 on a
      // Wednesday, and days 1 to 5 on a Saturday.
      const first = Math.max(0, today - days + 1);
      const week = Array.from({ length: today - first + 1 }, (_, i) => first + i);
      return { current_logged_in_streak: days, current_weekly_streak: week };
    },
  },
  {
    method: 'GET',
    path: 'users/:userId/dashboard/conditional-action-button/',
    answer: ({ account }) => nextAction(account),
  },
  { method: 'GET', path: 'users/:userId/last-used-studysets/', answer: ({ account }) => lastUsed(account) },
  {
    method: 'GET',
    path: 'feed/',
    answer: (request) => {
      const item = (id: number, category: string, ads: unknown[]) => ({
        id,
        category,
        headline: '',
        text: '',
        image: null,
        link: null,
        ads,
      });
      // The first advertisement is split off so that the news item can stand second.
      // Advertisements are numbered from 1, so the fixed id 10 stays unique only with fewer than
      // ten of them.
      const [first, ...others] = adsFor(request).map((ad, i) => item(i + 1, 'joboffer', [ad]));
      // Without advertisements the feed is empty, and the news item is left out too.
      return first ? [first, item(10, 'news', []), ...others] : [];
    },
  },
];
