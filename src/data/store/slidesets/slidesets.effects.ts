/*
 * Keeps other parts of the store in step with the slidesets. When the content of a studyset is
 * removed, its slidesets are told to go too. When a slideset is added or removed, the count of
 * each studyset concerned moves by one.
 */
import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { map, mergeMap } from 'rxjs';
import { uniqueElements } from '@/core/util/lists';
import { Slideset } from '@/models/slideset';
import { SlidesetsActions } from '@/data/store/slidesets/slidesets.slice';
import { StudysetNumbersService } from '@/data/store/studysets/studyset-numbers.service';
import { StudysetsActions } from '@/data/store/studysets/studysets.slice';

@Injectable({ providedIn: 'root' })
export class SlidesetsEffects {
  private readonly actions$ = inject(Actions);
  private readonly studysetNumbersService = inject(StudysetNumbersService);

  readonly removeSlidesetsForStudyset$ = createEffect(() => {
    return this.actions$.pipe(
      ofType(StudysetsActions.removeContentForStudyset),
      map(({ studysetId }) => SlidesetsActions.removeSlidesetsForStudyset({ studysetId })),
    );
  });

  readonly incrementSlidesetCountInStudysets$ = createEffect(
    () => {
      // With mergeMap a second addition does not cancel a count change that is still running.
      return this.actions$.pipe(
        ofType(SlidesetsActions.addSlideset),
        mergeMap(({ studysetId, slideset }) => this.changeCount(studysetId, slideset, 1)),
      );
    },
    { dispatch: false },
  );

  readonly decrementSlidesetCountInStudysets$ = createEffect(
    () => {
      // Works from the slideset in the action, because the reducer has already taken it out of the
      // store.
      return this.actions$.pipe(
        ofType(SlidesetsActions.removeSlideset),
        mergeMap(({ studysetId, slideset }) => this.changeCount(studysetId, slideset, -1)),
      );
    },
    { dispatch: false },
  );

  /**
   * The given studyset may also be among the slideset's own studysetIds; without uniqueElements it
   * could be counted twice. The count stops at 0, so 0 with -1 stays 0.
   */
  private changeCount(studysetId: number, { studysetIds }: Slideset, by: number) {
    return this.studysetNumbersService.applyActionToStudysets(uniqueElements([studysetId, ...studysetIds]), (builder) =>
      builder.slidesetCount(Math.max(builder.studyset.slidesetCount + by, 0)),
    );
  }
}
