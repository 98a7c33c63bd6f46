/*
 * Works out the new counts of a studyset when its cards are rated, added or removed. Each action
 * reads the current numbers from the builder it is given and sets the new ones there, so several
 * actions can run on one builder, one on top of the other. Counts that go down stop at 0.
 */
import { FeedbackState } from '@/models/feedback-state';
import { StudysetUpdateBuilder } from '@/models/studyset-update.builder';

export const StudysetNumbersActionType = {
  FLASHCARD_STATE_UPDATE: 'FLASHCARD_STATE_UPDATE',
  FLASHCARD_COUNT_INCREMENT: 'FLASHCARD_COUNT_INCREMENT',
  FLASHCARD_COUNT_DECREMENT: 'FLASHCARD_COUNT_DECREMENT',
} as const;
export type StudysetNumbersActionType = (typeof StudysetNumbersActionType)[keyof typeof StudysetNumbersActionType];

/** What happens to the counts of a studyset when something happens to one of its cards. */
export interface StudysetNumbersAction {
  readonly type: StudysetNumbersActionType;
  execute(builder: StudysetUpdateBuilder): void;
}

/**
 * UNRATED has no entry, so a card that goes back to it raises none of these counts.
 */
const CountOfState = {
  [FeedbackState.BAD]: 'flashcardBadCount',
  [FeedbackState.MEDIUM]: 'flashcardMediumCount',
  [FeedbackState.GOOD]: 'flashcardGoodCount',
  [FeedbackState.HIDDEN]: 'flashcardTrashCount',
} as const;
/**
 * A card that leaves UNRATED does lower a count, hence one entry more for the state before.
 */
const CountOfPreviousState = { ...CountOfState, [FeedbackState.UNRATED]: 'flashcardUnseenCount' } as const;

/** A card was rated, or several alike; without a new state they left the studyset. */
export class FlashcardStateUpdateAction implements StudysetNumbersAction {
  readonly type = StudysetNumbersActionType.FLASHCARD_STATE_UPDATE;

  constructor(
    private readonly previousState: FeedbackState,
    private readonly newState?: FeedbackState,
    private readonly amount = 1,
  ) {}

  execute(builder: StudysetUpdateBuilder): void {
    const previousCount = countFor(CountOfPreviousState, this.previousState);
    // Two BAD cards taken from a count of 1 leave 0, not -1.
    if (previousCount) builder[previousCount](Math.max(builder.studyset[previousCount] - this.amount, 0));
    if (this.newState === undefined) return;
    const newCount = countFor(CountOfState, this.newState);
    // Read after the lowering, so that a card rated BAD again goes from 1 to 0 and back to 1.
    const { studyset } = builder;
    // Capped by the number of cards: with 5 cards and 5 in the trash, hiding one more leaves 5.
    if (newCount) builder[newCount](Math.min(studyset[newCount] + this.amount, studyset.flashcardCount));
    // Hiding a card does not count as a rating; a change to UNRATED does.
    if (this.newState !== FeedbackState.HIDDEN)
      builder.flashcardRatingsCounter(studyset.flashcardRatingsCounter + this.amount);
  }
}

export class FlashcardCountIncrementAction implements StudysetNumbersAction {
  readonly type = StudysetNumbersActionType.FLASHCARD_COUNT_INCREMENT;

  constructor(private readonly byAmount = 1) {}

  execute(builder: StudysetUpdateBuilder): void {
    const { flashcardCount, unlearnedCount } = builder.studyset;
    builder.flashcardCount(flashcardCount + this.byAmount).unlearnedCount(unlearnedCount + this.byAmount);
  }
}

export class FlashcardCountDecrementAction implements StudysetNumbersAction {
  readonly type = StudysetNumbersActionType.FLASHCARD_COUNT_DECREMENT;

  constructor(private readonly byAmount = 1) {}

  execute(builder: StudysetUpdateBuilder): void {
    // Lowers the total alone; the count for the state of the cards takes a
    // FlashcardStateUpdateAction.
    builder.flashcardCount(Math.max(builder.studyset.flashcardCount - this.byAmount, 0));
  }
}

function countFor<Count>(counts: Readonly<Partial<Record<FeedbackState, Count>>>, state: FeedbackState) {
  return counts[state];
}
