/*
 * Finds the studyset of an exercise in the store and has it fetched if it is not there. The id is
 * computed from the exercise, so another exercise with the same studyset does not start this
 * again, while a new id switches to a new stream and drops the old one.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { EMPTY, Observable, catchError, filter, ignoreElements, merge, of, switchMap, take } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { Exercise } from '@/models/exercise';
import { Studyset } from '@/models/studyset';

/** Where an exercise stands: its places in textbooks, and the studyset that it comes from. */
@Component({
  selector: 'app-exercise-metadata',
  imports: [TranslatePipe],
  templateUrl: './exercise-metadata.component.html',
  styleUrl: './exercise-metadata.component.css',
})
export class ExerciseMetadataComponent {
  readonly exercise = input.required<Exercise>();
  /** Id of the textbook. */
  readonly textbookClick = output<number>();

  private readonly loggerService = inject(LoggerService);
  private readonly studysetsService = inject(StudysetsService);
  private readonly studysetsStoreFacade = inject(StudysetsStoreFacade);

  /** The line stays away when it can't be had. */
  protected readonly studyset = toSignal(
    toObservable(computed(() => this.exercise().studysetId)).pipe(
      switchMap((id) => (id ? this.followStudyset(id) : of(undefined))),
    ),
  );

  /**
   * The store is the one source of values. If its first value is a studyset, the filter stops the
   * second stream and nothing is requested. If it is undefined, the request runs, but its result
   * is ignored here and the studyset appears once the store emits it.
   */
  private followStudyset(id: number): Observable<Studyset | undefined> {
    const stored$ = this.studysetsStoreFacade.studysetByIdUnfiltered(id);
    const fetched$ = stored$.pipe(
      take(1),
      filter((studyset) => !studyset),
      switchMap(() => this.studysetsService.getStudyset(id)),
      ignoreElements(),
      catchError((error: unknown) => {
        // A failed request must not end the merged stream: toSignal would throw the error whenever
        // the signal is read. It is logged, and the store is still followed.
        this.loggerService.warn('The studyset of the exercise could not be fetched:', error);
        return EMPTY;
      }),
    );
    // The store stays subscribed after the fetch has completed, so later changes to the studyset
    // show as well.
    return merge(stored$, fetched$);
  }
}
