import { Injectable, inject } from '@angular/core';
import { Observable, map, of } from 'rxjs';
import { Studyset } from '@/models/studyset';
import { ProgressSection } from '@/ui/kit/circle-multiple-progressbar/circle-multiple-progressbar.component';
import { ColorVariable } from '@/ui/kit/color/colors';
import { SpacedRepetitionSettingsService } from '../spaced-repetition/spaced-repetition-settings.service';

type MaybeStudyset = Studyset | null | undefined;

/** Where a studyset stands in spaced repetition, by the counts that the server keeps. */
@Injectable({ providedIn: 'root' })
export class SpacedRepetitionUtilService {
  private readonly spacedRepetitionSettingsService = inject(SpacedRepetitionSettingsService);

  static getAllLearnedFlashcardsCount(studyset: MaybeStudyset): number {
    return studyset ? studyset.learnedCount + studyset.masteredCount + studyset.relearningCount : 0;
  }
  static isStudysetWithSpacedRepetitionProgress(studyset: MaybeStudyset): boolean {
    return SpacedRepetitionUtilService.getAllLearnedFlashcardsCount(studyset) > 0;
  }
  /** Whether the studyset asks for a review wherever it is listed. */
  static showReviewBadge(studyset: MaybeStudyset): boolean {
    return !!studyset && studyset.repetitionCount > 0 && !studyset.archived && studyset.isSpacedRepetitionStarted;
  }
  static canReview(studyset: MaybeStudyset): boolean {
    return !!studyset && studyset.repetitionCount > 0;
  }
  static isReviewDateInTheFuture(studyset: MaybeStudyset): boolean {
    return !!studyset?.nextRepetition && !SpacedRepetitionUtilService.canReview(studyset);
  }
  /** Without the hidden ones. */
  static getFlashcardCount({ flashcardCount, flashcardTrashCount }: Studyset): number {
    return flashcardCount - flashcardTrashCount;
  }
  static canLearn(studyset: MaybeStudyset): boolean {
    return !!studyset && studyset.unlearnedCount > 0;
  }
  static getReviewCount(studyset: MaybeStudyset): number {
    return studyset?.repetitionCount ?? 0;
  }

  /** What `getProgressSections` begins with where a ring grows: the cards due are still to come. */
  static getInitialProgressSections(
    studyset: MaybeStudyset,
    dueColor: string = ColorVariable.BADGE,
    learnedColor: string = ColorVariable.ACCENT,
  ): readonly ProgressSection[] {
    const [learned] = getShares(studyset);
    return toSections([Math.round(learned), 0], dueColor, learnedColor);
  }
  /** The learned cards that rest, then those that are due. */
  static getProgressSections(
    studyset: MaybeStudyset,
    dueColor: string = ColorVariable.BADGE,
    learnedColor: string = ColorVariable.ACCENT,
  ): readonly ProgressSection[] {
    return toSections(toWholePercents(getShares(studyset)), dueColor, learnedColor);
  }

  /** Cards in one session; undefined for a user without such a setting. */
  getSpacedRepetitionChunkSize(): Observable<number | undefined> {
    return this.spacedRepetitionSettingsService.getChunkSize();
  }
  /** How many new cards the next session brings. */
  getFlashcardsToLearnCount(studyset: MaybeStudyset): Observable<number> {
    if (!studyset) return of(0);
    return this.getSpacedRepetitionChunkSize().pipe(
      map((size = studyset.unlearnedCount) => Math.min(studyset.unlearnedCount, size)),
    );
  }
}

type Shares = readonly [learned: number, due: number];

/** In percent of all cards that are not hidden. */
function getShares(studyset: MaybeStudyset): Shares {
  if (!studyset) return [0, 0];
  const learnedCount = SpacedRepetitionUtilService.getAllLearnedFlashcardsCount(studyset);
  // Cards that have just been hidden still count as learned until the server has counted anew
  const count = Math.max(SpacedRepetitionUtilService.getFlashcardCount(studyset), learnedCount);
  const toShare = (part: number) => (count ? (part / count) * 100 : 0);
  return [toShare(learnedCount - studyset.repetitionCount), toShare(studyset.repetitionCount)];
}

/** Never more than 100 together: where both would be rounded up, only the one that has more of its last percent is. */
function toWholePercents([learned, due]: Shares): Shares {
  if (Math.round(learned) + Math.round(due) <= 100) return [Math.round(learned), Math.round(due)];
  const remainderOf = (share: number) => Number((share - Math.floor(share)).toFixed(4));
  return remainderOf(learned) >= remainderOf(due)
    ? [Math.ceil(learned), Math.floor(due)]
    : [Math.floor(learned), Math.ceil(due)];
}

const toSections = ([learned, due]: Shares, dueColor: string, learnedColor: string): readonly ProgressSection[] => [
  { progress: learned, color: learnedColor },
  { progress: due, color: dueColor },
];
