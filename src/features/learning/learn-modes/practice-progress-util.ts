/*
 * Tells from the rating counts whether practice has begun: one good, medium or bad card is enough,
 * no studyset means no.
 */
import { Studyset } from '@/models/studyset';

export const PracticeProgressUtil = {
  /** Hidden cards alone are no progress. */
  shouldShowProgressBar(studyset: Studyset | undefined): boolean {
    if (!studyset) return false;
    const { flashcardGoodCount, flashcardMediumCount, flashcardBadCount } = studyset;
    return flashcardGoodCount + flashcardMediumCount + flashcardBadCount > 0;
  },
};
