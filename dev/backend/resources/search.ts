/*
 * Searches other people's studysets and their flashcards, and suggests names while the user types.
 * Both searches demand the captcha parameters, share fitsFilters for deciding which studysets
 * count, and cut their results with getPage. A search for studysets also writes its text to the
 * account's history, which suggest reads and the DELETE route shortens.
 */
import type { Account } from '../accounts.ts';
import { ClientMistake, readIds, type ApiRequest, type Json, type Route } from '../api.ts';
import { plainText } from '../card-selection.ts';
import { personId } from '../content/people.ts';
import { flashcards, isOwn, studysets, toFlashcardsJson, toStudysetJson, toStudysetsJson } from '../library.ts';
import type { Studyset } from '../records.ts';
import { Table } from '../table.ts';

/** Where those live and study whose studysets are found. */
const PROFILES: Readonly<Record<number, Json>> = {
  [personId('lea')]: { state_name: 'Bayern', university: 'University of Leeds', studyfield_name: 'Psychology' },
  [personId('jonas')]: { state_name: 'Nordrhein-Westfalen', university: 'Universität zu Köln' },
};
/** By the parameter that filters by it: what creator and user must have in common. */
const PROFILE_FILTERS = {
  filter_by_university: 'university',
  filter_by_studyfield: 'studyfield_name',
  filter_by_course: 'course_of_studies',
  filter_by_state: 'state_name',
};

/** The newest first. */
const history = new Table(({ user }: Account) =>
  (user['language'] === 'de' ? ['Photosynthese', 'Weimarer Republik'] : ['memory', 'hypothesis tests']).map(
    (text, id) => ({ id, text }),
  ),
);

/**
 * Forgetting the text first moves a repeated search to the front instead of listing it twice. The
 * new id is one above the highest that is left: rows 0 and 1 lead to 2, and an empty history to 1.
 * The unshift changes the table's own array, so it relies on getting that and not a copy.
 */
function remember(account: Account, text: string): void {
  forget(account, text);
  const rows = history.of(account);
  rows.unshift({ id: Math.max(0, ...rows.map(({ id }) => id)) + 1, text });
}
/**
 * Only the exact text matches, including its case. Null, from a request without a keyword, matches
 * no row and removes nothing.
 */
function forget(account: Account, text: string | null): void {
  const found = history.of(account).filter((row) => row.text === text);
  history.remove(
    account,
    found.map(({ id }) => id),
  );
}

/**
 * An empty text suggests no names but returns the whole history, since every string includes the
 * empty one. Duplicate names are dropped before the cut to ten, so they take up no places.
 */
function suggest({ account, query }: ApiRequest) {
  const text = (query.get('search') ?? '').toLowerCase();
  const names = studysets
    .of(account)
    .filter((studyset) => !isOwn(studyset) && !studyset.parent_studyset_id)
    .map(({ name }) => name)
    .filter((name) => text && name.toLowerCase().includes(text));
  return {
    names: [...new Set(names)].slice(0, 10),
    search_history: history.of(account).flatMap((row) => (row.text.toLowerCase().includes(text) ? row.text : [])),
  };
}

/** Which studysets the filters let through, for their own search and that of their cards. */
function fitsFilters({ account, query }: ApiRequest) {
  // Splitting an empty string yields one empty entry, which would count as a language that no
  // studyset has; filter(Boolean) drops it.
  const languages = (query.get('languages') ?? '').split(',').filter(Boolean);
  const subjects = readIds(query, 'subjects');
  const profileKeys = Object.entries(PROFILE_FILTERS).flatMap(([name, key]) => (query.get(name) === 'true' ? key : []));
  // The user's own subjects join those of the query, so a studyset needs to match just one of them
  // all.
  if (query.get('filter_by_subjects') === 'true') subjects.push(...(account.user['subjects'] as number[]));
  // A filter that is not set lets everything through, while those that are set must all fit. For
  // the profile filters, the creator's value must equal the user's own.
  return (studyset: Studyset) =>
    !studyset.parent_studyset_id &&
    !isOwn(studyset) &&
    (!languages.length || languages.includes(String(studyset['language']))) &&
    (!subjects.length || subjects.includes(Number(studyset.subject))) &&
    profileKeys.every((key) => PROFILES[Number(studyset['creator_id'])]?.[key] === account.user[key]);
}

/** Without a text these are the recommendations. */
function searchStudysets(request: ApiRequest) {
  const { account, query } = request;
  checkCaptcha(query);
  const search = query.get('search') ?? '';
  const isCount = query.get('only_filter_count') === 'true';
  // Requests that only want the count leave no trace in the history, nor do those without a text.
  if (search && !isCount) remember(account, search);
  const text = search.toLowerCase();
  const found = toStudysetsJson(
    account,
    studysets
      .of(account)
      .filter((studyset) => studyset.name.toLowerCase().includes(text))
      .filter(fitsFilters(request)),
  );
  const key = query.get('order_by') === 'newest' ? 'created' : 'consumer_count';
  // Sorts in descending order, by creation or else by number of consumers. For relevance the order
  // of the table stays.
  if (query.get('order_by') !== 'relevance') found.sort((a, b) => ((a[key] as number) < (b[key] as number) ? 1 : -1));
  return isCount ? { count: found.length } : { count: found.length, results: getPage(found, query) };
}

/** Without a key for the captcha the client has no token, but says so. */
function checkCaptcha(query: URLSearchParams): void {
  if (!query.has('recaptcha') || !query.has('recaptcha_action'))
    throw new ClientMistake(400, 'A search needs a captcha token');
}

function searchFlashcards(request: ApiRequest) {
  const { account, query } = request;
  checkCaptcha(query);
  const text = (query.get('search') ?? '').toLowerCase();
  // The filters apply to studysets, so those that pass are gathered first; a card is then found if
  // its original studyset is among them and its plain text contains the search. Cards without an
  // original studyset are looked up as 0.
  const origins = new Map(
    studysets
      .of(account)
      .filter(fitsFilters(request))
      .map((studyset) => [studyset.id, studyset]),
  );
  const found = flashcards
    .of(account)
    .filter((card) => origins.has(card.original_studyset_id ?? 0) && plainText(card).toLowerCase().includes(text));
  const results = getPage(found, query).flatMap((card) => {
    const origin = origins.get(card.original_studyset_id ?? 0);
    if (!origin) return [];
    const { flashcard_count, consumer_count } = toStudysetJson(account, origin);
    return {
      ...toFlashcardsJson(request, [card], origin)[0],
      original_studyset_name: origin.name,
      original_studyset_subject_id: origin.subject,
      original_studyset_consumer_count: consumer_count,
      original_studyset_flashcard_count: flashcard_count,
    };
  });
  const page = Number(query.get('page') ?? 1);
  // A page with results always names a next one, even if that turns out empty. With 12 cards and a
  // quantity of 10, page 2 holds two cards and points to page 3, which is empty and ends the
  // paging with null.
  return { count: found.length, next: results.length ? page + 1 : null, results };
}

/**
 * Pages count from 1: page 3 with a quantity of 10 covers rows 20 to 29. If only the count is
 * wanted, the quantity is 0 and the slice empty.
 */
function getPage<Row>(rows: readonly Row[], query: URLSearchParams): Row[] {
  const quantity = query.get('only_filter_count') === 'true' ? 0 : Number(query.get('quantity') ?? 10);
  const start = (Number(query.get('page') ?? 1) - 1) * quantity;
  return rows.slice(start, start + quantity);
}

export const routes: Route[] = [
  { method: 'GET', path: 'studysets/completion-suggestions/', answer: suggest },
  {
    method: 'DELETE',
    path: 'studysets/search-history/',
    answer: ({ account, query }) => forget(account, query.get('keyword')),
  },
  { method: 'GET', path: 'studysets/recommendations/', answer: searchStudysets },
  { method: 'GET', path: 'studysets/search/', answer: searchStudysets },
  { method: 'GET', path: 'flashcards/flashcard_recommendations/', answer: searchFlashcards },
  { method: 'GET', path: 'users/:userId/search-flashcards/', version: '2.1', answer: searchFlashcards },
  { method: 'GET', path: 'users/:userId/search-flashcards/', version: '2.2', answer: searchFlashcards },
];
