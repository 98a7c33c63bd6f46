/** The values are the keys of their labels. */
export const FlashcardOrderMode = {
  SMART: 'FILTER.ORDER_SMART',
  RANDOM: 'FILTER.ORDER_RANDOM',
  OLDEST_FIRST: 'FILTER.ORDER_OLDEST_FIRST',
  NEWEST_FIRST: 'FILTER.ORDER_NEWEST_FIRST',
} as const;
export type FlashcardOrderMode = (typeof FlashcardOrderMode)[keyof typeof FlashcardOrderMode];

const { SMART, RANDOM, OLDEST_FIRST, NEWEST_FIRST } = FlashcardOrderMode;

const BackendNames: Readonly<Record<FlashcardOrderMode, string>> = {
  [SMART]: 'smart',
  [RANDOM]: 'random',
  [OLDEST_FIRST]: 'created',
  [NEWEST_FIRST]: 'anti-chronological',
};
const ModesByBackendName = new Map<string | null | undefined, FlashcardOrderMode>([
  ['smart', SMART],
  ['random', RANDOM],
  ['created', OLDEST_FIRST],
  ['chronological', OLDEST_FIRST],
]);
/** By the number under which the user's settings keep them. The last is only read. */
const StoredModes: readonly FlashcardOrderMode[] = [SMART, RANDOM, OLDEST_FIRST, NEWEST_FIRST, OLDEST_FIRST];

/** What is unknown counts as newest first. */
export const FlashcardOrderModeConverter = {
  from: (backendName: string | null | undefined): FlashcardOrderMode =>
    ModesByBackendName.get(backendName) ?? NEWEST_FIRST,

  toBackendString: (mode: FlashcardOrderMode): string => BackendNames[mode],

  fromNumber: (stored: number | undefined): FlashcardOrderMode => StoredModes[stored ?? -1] ?? NEWEST_FIRST,

  toNumber: (mode: FlashcardOrderMode): number => StoredModes.indexOf(mode),

  /** How analytics name a change of the order. */
  toTrackEvent(mode: FlashcardOrderMode, previousMode: FlashcardOrderMode): string {
    if (mode === previousMode) return 'N/A';
    return mode === OLDEST_FIRST ? 'oldest_first' : BackendNames[mode];
  },
};
