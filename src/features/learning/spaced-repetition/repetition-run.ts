import { FeedbackState } from '@/models/feedback-state';
import { AD_FLASHCARD_ID, isTutorialFlashcardId } from '@/models/flashcard-type';

/** What the bar above the cards says about one of them. */
export const PillStatus = {
  UNSEEN: 'unseen',
  /** Known once, and asked a second time. */
  GOOD_ONCE: 'good-once',
  GOOD: 'good',
  PERFECT: 'perfect',
  WRONG: 'wrong',
  NOT_SURE: 'not-sure',
} as const;
export type PillStatus = (typeof PillStatus)[keyof typeof PillStatus];

/** One card of the run, in the bar. */
export interface ProgressChunkItem {
  readonly flashcardId: number;
  readonly status: PillStatus;
  /** The card does not come again. */
  readonly isCompleted: boolean;
  /** Its rating is on its way to the server, or was not saved there. */
  readonly isUpdating?: boolean;
  readonly hasError?: boolean;
}

/** The cards that the server has chosen, and how far the learner has come with them. */
export interface RepetitionRun {
  /** In the order in which they are shown, advertisements among them. A card that comes again stands here again. */
  readonly flashcardIds: readonly number[];
  /** Beyond the last one when the run is finished. */
  readonly currentFlashcardIndex: number;
  /** Finished ones first, then the others as they will come. */
  readonly progressChunkItems: readonly ProgressChunkItem[];
}

/** What a rating does to its card. */
export interface RatingOutcome {
  readonly status: PillStatus;
  /** In how many places the card comes again. Absent when it is finished. */
  readonly returnsIn?: number;
  /** The card has been learned, and its reviews begin. */
  readonly isFirstLearned?: boolean;
}

/** Counts every call as a step of the session. */
type IsAdDue = () => boolean;

const WRONG_FLASHCARD_MOVE_AMOUNT = 4;
const AT_THE_END = Infinity;

/**
 * A reviewed card is finished unless it was forgotten. One that is being learned has to be known twice, or three times
 * after a wrong answer, or be easy. Nothing for ratings that spaced repetition does not have.
 */
export function getRatingOutcome(
  rating: FeedbackState,
  { isReview, status }: { readonly isReview: boolean; readonly status: PillStatus },
): RatingOutcome | undefined {
  const isFirstLearned = !isReview;
  switch (rating) {
    case FeedbackState.SPACED_REPETITION_NO:
      return { status: PillStatus.WRONG, returnsIn: WRONG_FLASHCARD_MOVE_AMOUNT };
    case FeedbackState.SPACED_REPETITION_HARD:
      return { status: PillStatus.NOT_SURE, returnsIn: isReview ? undefined : AT_THE_END };
    case FeedbackState.SPACED_REPETITION_GOOD:
      if (isReview || status === PillStatus.GOOD_ONCE) return { status: PillStatus.GOOD, isFirstLearned };
      return { status: status === PillStatus.WRONG ? PillStatus.UNSEEN : PillStatus.GOOD_ONCE, returnsIn: AT_THE_END };
    case FeedbackState.SPACED_REPETITION_EASY:
      return { status: PillStatus.PERFECT, isFirstLearned };
    default:
      return undefined;
  }
}

export function startRun(flashcardIds: readonly number[], isAdDue: IsAdDue): RepetitionRun {
  const progressChunkItems = flashcardIds.map((flashcardId) => ({
    flashcardId,
    status: PillStatus.UNSEEN,
    isCompleted: false,
  }));
  return addDueAd({ flashcardIds, currentFlashcardIndex: 0, progressChunkItems }, isAdDue);
}

/** Gives the current card its next place, which can already be seen behind it, and moves its pill along. */
export function rateCurrentFlashcard(run: RepetitionRun, { status, returnsIn }: RatingOutcome): RepetitionRun {
  const { flashcardIds, currentFlashcardIndex, progressChunkItems } = run;
  const flashcardId = flashcardIds[currentFlashcardIndex]!;
  const pillIndex = progressChunkItems.findIndex((item) => item.flashcardId === flashcardId);
  const item: ProgressChunkItem = { flashcardId, status, isCompleted: !returnsIn };
  if (!returnsIn) return { ...run, progressChunkItems: progressChunkItems.with(pillIndex, item) };
  return {
    ...run,
    flashcardIds: flashcardIds.toSpliced(getPlaceAhead(run, returnsIn), 0, flashcardId),
    progressChunkItems: progressChunkItems.toSpliced(pillIndex, 1).toSpliced(pillIndex + returnsIn - 1, 0, item),
  };
}

export function goToNextFlashcard(run: RepetitionRun, isAdDue: IsAdDue): RepetitionRun {
  return addDueAd({ ...run, currentFlashcardIndex: run.currentFlashcardIndex + 1 }, isAdDue);
}

/** Shows these now, and the current card after them. */
export function insertBeforeCurrentFlashcard(run: RepetitionRun, ids: readonly number[]): RepetitionRun {
  return { ...run, flashcardIds: run.flashcardIds.toSpliced(run.currentFlashcardIndex, 0, ...ids) };
}

/** Advertisements come in pairs: the second one is due while the first is shown. */
function addDueAd(run: RepetitionRun, isAdDue: IsAdDue): RepetitionRun {
  const { flashcardIds, currentFlashcardIndex: index } = run;
  const isAdNext = !isTutorialFlashcardId(flashcardIds[index]) && index < flashcardIds.length && isAdDue();
  return isAdNext ? { ...run, flashcardIds: flashcardIds.toSpliced(index + 1, 0, AD_FLASHCARD_ID) } : run;
}

/** Advertisements are no places. */
function getPlaceAhead({ flashcardIds, currentFlashcardIndex }: RepetitionRun, places: number): number {
  let place = currentFlashcardIndex + 1;
  for (let others = places - 1; place < flashcardIds.length && others > 0; place++)
    if (flashcardIds[place] !== AD_FLASHCARD_ID) others--;
  return place;
}
