/*
 * Serves generated exercises page by page and remembers how an account has rated them. The rating
 * is all that is stored: an exercise's content follows from its number through `makeExercise`, and
 * its id is the key to its rating. The list is filtered by rating and cut to a page as bare
 * numbers, and only what is left is built into JSON. `rate` writes to `ratings`, and `stateOf`
 * reads it for the next request.
 */
import type { Account } from '../accounts.ts';
import { ApiError, readBody, type ApiRequest, type Json, type Route } from '../api.ts';
import { EXERCISE_KINDS, makeExercise } from '../content/exercises.ts';
import { STUDYSETS } from '../content/studysets.ts';
import { studysets } from '../library.ts';
import { FeedbackState } from '../records.ts';
import { addressOf } from '../storage.ts';

const PATH = 'studysets/:studysetId/textbook-exercises/';
/**
 * `rate` takes only the exercise id from this path; textbook and chapter play no part in where a
 * rating is kept.
 */
const IN_CHAPTER = 'textbooks/:textbookId/textbook-chapters/:chapterId/textbook-exercises/:exerciseId/';

/** Where the exercises of all studysets stand. */
const TEXTBOOK = {
  textbook_id: 1,
  textbook_title: 'Analysis: Grundlagen',
  chapter_number: 1,
  chapter_title: 'Warming up',
};

/** How the account has rated exercises, in studysets and chapters alike. */
const ratings = new WeakMap<Account, Map<number, number>>();

/**
 * An account that has rated nothing and an exercise without a rating both come out as unrated.
 */
const stateOf = (account: Account, id: number): number => ratings.get(account)?.get(id) ?? FeedbackState.UNRATED;

/** Its `number` counts from 1 within the studyset or chapter. */
export function toExerciseJson(request: ApiRequest, id: number, number: number, textbook: Json): Json {
  // `makeExercise` is called with a number that counts from 0. An exercise without a title is
  // called after its kind. The fields named here stay out of `exercise`, so they reach the client
  // only in the form given below.
  const { picture, hint, solutions, kind, title = kind, ...exercise } = makeExercise(number - 1);
  // The image shares the id of its exercise, which ties the `localid` in the question to the entry
  // in the list of images. Without a picture there is no such tag, and both image lists are empty.
  const image = picture && { id, localID: id, presigned_url: addressOf(request, `${picture}.svg`) };
  return {
    ...exercise,
    id,
    title: `Aufgabe ${number}: ${title}`,
    question: `<p>${exercise.question}</p>${image ? `<img localid="${id}">` : ''}`,
    hints: [hint],
    solutions: solutions.map((solution_steps) => ({ solution_steps })),
    state: stateOf(request.account, id),
    original_studyset_id: null,
    // Every fourth stands in a second book, too
    textbooks: [
      { page_number: 10 + (number >> 2), ...textbook },
      ...(number % 4 ? [] : [{ textbook_id: 9, textbook_title: 'Analysis: A short course', section: '2.1' }]),
    ],
    textbook_exercise_image_ids: image ? [id] : [],
    textbook_exercise_images: image ? [image] : [],
    tags: [],
  };
}

/**
 * Pages count from 1: page 2 with a quantity of 10 gives rows 10 to 19, counted from 0. If either
 * parameter is missing, the page is empty.
 */
export function toPage<Row>(rows: readonly Row[], query: URLSearchParams): Row[] {
  const quantity = Number(query.get('quantity'));
  const start = (Number(query.get('page')) - 1) * quantity;
  return rows.slice(start, start + quantity);
}

/** The ids are beyond those in textbooks. */
const toId = (studysetId: number, number: number) => 9_000_000 + studysetId * 1000 + number;
/**
 * Studyset 12 and kind 3 give 123. There is room for ten kinds; with more, the tags of
 * neighbouring studysets would share ids.
 */
const toTagId = (studysetId: number, kind: number) => studysetId * 10 + kind;

/**
 * A studyset that `STUDYSETS` does not list has no exercises.
 */
const numbersOf = (studysetId: number): number[] =>
  Array.from({ length: STUDYSETS.find(({ id }) => id === studysetId)?.exercises ?? 0 }, (_, i) => i + 1);

/**
 * The kinds take turns, so with four of them exercise 6 has the kind (6 - 1) % 4 = 1. The list
 * route tags its exercises by the same rule, and the two have to stay in step. Kinds without an
 * exercise are left out.
 */
export function exerciseTagsOf(studysetId: number): Json[] {
  const numbers = numbersOf(studysetId);
  return EXERCISE_KINDS.map((name, i) => ({
    id: toTagId(studysetId, i),
    name,
    colour: i,
    creator: null,
    flashcards_count: numbers.filter((number) => (number - 1) % EXERCISE_KINDS.length === i).length,
  })).filter((tag) => tag.flashcards_count);
}

function rate({ account, params, body }: ApiRequest): void {
  const id = Number(params['exerciseId']);
  // `set` returns the map, so one expression creates it if needed, adds the rating and stores it
  // again.
  ratings.set(account, (ratings.get(account) ?? new Map()).set(id, Number(readBody(body, ['state']).state)));
}

export const routes: Route[] = [
  {
    method: 'GET',
    path: PATH,
    version: '2.1',
    answer: (request) => {
      const { account, params, query } = request;
      const { id: studysetId } = studysets.find(account, params['studysetId']);
      // Ratings are listed with commas between them. Without the parameter the list holds one
      // empty string, which matches no rating, so nothing is found.
      const states = (query.get('user_state') ?? '').split(',');
      const found = numbersOf(studysetId).filter((number) =>
        states.includes(String(stateOf(account, toId(studysetId, number)))),
      );
      // The studyset and the tags come after the spread, because they replace the `null` and the
      // empty list set there.
      const results = toPage(found, query).map((number) => ({
        ...toExerciseJson(request, toId(studysetId, number), number, TEXTBOOK),
        original_studyset_id: studysetId,
        tags: [toTagId(studysetId, (number - 1) % EXERCISE_KINDS.length)],
      }));
      // `count` is the number before paging, from which a client can tell how many pages there
      // are.
      return { results, count: found.length };
    },
  },
  {
    method: 'PATCH',
    path: `${PATH}:exerciseId/`,
    version: '2.1',
    answer: (request) => {
      studysets.find(request.account, request.params['studysetId']);
      // Ids in studysets begin above `toId(0, 0)`, which is 9,000,000; a smaller one belongs to a
      // textbook.
      if (Number(request.params['exerciseId']) < toId(0, 0)) throw new ApiError(404, { detail: 'Not found.' });
      rate(request);
    },
  },
  { method: 'PATCH', path: IN_CHAPTER, version: '2.1', answer: rate },
];
