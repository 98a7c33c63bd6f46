/*
 * Lists and records the results of quizzes. The histories of all studysets of an account share one
 * table, so reading filters by the studyset in the path and writing stores its id, which toJson
 * strips from the answers again.
 */
import { readBody, without, type Json, type Route } from '../api.ts';
import { studysets } from '../library.ts';
import { daysFromNow } from '../records.ts';
import { Table } from '../table.ts';
import { toPage } from './exercises.ts';

const PATH = 'studysets/:studysetId/quiz-histories/';

interface QuizHistory extends Json {
  readonly id: number;
  readonly studysetId: number;
}

const quizHistories = new Table<QuizHistory>(() => [
  {
    id: 1,
    studysetId: 10,
    score: 72,
    change_state: null,
    created_at: daysFromNow(-4),
    settings_data: {
      number_of_flashcards: 25,
      rating: ['bad', 'medium', 'good', 'unrated'],
      question_types: ['type_answer', 'multiple_choice'],
      tags: [],
      created_by: 'all',
    },
  },
]);

const toJson = (history: QuizHistory): Json => without(history, 'studysetId');

export const routes: Route[] = [
  {
    method: 'GET',
    path: PATH,
    answer: ({ account, params, query }) => {
      const { id } = studysets.find(account, params['studysetId']);
      const found = quizHistories.of(account).filter(({ studysetId }) => studysetId === id);
      // Reversing comes before paging, so that the first page starts from the end of the table.
      // The count covers all histories of the studyset, not just this page.
      return { results: toPage(found.toReversed(), query).map(toJson), count: found.length };
    },
  },
  {
    method: 'POST',
    path: PATH,
    answer: ({ account, params, body }) => {
      const values = readBody(body, ['score', 'settings_data']);
      const { id: studysetId } = studysets.find(account, params['studysetId']);
      const created_at = daysFromNow(0);
      // The id of 0 is only passed in to complete the row.
      return toJson(quizHistories.add(account, { id: 0, studysetId, change_state: null, created_at, ...values }));
    },
  },
];
