/*
 * Decides which amounts of content a user gets to see: counts for the own subjects or fixed ones.
 * fromJson() holds two counts from the backend against their minimums and answers with four items
 * in a fixed order, whichever way it goes.
 */
import { Json } from '@/core/util/key-mapping';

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

/** Fewer would rather discourage. */
const FEWEST_SUMMARIES = 100;
const FEWEST_FLASHCARDS = 1000;

export const AvailableContent = {
  /** Only these two kinds are counted by subject. */
  fromJson({ summary_count: summaries, flashcard_count: flashcards }: Json): readonly AvailableContentItem[] {
    // A missing count becomes NaN, for which every comparison is false. The negated >= therefore
    // sends {} to the defaults, where a plain < would let it pass. One low count is enough: 99
    // summaries and 1000 flashcards end here, too.
    if (!(Number(summaries) >= FEWEST_SUMMARIES && Number(flashcards) >= FEWEST_FLASHCARDS)) {
      return DEFAULT_AVAILABLE_CONTENT_ITEMS;
    }
    const counts: Partial<Record<AvailableContentType, string>> = {
      [AvailableContentType.SUMMARY]: String(summaries),
      [AvailableContentType.FLASHCARD]: String(flashcards),
    };
    // Kinds without an entry keep their default: 100 summaries and 1000 flashcards give '1000',
    // '100', '1m' and '400.000'. The spread copies each item, so the shared defaults stay
    // unchanged.
    return DEFAULT_AVAILABLE_CONTENT_ITEMS.map((item) => ({ ...item, count: counts[item.type] ?? item.count }));
  },
};
