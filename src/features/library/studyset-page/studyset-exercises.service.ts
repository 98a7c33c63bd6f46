import { Injectable, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  Observable,
  ReplaySubject,
  Subject,
  catchError,
  defaultIfEmpty,
  defer,
  distinctUntilChanged,
  of,
  skip,
  switchMap,
  take,
  takeUntil,
  tap,
} from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { switchToVoidOnce } from '@/core/util/stream-operators';
import { ExercisesService } from '@/data/api/exercises/exercises.service';
import { ExercisesStoreFacade } from '@/data/store/exercises/exercises-store.facade';

/** Brings the exercises of a page's studyset into the store, some at a time. */
@Injectable()
export class StudysetExercisesService {
  private readonly exercisesService = inject(ExercisesService);
  private readonly exercisesStoreFacade = inject(ExercisesStoreFacade);
  private readonly loggerService = inject(LoggerService);

  private readonly studysetId$ = new ReplaySubject<number>(1);
  /** Ends the request for a page that the new filter does not want. */
  private readonly filterChanged$ = new Subject<void>();
  /** The last that has arrived. */
  private pageNumber = 0;
  private readonly isMoreThere = signal(false);
  readonly hasMore = this.isMoreThere.asReadonly();

  constructor() {
    this.studysetId$
      .pipe(
        distinctUntilChanged(),
        switchMap((id) => this.exercisesStoreFacade.currentFilterForStudysetId(id).pipe(skip(1))),
        switchMap(() => {
          this.filterChanged$.next();
          return this.loadFirst();
        }),
        takeUntilDestroyed(),
      )
      .subscribe();
  }

  setStudysetId(id: number): void {
    this.studysetId$.next(id);
  }

  // Both emit once, also after a failure

  loadFirst(): Observable<void> {
    return this.loadPage(1);
  }
  /** After a failure the next call asks for the same page again. */
  loadMore(): Observable<void> {
    return defer(() => this.loadPage(this.pageNumber + 1));
  }

  private loadPage(pageNumber: number): Observable<void> {
    return this.studysetId$.pipe(
      take(1),
      switchMap((id) =>
        this.exercisesService.loadStudysetExerciseChunk(id, pageNumber).pipe(
          takeUntil(this.filterChanged$),
          switchMap(({ totalCount }) =>
            this.exercisesStoreFacade.exercisesForStudysetId(id).pipe(
              take(1),
              tap(({ length }) => {
                this.pageNumber = pageNumber;
                this.isMoreThere.set(totalCount > length);
              }),
            ),
          ),
        ),
      ),
      catchError((error: unknown) => {
        this.loggerService.warn('Error fetching exercises', error);
        return of(undefined);
      }),
      defaultIfEmpty(undefined),
      switchToVoidOnce(),
    );
  }
}
