import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { map, mergeMap } from 'rxjs';
import { Studyset } from '@/models/studyset';
import { StudysetNumbersService } from '@/data/store/studysets/studyset-numbers.service';
import { StudysetsActions } from '@/data/store/studysets/studysets.slice';
import { SummariesActions } from '@/data/store/summaries/summaries.slice';

@Injectable({ providedIn: 'root' })
export class SummariesEffects {
  private readonly actions$ = inject(Actions);
  private readonly studysetNumbersService = inject(StudysetNumbersService);

  readonly removeSummariesForStudyset$ = createEffect(() => {
    return this.actions$.pipe(
      ofType(StudysetsActions.removeContentForStudyset),
      map(({ studysetId }) => SummariesActions.removeSummariesForStudyset({ studysetId })),
    );
  });

  readonly incrementSummaryCountInStudysets$ = createEffect(
    () => {
      return this.actions$.pipe(
        ofType(SummariesActions.addSummary),
        mergeMap(({ studyset }) => this.changeCount(studyset, 1)),
      );
    },
    { dispatch: false },
  );

  readonly decrementSummaryCountInStudysets$ = createEffect(
    () => {
      return this.actions$.pipe(
        ofType(SummariesActions.deleteSummary),
        mergeMap(({ studyset }) => this.changeCount(studyset, -1)),
      );
    },
    { dispatch: false },
  );

  private changeCount({ id, parentId }: Studyset, by: number) {
    return this.studysetNumbersService.applyActionToStudysets(parentId ? [id, parentId] : [id], (builder) =>
      builder.summaryCount(Math.max(builder.studyset.summaryCount + by, 0)),
    );
  }
}
