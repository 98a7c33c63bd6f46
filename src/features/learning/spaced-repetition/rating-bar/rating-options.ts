import { GlobalElementId } from '@/core/util/element-ids';
import { FeedbackState } from '@/models/feedback-state';
import { SpacedRepetitionStateIntervals } from '@/models/spaced-repetition-data';
import { NumberKey } from '../../public/typed-answer/keyboard.service';

/** When the card comes again. */
interface Schedule {
  readonly descriptionTranslationKey: string;
  /** Cards or days. */
  readonly count?: number;
}

export interface SpacedRepetitionRatingOption extends Schedule {
  readonly state: FeedbackState;
  readonly titleTranslationKey: string;
  readonly color: string;
  readonly iconClass: string;
  readonly elementId?: string;
  readonly keyboardHotkey: string;
}

const texts = 'FLASHCARDS_SPACED_REPETITION.RATING';
const inCards = (count: number): Schedule => ({ descriptionTranslationKey: `${texts}.IN_CARDS`, count });
const inDays = (count: number): Schedule => ({ descriptionTranslationKey: 'GLOBAL.DAYS_INTERVAL', count });
const atTheEnd: Schedule = { descriptionTranslationKey: `${texts}.AT_THE_END` };

/** What the buttons say about a card that is learned, or reviewed. Days that the server does not know are usual ones. */
export function getRatingOptions({
  isReview,
  isKnownOnce,
  intervals,
}: {
  readonly isReview: boolean;
  readonly isKnownOnce: boolean;
  readonly intervals?: SpacedRepetitionStateIntervals;
}): readonly SpacedRepetitionRatingOption[] {
  const schedule = isReview
    ? { hard: inDays(intervals?.hard || 3), good: inDays(intervals?.good || 4), easy: inDays(intervals?.easy || 8) }
    : {
        hard: atTheEnd,
        good: isKnownOnce ? inDays(intervals?.good || 1) : atTheEnd,
        easy: inDays((isKnownOnce && intervals?.easy) || 3),
      };
  return [
    {
      state: FeedbackState.SPACED_REPETITION_NO,
      titleTranslationKey: `${texts}.BAD_TITLE`,
      color: 'red',
      iconClass: 'app-icon-smiley-bad',
      keyboardHotkey: NumberKey.NUMBER_1,
      ...inCards(4),
    },
    {
      state: FeedbackState.SPACED_REPETITION_HARD,
      titleTranslationKey: `${texts}.OK_TITLE`,
      color: 'yellow',
      iconClass: 'app-icon-smiley-medium',
      keyboardHotkey: NumberKey.NUMBER_2,
      ...schedule.hard,
    },
    {
      state: FeedbackState.SPACED_REPETITION_GOOD,
      titleTranslationKey: `${texts}.GOOD_TITLE`,
      color: 'green',
      iconClass: 'app-icon-smiley-good',
      elementId: GlobalElementId.SPACED_REPETITION_RATING_BUTTON_GOOD,
      keyboardHotkey: NumberKey.NUMBER_3,
      ...schedule.good,
    },
    {
      state: FeedbackState.SPACED_REPETITION_EASY,
      titleTranslationKey: `${texts}.PERFECT_TITLE`,
      color: 'blue',
      iconClass: 'app-icon-smiley-very-well',
      elementId: GlobalElementId.SPACED_REPETITION_RATING_BUTTON_EASY,
      keyboardHotkey: NumberKey.NUMBER_4,
      ...schedule.easy,
    },
  ];
}
