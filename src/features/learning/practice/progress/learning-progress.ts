import { FeedbackState } from '@/models/feedback-state';
import { Studyset } from '@/models/studyset';

/** One part of the bar above the cards. */
export interface FeedbackStateProgressItem {
  readonly feedbackState: FeedbackState;
  readonly count: number;
}

export interface FeedbackStateCounts {
  readonly goodCount?: number;
  readonly mediumCount?: number;
  readonly badCount?: number;
  readonly trashCount?: number;
}

/** How much of a studyset is known, in percent. Hidden cards don't count, and unsure ones half. */
export function learningProgressPercent({
  flashcardCount,
  flashcardTrashCount,
  flashcardGoodCount,
  flashcardMediumCount,
}: Pick<Studyset, 'flashcardCount' | 'flashcardTrashCount' | 'flashcardGoodCount' | 'flashcardMediumCount'>): number {
  return toPercent(flashcardGoodCount + 0.5 * flashcardMediumCount, flashcardCount - flashcardTrashCount);
}

export function feedbackStateCountItems(
  { goodCount = 0, mediumCount = 0, badCount = 0, trashCount = 0 }: FeedbackStateCounts = {},
  { isTrashIncluded = false }: { readonly isTrashIncluded?: boolean } = {},
): readonly FeedbackStateProgressItem[] {
  return [
    { feedbackState: FeedbackState.GOOD, count: goodCount },
    { feedbackState: FeedbackState.MEDIUM, count: mediumCount },
    { feedbackState: FeedbackState.BAD, count: badCount },
    ...(isTrashIncluded ? [{ feedbackState: FeedbackState.HIDDEN, count: trashCount }] : []),
  ];
}

/** Whole percents, 0 without a whole. */
export function toPercent(part: number, whole: number): number {
  return whole > 0 ? Math.min(Math.max(Math.round((part / whole) * 100), 0), 100) : 0;
}
