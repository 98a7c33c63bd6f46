/*
 * Keeps the rest of the store in step when studysets are added, removed or deleted. Two effects
 * turn one action into another: logging out clears the studysets, and removing one asks for its
 * content to be removed too. The other two correct the numbers of the parent through
 * changeParent(), which hands the work to the numbers service.
 */
import { inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { map, mergeMap } from 'rxjs';
import { Studyset } from '@/models/studyset';
import { StudysetUpdateBuilder } from '@/models/studyset-update.builder';
import { StudysetNumbersService } from '@/data/store/studysets/studyset-numbers.service';
import { StudysetsActions } from '@/data/store/studysets/studysets.slice';
import { UserActions } from '@/data/store/user/user.slice';

/** What a parent counts of its subtopics' content, beside the subtopics themselves. */
const CountsOfContent = [
  'flashcardCount',
  'flashcardGoodCount',
  'flashcardMediumCount',
  'flashcardBadCount',
  'flashcardTrashCount',
  'flashcardUnseenCount',
  'slidesetCount',
  'summaryCount',
] as const;

/** What follows in the store when studysets come and go. */
export abstract class StudysetsCountEffects {
  protected readonly actions$ = inject(Actions);
  private readonly studysetNumbersService = inject(StudysetNumbersService);

  readonly clearStudysetsOnLogout$ = createEffect(() => {
    return this.actions$.pipe(
      ofType(UserActions.logout),
      map(() => StudysetsActions.clearStudysets()),
    );
  });

  readonly removeContentForStudyset$ = createEffect(() => {
    return this.actions$.pipe(
      ofType(StudysetsActions.removeStudyset),
      map(({ studysetId }) => StudysetsActions.removeContentForStudyset({ studysetId })),
    );
  });

  /**
   * The service applies the change itself. Without dispatch: false NgRx would treat what it emits
   * as further actions.
   */
  readonly incrementSubtopicCount$ = createEffect(
    () => {
      return this.actions$.pipe(
        ofType(StudysetsActions.addStudyset),
        mergeMap(({ studyset }) =>
          this.changeParent(studyset, (builder) => builder.subtopicCount(builder.studyset.subtopicCount + 1)),
        ),
      );
    },
    { dispatch: false },
  );

  readonly updateCountsWhenSubtopicIsDeleted$ = createEffect(
    () => {
      return this.actions$.pipe(
        ofType(StudysetsActions.deleteStudyset),
        mergeMap(({ studyset }) =>
          this.changeParent(studyset, (builder) => {
            builder.subtopicCount(Math.max(builder.studyset.subtopicCount - 1, 0));
            // Stops at zero, since the parent's number can be lower than the subtopic's: 5
            // flashcards less 7 gives 0, not -2.
            for (const count of CountsOfContent) builder[count](Math.max(builder.studyset[count] - studyset[count], 0));
          }),
        ),
      );
    },
    { dispatch: false },
  );

  /**
   * A studyset without a parent gives an empty list, so nothing is changed.
   */
  private changeParent({ parentId }: Studyset, change: (builder: StudysetUpdateBuilder) => void) {
    return this.studysetNumbersService.applyActionToStudysets(parentId ? [parentId] : [], change);
  }
}
