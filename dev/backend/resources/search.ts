import { readIds, type ApiRequest, type Route } from '../api.ts';
import { flashcards, studysets, toStudysetJson } from '../library.ts';
import { Contribution } from '../records.ts';

/** Without a text these are the recommendations. */
function searchStudysets({ account, query }: ApiRequest) {
  const text = (query.get('search') ?? '').toLowerCase();
  const languages = (query.get('languages') ?? '').split(',').filter(Boolean);
  const subjects = readIds(query, 'subjects');
  const found = studysets
    .of(account)
    .filter(
      (studyset) =>
        !studyset.parent_studyset_id &&
        studyset.contribution_group === Contribution.CONSUMER &&
        studyset.name.toLowerCase().includes(text) &&
        (!languages.length || languages.includes(String(studyset['language']))) &&
        (!subjects.length || subjects.includes(Number(studyset.subject))),
    );
  return { count: found.length, results: getPage(found, query).map((studyset) => toStudysetJson(account, studyset)) };
}

function searchFlashcards({ account, query }: ApiRequest) {
  const text = (query.get('search') ?? '').toLowerCase();
  const found = flashcards
    .of(account)
    .filter(
      (card) =>
        card.creator !== account.id &&
        [...card.question_html, ...card.answer_html].some((entry) => entry.text.toLowerCase().includes(text)),
    );
  const results = getPage(found, query).map((card) => {
    const origin = toStudysetJson(account, studysets.find(account, card.studysets.at(-1)));
    return {
      ...card,
      original_studyset_id: origin['id'],
      original_studyset_name: origin['name'],
      original_studyset_subject_id: origin['subject'],
      original_studyset_consumer_count: origin['consumer_count'],
      original_studyset_flashcard_count: origin['flashcard_count'],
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
