/*
 * Resets the spaced repetition of a studyset or moves it on by a day. Both routes go through the
 * cards and change them with noteChange. Time itself cannot be moved, so fast-forwarding sets each
 * due date back by 24 hours instead.
 */
import { ApiError, type Route } from '../api.ts';
import { noteChange } from '../changes.ts';
import { cardsIn, studysets, toStudysetJson } from '../library.ts';

const oneDayBefore = (time: string) => new Date(Date.parse(time) - 86_400_000).toISOString();

export const routes: Route[] = [
  {
    method: 'DELETE',
    path: 'studysets/:studysetId/spaced-repetition-progress/',
    answer: ({ account, params }) => {
      const studyset = studysets.find(account, params['studysetId']);
      for (const card of cardsIn(account, studyset.id)) noteChange(card, { spaced_repetition: null });
      studyset['last_repetition_session'] = null;
    },
  },
  {
    method: 'GET',
    path: 'studysets/:studysetId/spaced-repetition-review-fast-forward/',
    answer: ({ account, params }) => {
      const studyset = studysets.find(account, params['studysetId']);
      // Keeps only cards with a next repetition, and carries that date along.
      const learned = cardsIn(account, studyset.id).flatMap((card) => {
        const { spaced_repetition: repetition } = card;
        return repetition?.next_repetition ? [{ card, repetition, next: repetition.next_repetition }] : [];
      });
      if (!learned.length) throw new ApiError(404, { detail: 'There is nothing to repeat.' });
      for (const { card, repetition, next } of learned)
        noteChange(card, { spaced_repetition: { ...repetition, next_repetition: oneDayBefore(next) } });
      // Read after the loop, so that these figures are taken once the dates have moved.
      const { next_repetition, repetition_count } = toStudysetJson(account, studyset);
      return { detail: 'A day has passed.', next_repetition, repetition_count };
    },
  },
];
