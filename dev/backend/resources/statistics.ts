/*
 * Serves the learning progress and study times for the app's charts. The progress over time is not
 * recorded but derived from the present states of the cards, while the times come from
 * studyTimesOf.
 */
import type { Route } from '../api.ts';
import { flashcards, isOwn, studysets } from '../library.ts';
import { FeedbackState } from '../records.ts';
import { studyTimesOf } from '../study-time.ts';

export const routes: Route[] = [
  {
    method: 'GET',
    path: 'users/:userId/statistics/flashcards_progress/',
    answer: ({ account, query }) => {
      const points = Number(query.get('data_points'));
      const own = new Set(studysets.of(account).flatMap((studyset) => (isOwn(studyset) ? [studyset.id] : [])));
      // A card counts once, even if it lies in several of the account's own studysets.
      const cards = flashcards.of(account).filter((card) => card.studysets.some((id) => own.has(id)));
      const count = (state: number) => cards.filter((card) => card.state === state).length;
      const [bad, medium, good] = [count(FeedbackState.BAD), count(FeedbackState.MEDIUM), count(FeedbackState.GOOD)];
      // What is known today was unclear once
      return Array.from({ length: points }, (_, i) => {
        // The share rises to 1, so the last point shows today's real counts. With 2 bad, 4 medium
        // and 10 good cards and two points, the first gives 5, 3 and 4, the second 2, 4 and 10.
        const share = (i + 1) / points;
        return {
          state_bad: Math.round(bad + (1 - share) * good * 0.6),
          state_medium: Math.round(medium * (0.5 + share / 2)),
          state_good: Math.round(good * share ** 1.5),
        };
      });
    },
  },
  {
    method: 'GET',
    path: 'users/:userId/app-statistics/',
    answer: ({ account, query }) => studyTimesOf(account, String(query.get('type')), Number(query.get('data_points'))),
  },
  {
    method: 'GET',
    path: 'users/:userId/app-statistics/benchmarks/',
    answer: ({ account, query }) => {
      // The benchmarks use seven data points, whatever the query says.
      const times = studyTimesOf(account, String(query.get('type')), 7);
      return {
        total_sum: times.at(-1),
        avg_per_day: times.reduce((sum, time) => sum + time, 0) / times.length,
        max_per_day: Math.max(...times),
      };
    },
  },
];
