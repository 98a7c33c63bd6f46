/*
 * Builds the rows for the ratings in one fixed order: bad, medium, good, hidden, unrated. Options
 * drop rows or swap label keys, while icon, class and colour stay the same. Callers loop over the
 * result, so the order here is the order on screen.
 */
import { FeedbackState, FeedbackStateIconNames } from '@/models/feedback-state';

/** How a rating is shown where the user chooses among them. */
export interface FeedbackStateItem {
  readonly state: FeedbackState;
  readonly iconName: string;
  /**
   * The item icon component has colour rules for bad, medium and good; the classes of hidden and
   * unrated match none there and keep its default icon colour.
   */
  readonly cssClass: string;
  readonly color: string;
  readonly translationKey: string;
}

export interface FeedbackStateItemsOptions {
  readonly excludedItems?: readonly FeedbackState[];
  /** Labels that answer "How well did you know it?" instead of naming the group of cards. */
  readonly useFooterTexts?: boolean;
  /**
   * Replaces the label of the good rating alone, and wins over `useFooterTexts`.
   */
  readonly feedbackGoodTranslationKey?: string;
}

/**
 * Each call returns a new array. Excluding UNRATED leaves bad, medium, good and hidden, in that
 * order; the unrated row has one label whatever `useFooterTexts` says.
 */
export function getFeedbackStateItems({
  excludedItems = [],
  useFooterTexts = false,
  feedbackGoodTranslationKey,
}: FeedbackStateItemsOptions = {}): FeedbackStateItem[] {
  const label = (filterText: string, footerText: string) => (useFooterTexts ? footerText : filterText);
  return [
    {
      state: FeedbackState.BAD,
      iconName: FeedbackStateIconNames[FeedbackState.BAD],
      cssClass: 'feedback-bad',
      color: 'red',
      translationKey: label('FILTER.UNCLEAR', 'FLASHCARDS.FEEDBACK_TEXT_BAD'),
    },
    {
      state: FeedbackState.MEDIUM,
      iconName: FeedbackStateIconNames[FeedbackState.MEDIUM],
      cssClass: 'feedback-medium',
      color: 'yellow',
      translationKey: label('FILTER.NOT_SURE', 'FLASHCARDS.FEEDBACK_TEXT_MEDIUM'),
    },
    {
      state: FeedbackState.GOOD,
      iconName: FeedbackStateIconNames[FeedbackState.GOOD],
      cssClass: 'feedback-good',
      color: 'green',
      translationKey: feedbackGoodTranslationKey ?? label('FILTER.UNDERSTOOD', 'FLASHCARDS.FEEDBACK_TEXT_GOOD'),
    },
    {
      state: FeedbackState.HIDDEN,
      iconName: FeedbackStateIconNames[FeedbackState.HIDDEN],
      cssClass: 'feedback-trash',
      color: 'gray',
      translationKey: label('FILTER.REMOVED', 'FLASHCARDS.FEEDBACK_TEXT_TRASH'),
    },
    {
      state: FeedbackState.UNRATED,
      iconName: FeedbackStateIconNames[FeedbackState.UNRATED],
      cssClass: 'feedback-unseen',
      color: 'gray',
      translationKey: 'FILTER.UNSEEN',
    },
  ].filter(({ state }) => !excludedItems.includes(state));
}
