// When cards are asked again in spaced repetition. A card's rating in practice is another thing.
import { FeedbackState, LearningState, daysFromNow, type Flashcard, type Repetition } from './records.ts';

/** The four answers of a session; easy stands before good. */
export const Answer = { NO: 4, HARD: 5, EASY: 6, GOOD: 7 } as const;
const RATINGS = {
  [Answer.NO]: FeedbackState.BAD,
  [Answer.HARD]: FeedbackState.MEDIUM,
  [Answer.EASY]: FeedbackState.GOOD,
  [Answer.GOOD]: FeedbackState.GOOD,
};
const DAYS_UNTIL_MASTERED = 21;

export const newRepetition = (): Repetition => ({
  difficulty: 2.5,
  interval: 0,
  next_repetition: null,
  repetitions: 0,
  sr_state: LearningState.UNLEARNED,
  state_intervals: { easy: 3, good: 1, hard: 0 },
  updated: daysFromNow(0),
});

export const isAnswer = (state: unknown): state is keyof typeof RATINGS => Number(state) in RATINGS;
export const isUnlearned = ({ state, spaced_repetition: repetition }: Flashcard): boolean =>
  state !== FeedbackState.HIDDEN && (repetition?.sr_state ?? LearningState.UNLEARNED) === LearningState.UNLEARNED;
export const isDue = ({ state, spaced_repetition: repetition }: Flashcard): boolean =>
  state !== FeedbackState.HIDDEN && !!repetition?.next_repetition && repetition.next_repetition <= daysFromNow(0);

/** What a card is like after an answer. `isLearned` says that a session has brought it to its end. */
export function answerCard(card: Flashcard, answer: keyof typeof RATINGS, isLearned: boolean): Partial<Flashcard> {
  const before = card.spaced_repetition ?? newRepetition();
  const { easy, good, hard } = before.state_intervals;
  const days = { [Answer.NO]: 0, [Answer.HARD]: hard, [Answer.GOOD]: good, [Answer.EASY]: easy }[answer];
  const wasLearned = before.sr_state === LearningState.LEARNED || before.sr_state === LearningState.MASTERED;
  const rest = (interval: number): Partial<Repetition> => ({
    interval,
    next_repetition: daysFromNow(interval),
    sr_state: interval < DAYS_UNTIL_MASTERED ? LearningState.LEARNED : LearningState.MASTERED,
    state_intervals: { hard: Math.max(1, interval), good: interval * 2 + 1, easy: interval * 3 + 2 },
  });
  const forget = (): Partial<Repetition> => ({
    interval: 0,
    next_repetition: daysFromNow(0),
    sr_state: LearningState.RELEARNING,
    state_intervals: newRepetition().state_intervals,
  });
  // Until a session has brought it to its end, a card that is being learned stays what it was
  const change = isLearned || (wasLearned && answer !== Answer.NO) ? rest(days) : wasLearned ? forget() : {};
  return {
    state: RATINGS[answer],
    spaced_repetition: { ...before, ...change, repetitions: before.repetitions + 1, updated: daysFromNow(0) },
  };
}
