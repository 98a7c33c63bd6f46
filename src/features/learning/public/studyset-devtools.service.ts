/*
 * Puts a command on the window in development that asks the server to bring a studyset's next
 * review forward, then writes the new date and count into the store. A page registers its studyset
 * first; the command takes no arguments and works on that one. The outcome is told in the log.
 */
import { Injectable, inject, isDevMode } from '@angular/core';
import { Observable, map } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { BaseService } from '@/core/http/base.service';
import { Json, mapperOf } from '@/core/util/key-mapping';
import { firstValueOrNull } from '@/core/util/stream-operators';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { Studyset } from '@/models/studyset';

/**
 * The imports make this file a module, and from a module the global Window can only be extended in
 * such a block.
 */
declare global {
  interface Window {
    /** In development: call it from the console, and the next review of the studyset on screen comes a day earlier. */
    fastForwardReview?: () => Promise<void>;
  }
}

/**
 * Each field may be absent, so the command has to cope with an answer that has neither a date nor
 * a count.
 */
interface SpacedRepetitionFastForwardResult {
  readonly detail?: string;
  readonly nextRepetition?: string;
  readonly repetitionCount?: number;
}

const Result = mapperOf<SpacedRepetitionFastForwardResult>({
  detail: 'detail',
  nextRepetition: 'next_repetition',
  repetitionCount: 'repetition_count',
});

/** Lets developers try reviews without waiting for days. */
@Injectable({ providedIn: 'root' })
export class StudysetDevtoolsService {
  private readonly baseService = inject(BaseService);
  private readonly loggerService = inject(LoggerService);
  private readonly studysetsStoreFacade = inject(StudysetsStoreFacade);

  /** The command is about the studyset that was registered last. */
  registerFastForwardReview(studyset: Studyset): void {
    // The function keeps the studyset as it was when registered. Outside development the property
    // is not set.
    if (isDevMode()) window.fastForwardReview = () => this.fastForwardReview(studyset);
  }

  fastForwardStudysetReview(studysetId: number): Observable<SpacedRepetitionFastForwardResult> {
    return this.baseService
      .get<Json>(`studysets/${studysetId}/spaced-repetition-review-fast-forward/`)
      .pipe(map(Result.fromJson));
  }

  private async fastForwardReview(studyset: Studyset): Promise<void> {
    try {
      const result = await firstValueOrNull(this.fastForwardStudysetReview(studyset.id));
      if (!result) return;
      // A missing count is stored as 0, so the studyset then has nothing to review.
      const { nextRepetition, repetitionCount = 0 } = result;
      this.studysetsStoreFacade.setStudyset({ ...studyset, nextRepetition, repetitionCount });
      // Independent of the next message: with cards due and a date in the answer, both appear.
      if (repetitionCount > 0) this.loggerService.info('Success! There are flashcards to review.');
      if (nextRepetition)
        this.loggerService.info(
          `Repeat this command, until the review date is today. Current review date is:${nextRepetition}`,
        );
    } catch {
      // An error above ends in this message instead of a rejected promise in the console.
      this.loggerService.info('There are no flashcards to be reviewed. Learn some flashcards, first.');
    }
  }
}
