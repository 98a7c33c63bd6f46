/*
 * Empties the study plan on logout by answering that action with clearStudyplanEvents, which takes
 * the reducer back to its initial state, including the record of fetched years.
 */
import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { map } from 'rxjs';
import { StudyplanActions } from '@/data/store/studyplan/studyplan.slice';
import { UserActions } from '@/data/store/user/user.slice';

@Injectable({ providedIn: 'root' })
export class StudyplanLogoutEffects {
  private readonly actions$ = inject(Actions);

  readonly removeEventsOnLogout$ = createEffect(() => {
    return this.actions$.pipe(
      ofType(UserActions.logout),
      map(() => StudyplanActions.clearStudyplanEvents()),
    );
  });
}
