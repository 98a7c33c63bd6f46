import { haveSameElements } from '@/core/util/lists';
import { FeedbackStateFilter, FeedbackStateFilterConverter } from './feedback-state-filter';
import { FlashcardCreatorMode, FlashcardCreatorModeConverter } from './flashcard-creator-mode';
import { FlashcardOrderMode, FlashcardOrderModeConverter } from './flashcard-order-mode';
import { AllQuestionTypes, FlashcardQuestionType } from './flashcard-question-type';
import { UserSettings } from './user-settings';
import { UserUpdateBuilder } from './user-update.builder';

/** Which flashcards of a studyset a screen shows, and in which order. */
export interface FlashcardFilterSettings {
  readonly feedbackStateFilter: FeedbackStateFilter;
  readonly orderMode: FlashcardOrderMode;
  readonly creatorMode: FlashcardCreatorMode;
  /** Leaves out the tags that others have put on a card. */
  readonly onlyShowSelfAppliedTags: boolean;
  /** Only cards that carry all of them. */
  readonly filterTagIds?: readonly number[];
  readonly searchString?: string;
  /** Cards per page. */
  readonly quantity?: number;
  readonly questionTypes?: readonly FlashcardQuestionType[];
  /** Shows the answers as questions. */
  readonly questionAnswerSwap?: boolean;
}

/** The screen that shows the cards, under the name that analytics have for it. */
export const FlashcardLocation = {
  LEARN: 'learn-flashcards',
  LIST: 'flashcard-list',
  FULLSCREEN_FLASHCARD: 'fullscreen-flashcard',
  QUIZ: 'flashcard-quiz',
  /** The list of somebody else's studyset. */
  CONSUMER_STUDYSET: 'consumer-flashcard-list',
  SPACED_REPETITION: 'spaced-repetition',
  FLASHCARD_SEARCH: 'flashcard-search',
} as const;
export type FlashcardLocation = (typeof FlashcardLocation)[keyof typeof FlashcardLocation];

export const DefaultOrderModeByLocation: Readonly<Record<FlashcardLocation, FlashcardOrderMode>> = {
  [FlashcardLocation.LEARN]: FlashcardOrderMode.SMART,
  [FlashcardLocation.LIST]: FlashcardOrderMode.NEWEST_FIRST,
  [FlashcardLocation.FULLSCREEN_FLASHCARD]: FlashcardOrderMode.NEWEST_FIRST,
  [FlashcardLocation.QUIZ]: FlashcardOrderMode.RANDOM,
  [FlashcardLocation.CONSUMER_STUDYSET]: FlashcardOrderMode.NEWEST_FIRST,
  [FlashcardLocation.SPACED_REPETITION]: FlashcardOrderMode.RANDOM,
  [FlashcardLocation.FLASHCARD_SEARCH]: FlashcardOrderMode.RANDOM,
};

/** Hidden cards only show in lists, where the user can bring them back. */
export function getDefaultFilterSettings(
  location: FlashcardLocation = FlashcardLocation.LEARN,
  quantity?: number,
): FlashcardFilterSettings {
  const isList = location === FlashcardLocation.LIST || location === FlashcardLocation.CONSUMER_STUDYSET;
  return {
    feedbackStateFilter: FeedbackStateFilterConverter.fromArray([true, true, true, isList, true]),
    orderMode: DefaultOrderModeByLocation[location],
    creatorMode: FlashcardCreatorMode.ALL,
    onlyShowSelfAppliedTags: false,
    searchString: '',
    quantity,
    questionTypes: location === FlashcardLocation.QUIZ ? AllQuestionTypes : undefined,
  };
}

/** Whether both select the same cards in the same order. Absent fields count as empty ones. */
export function areFilterSettingsEqual(
  a: FlashcardFilterSettings | null | undefined,
  b: FlashcardFilterSettings | null | undefined,
): boolean {
  if (!a || !b) return !a && !b;
  return (
    FeedbackStateFilterConverter.equal(a.feedbackStateFilter, b.feedbackStateFilter) &&
    a.orderMode === b.orderMode &&
    a.creatorMode === b.creatorMode &&
    !!a.onlyShowSelfAppliedTags === !!b.onlyShowSelfAppliedTags &&
    !!a.questionAnswerSwap === !!b.questionAnswerSwap &&
    haveSameElements(a.filterTagIds, b.filterTagIds) &&
    (a.searchString ?? '') === (b.searchString ?? '') &&
    a.quantity === b.quantity &&
    haveSameElements(a.questionTypes, b.questionTypes)
  );
}

/** What the user chose last. */
export function filterSettingsFromUser(settings: UserSettings): FlashcardFilterSettings {
  const { flashcardFilter } = settings;
  return {
    feedbackStateFilter: flashcardFilter
      ? FeedbackStateFilterConverter.fromArray(flashcardFilter)
      : getDefaultFilterSettings().feedbackStateFilter,
    orderMode: FlashcardOrderModeConverter.fromNumber(settings.flashcardOrder),
    creatorMode: FlashcardCreatorModeConverter.fromString(settings.flashcardCreatorMode),
    onlyShowSelfAppliedTags: settings.onlySelfAppliedTags ?? false,
  };
}

/** What the next session starts with. Search text, tags, quantity and question types last for this one only. */
export function filterSettingsToUserUpdate(settings: FlashcardFilterSettings): UserUpdateBuilder {
  return new UserUpdateBuilder()
    .userSetting('onlySelfAppliedTags', settings.onlyShowSelfAppliedTags)
    .userSetting('flashcardFilter', FeedbackStateFilterConverter.toArray(settings.feedbackStateFilter))
    .userSetting('flashcardOrder', FlashcardOrderModeConverter.toNumber(settings.orderMode))
    .userSetting('flashcardCreatorMode', FlashcardCreatorModeConverter.toShowAllString(settings.creatorMode));
}

export function isExamAiOnly({ questionTypes }: Pick<FlashcardFilterSettings, 'questionTypes'>): boolean {
  return questionTypes?.length === 1 && questionTypes[0] === FlashcardQuestionType.EXAM_AI;
}
