import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { map } from 'rxjs';
import { StudysetsActions } from '@/data/store/studysets/studysets.slice';
import { TagsActions } from '@/data/store/tags/tags.slice';

@Injectable({ providedIn: 'root' })
export class TagsCleanupEffects {
  private readonly actions$ = inject(Actions);

  readonly removeTagsForStudyset$ = createEffect(() => {
    return this.actions$.pipe(
      ofType(StudysetsActions.removeContentForStudyset),
      map(({ studysetId }) => TagsActions.removeTagsForStudyset({ studysetId })),
    );
  });
}
