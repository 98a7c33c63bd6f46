import { Studyset } from './studyset';

type MaybeStudyset = Studyset | null | undefined;

/** Whether the studyset asks for a review wherever it is listed. */
export function showReviewBadge(studyset: MaybeStudyset): boolean {
  return !!studyset && studyset.repetitionCount > 0 && !studyset.archived && studyset.isSpacedRepetitionStarted;
}
