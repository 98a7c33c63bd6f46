import { Injectable, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { Observable, ReplaySubject, defaultIfEmpty, distinctUntilChanged, skip, switchMap, take } from 'rxjs';
import { ExercisePages } from '@/data/api/exercises/exercise-pages';
import { ExercisesService } from '@/data/api/exercises/exercises.service';
import { ExercisesStoreFacade } from '@/data/store/exercises/exercises-store.facade';

/** Brings the exercises of a page's studyset into the store, some at a time. */
@Injectable()
export class StudysetExercisesService {
  private readonly exercisesService = inject(ExercisesService);
  private readonly exercisesStoreFacade = inject(ExercisesStoreFacade);
  private readonly studysetId$ = new ReplaySubject<number>(1);

  readonly pages = new ExercisePages(
    toSignal(this.studysetId$.pipe(switchMap((id) => this.exercisesStoreFacade.nextPageForStudysetId(id)))),
    (page) =>
      this.studysetId$.pipe(
        take(1),
        switchMap((id) => this.exercisesService.loadStudysetExerciseChunk(id, page)),
      ),
  );

  constructor() {
    this.studysetId$
      .pipe(
        distinctUntilChanged(),
        switchMap((id) => this.exercisesStoreFacade.currentFilterForStudysetId(id).pipe(skip(1))),
        switchMap(() => this.pages.loadFirst()),
        takeUntilDestroyed(),
      )
      .subscribe();
  }

  setStudysetId(id: number): void {
    this.studysetId$.next(id);
  }

  // Both emit once, also after a failure

  loadFirst(): Observable<void> {
    return this.pages.loadFirst().pipe(defaultIfEmpty(undefined));
  }
  /** After a failure the next call asks for the same page again. */
  loadMore(): Observable<void> {
    return this.pages.loadMore().pipe(defaultIfEmpty(undefined));
  }
}
