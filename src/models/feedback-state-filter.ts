import { FeedbackState } from './feedback-state';

/** Which ratings a screen shows; one without a flag is hidden. */
export type FeedbackStateFilter = Readonly<Partial<Record<FeedbackState, boolean>>>;

/** The order of the flags in which the user's settings keep a filter. */
const STORED_STATES = [
  FeedbackState.BAD,
  FeedbackState.MEDIUM,
  FeedbackState.GOOD,
  FeedbackState.HIDDEN,
  FeedbackState.UNRATED,
] as const;

export const FeedbackStateFilterConverter = {
  /** A missing flag shows its rating, except the hidden ones. */
  fromArray(flags: readonly (boolean | null | undefined)[]): FeedbackStateFilter {
    if (flags.length !== STORED_STATES.length) console.warn('Length of filter array != 5.');
    return Object.fromEntries(STORED_STATES.map((state, i) => [state, flags[i] ?? state !== FeedbackState.HIDDEN]));
  },

  toArray(filter: FeedbackStateFilter): boolean[] {
    return STORED_STATES.map((state) => filter[state] === true);
  },

  getActiveFilterStates(filter: FeedbackStateFilter): FeedbackState[] {
    return STORED_STATES.filter((state) => filter[state] === true);
  },

  equal(a: FeedbackStateFilter, b: FeedbackStateFilter): boolean {
    const flags: Readonly<Record<string, boolean>> = b;
    return Object.entries(a).every(([state, isShown]) => flags[state] === isShown);
  },
};
