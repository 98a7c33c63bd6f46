export const AvailableContentType = { SUMMARY: 0, SLIDESET: 1, FLASHCARD: 2, EXERCISE: 3 } as const;
export type AvailableContentType = (typeof AvailableContentType)[keyof typeof AvailableContentType];

/** How much of one kind the platform holds for the user's subjects. */
export interface AvailableContentItem {
  readonly type: AvailableContentType;
  readonly iconName: string;
  /** Shown as it is. */
  readonly count: string;
  readonly textTranslationKey: string;
  readonly colorId: number;
}

export const DEFAULT_AVAILABLE_CONTENT_ITEMS: readonly AvailableContentItem[] = [
  {
    type: AvailableContentType.FLASHCARD,
    iconName: 'app-icon-flashcards',
    count: '70m',
    textTranslationKey: 'ONBOARDING.COMPLETED.FLASHCARDS',
    colorId: 0,
  },
  {
    type: AvailableContentType.SUMMARY,
    iconName: 'app-icon-summaries',
    count: '15.000',
    textTranslationKey: 'ONBOARDING.COMPLETED.EXPERT_EXPLANATIONS',
    colorId: 1,
  },
  {
    type: AvailableContentType.SLIDESET,
    iconName: 'app-icon-documents',
    count: '1m',
    textTranslationKey: 'ONBOARDING.COMPLETED.DOCUMENTS',
    colorId: 2,
  },
  {
    type: AvailableContentType.EXERCISE,
    iconName: 'app-icon-exercise',
    count: '400.000',
    textTranslationKey: 'ONBOARDING.COMPLETED.TEXTBOOK_SOLUTIONS',
    colorId: 5,
  },
];
