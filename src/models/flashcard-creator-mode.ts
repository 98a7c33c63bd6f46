/** Whose cards are shown. The values are the keys of their labels. */
export const FlashcardCreatorMode = {
  OWN: 'FILTER.CREATOR_ME',
  ALL: 'FILTER.CREATOR_ALL',
  /** Those of the user's own university. */
  UNIVERSITY: 'FILTER.CREATOR_UNI',
} as const;
export type FlashcardCreatorMode = (typeof FlashcardCreatorMode)[keyof typeof FlashcardCreatorMode];

const { OWN, ALL, UNIVERSITY } = FlashcardCreatorMode;

const ShowAllStrings: Readonly<Record<FlashcardCreatorMode, string>> = {
  [OWN]: 'false',
  [ALL]: 'true',
  [UNIVERSITY]: 'university',
};

/** The text form answers "Show the cards of all?", for the backend and in the user's settings. */
export const FlashcardCreatorModeConverter = {
  fromString(showAll: string | undefined): FlashcardCreatorMode {
    if (showAll === 'false' || showAll === 'me') return OWN;
    return showAll === 'university' ? UNIVERSITY : ALL;
  },

  toShowAllString: (mode: FlashcardCreatorMode): string => ShowAllStrings[mode],
};
