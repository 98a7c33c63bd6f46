/*
 * Converts a card's spaced repetition data from and to the backend's JSON. The intervals form an
 * object of their own inside it, so both directions run them through a separate mapper and pass
 * the result in as an override.
 */
import { Json, KeyMapping, fromJsonWithKeyMapping, mapperOf, toJsonWithKeyMapping } from '@/core/util/key-mapping';

/**
 * UNLEARNED is 0 and RELEARNING is -1, so a truthiness test would put relearned cards together
 * with learned ones. Compare with the constants instead.
 */
export const SpacedRepetitionState = { RELEARNING: -1, UNLEARNED: 0, LEARNED: 1, MASTERED: 2 } as const;
export type SpacedRepetitionState = (typeof SpacedRepetitionState)[keyof typeof SpacedRepetitionState];

/** Days until the next review, by the rating that the card gets now. */
export interface SpacedRepetitionStateIntervals {
  readonly easy: number;
  readonly good: number;
  readonly hard: number;
}

/** Those of a card that has to be learned again. */
export const RelearningStateIntervals: SpacedRepetitionStateIntervals = { easy: 3, good: 1, hard: 0 };

/** Where a flashcard stands in spaced repetition. */
export interface SpacedRepetitionData {
  readonly difficulty?: number;
  readonly interval?: number;
  /** When the card is due. */
  readonly nextRepetition?: string;
  readonly repetitions?: number;
  readonly state?: SpacedRepetitionState;
  readonly stateIntervals?: SpacedRepetitionStateIntervals;
  readonly updated?: string;
}

const StateIntervals = mapperOf<SpacedRepetitionStateIntervals>({ easy: 'easy', good: 'good', hard: 'hard' });

const keyMapping: KeyMapping<SpacedRepetitionData> = {
  difficulty: 'difficulty',
  interval: 'interval',
  nextRepetition: 'next_repetition',
  repetitions: 'repetitions',
  state: 'sr_state',
  stateIntervals: 'state_intervals',
  updated: 'updated',
};

export const SpacedRepetitionData = {
  fromJson(json: Json): SpacedRepetitionData {
    // Null and a missing key both lead to undefined below, so the nested mapper is called only
    // when there is an object to read.
    const intervals = json['state_intervals'] as Json | null | undefined;
    return fromJsonWithKeyMapping<SpacedRepetitionData>({
      json,
      keyMapping,
      overrides: { stateIntervals: intervals ? StateIntervals.fromJson(intervals) : undefined },
    });
  },

  // The override is named by the backend's key `state_intervals`, while `fromJson` uses the
  // model's key `stateIntervals`. Without intervals `&&` yields undefined and the nested mapper is
  // not called.
  toJson(data: SpacedRepetitionData): Json {
    return toJsonWithKeyMapping(data, keyMapping, {
      state_intervals: data.stateIntervals && StateIntervals.toJson(data.stateIntervals),
    });
  },
};
