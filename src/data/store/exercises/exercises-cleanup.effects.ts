/*
 * Listens for the removal of a studyset's content and answers with the action that removes the
 * exercises of the same studyset.
 */
import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { map } from 'rxjs';
import { ExercisesActions } from '@/data/store/exercises/exercises.slice';
import { StudysetsActions } from '@/data/store/studysets/studysets.slice';

@Injectable({ providedIn: 'root' })
export class ExercisesCleanupEffects {
  private readonly actions$ = inject(Actions);

  /**
   * createEffect calls this function at once, so actions$ has to be initialised above it.
   */
  readonly removeExercisesForStudyset$ = createEffect(() => {
    return this.actions$.pipe(
      ofType(StudysetsActions.removeContentForStudyset),
      map(({ studysetId }) => ExercisesActions.removeExercisesForStudyset({ studysetId })),
    );
  });
}
