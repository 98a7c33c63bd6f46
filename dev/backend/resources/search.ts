import { readIds, type ApiRequest, type Route } from '../api.ts';
import { plainText } from '../card-selection.ts';
import { flashcards, isOwn, studysets, toFlashcardsJson, toStudysetJson, toStudysetsJson } from '../library.ts';
import type { Studyset } from '../records.ts';

/** Which studysets the filters let through, for their own search and that of their cards. */
function fitsFilters({ account, query }: ApiRequest) {
  const languages = (query.get('languages') ?? '').split(',').filter(Boolean);
  const subjects = readIds(query, 'subjects');
  if (query.get('filter_by_subjects') === 'true') subjects.push(...(account.user['subjects'] as number[]));
  return (studyset: Studyset) =>
    !studyset.parent_studyset_id &&
    !isOwn(studyset) &&
    (!languages.length || languages.includes(String(studyset['language']))) &&
    (!subjects.length || subjects.includes(Number(studyset.subject)));
}

/** Without a text these are the recommendations. */
function searchStudysets(request: ApiRequest) {
  const { account, query } = request;
  const text = (query.get('search') ?? '').toLowerCase();
  const found = toStudysetsJson(
    account,
    studysets
      .of(account)
      .filter((studyset) => studyset.name.toLowerCase().includes(text))
      .filter(fitsFilters(request)),
  );
  const key = query.get('order_by') === 'newest' ? 'created' : 'consumer_count';
  if (query.get('order_by') !== 'relevance') found.sort((a, b) => ((a[key] as number) < (b[key] as number) ? 1 : -1));
  return { count: found.length, results: getPage(found, query) };
}

function searchFlashcards(request: ApiRequest) {
  const { account, query } = request;
  const text = (query.get('search') ?? '').toLowerCase();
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
  return { count: found.length, next: results.length ? page + 1 : null, results };
}

function getPage<Row>(rows: readonly Row[], query: URLSearchParams): Row[] {
  const quantity = query.get('only_filter_count') === 'true' ? 0 : Number(query.get('quantity') ?? 10);
  const start = (Number(query.get('page') ?? 1) - 1) * quantity;
  return rows.slice(start, start + quantity);
}

export const routes: Route[] = [
  { method: 'GET', path: 'studysets/recommendations/', answer: searchStudysets },
  { method: 'GET', path: 'studysets/search/', answer: searchStudysets },
  { method: 'GET', path: 'flashcards/flashcard_recommendations/', answer: searchFlashcards },
  { method: 'GET', path: 'users/:userId/search-flashcards/', version: '2.1', answer: searchFlashcards },
  { method: 'GET', path: 'users/:userId/search-flashcards/', version: '2.2', answer: searchFlashcards },
  {
    method: 'GET',
    path: 'ai/chat/related-topics/',
    answer: ({ account }) => ({
      results:
        account.user['language'] === 'de'
          ? ['Photosynthese', 'Kurvendiskussion', 'Weimarer Republik', 'Gedichtanalyse']
          : ['Working memory', 'Null hypothesis', 'Action potential', 'Essay structure'],
      error: null,
    }),
  },
];
