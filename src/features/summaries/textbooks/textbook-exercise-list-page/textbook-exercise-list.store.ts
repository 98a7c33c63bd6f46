/*
 * Reads the chapter from the route and offers its details, exercises and further pages. The
 * exercises are not taken from the responses here but from the root store, which the signals
 * follow. A new filter loads the first page, while loadNextPage() asks for more and also repeats a
 * failed request for the chapter itself.
 */
import { Injectable, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { EMPTY, Subject, catchError, exhaustMap, startWith, switchMap, take } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { ExercisePages } from '@/data/api/exercises/exercise-pages';
import { ExercisesService } from '@/data/api/exercises/exercises.service';
import { TextbooksService } from '@/data/api/textbooks/textbooks.service';
import { ExercisesStoreFacade } from '@/data/store/exercises/exercises-store.facade';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';

/** Loads a chapter's exercises page by page into the root store, where the page of a single exercise finds them too. */
@Injectable()
export class TextbookExerciseListStore {
  private readonly exercisesService = inject(ExercisesService);
  private readonly exercisesStoreFacade = inject(ExercisesStoreFacade);
  private readonly textbooksService = inject(TextbooksService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly loggerService = inject(LoggerService);
  private readonly routeParams = inject(ActivatedRoute).snapshot.paramMap;
  /**
   * Has to stand above the chapter field, as toSignal subscribes to it at once while the fields
   * are being set up.
   */
  private readonly nextPageRequests$ = new Subject<void>();

  readonly textbookId = Number(this.routeParams.get('textbookId'));
  readonly chapterId = Number(this.routeParams.get('chapterId'));
  readonly filter$ = this.exercisesStoreFacade.currentFilterForChapterId(this.chapterId);

  /** After a failure asked for again together with the next exercises. */
  readonly chapter = toSignal(
    this.nextPageRequests$.pipe(
      startWith(undefined),
      exhaustMap((_, failures) =>
        this.textbooksService.fetchTextbookChapter(this.textbookId, this.chapterId).pipe(
          catchError((error: unknown) => {
            this.loggerService.error(error);
            if (!failures)
              void this.customDialogService.showAlertMessage('ERROR.ERROR_TEXTBOOK_CHAPTER_GET', undefined, {
                givesWay: true,
              });
            return EMPTY;
          }),
        ),
      ),
      take(1),
    ),
  );
  /**
   * The store must deliver a list at once, or toSignal throws; in return the signal is never
   * undefined.
   */
  readonly exercises = toSignal(this.exercisesStoreFacade.exercisesForChapterId(this.chapterId), { requireSync: true });
  readonly pages = new ExercisePages(toSignal(this.exercisesStoreFacade.nextPageForChapterId(this.chapterId)), (page) =>
    this.exercisesService.loadTextbookExerciseChunk(this.textbookId, this.chapterId, page),
  );

  constructor() {
    this.filter$
      .pipe(
        switchMap(() => this.pages.loadFirst()),
        takeUntilDestroyed(),
      )
      .subscribe();
    this.nextPageRequests$
      .pipe(
        exhaustMap(() => this.pages.loadMore()),
        takeUntilDestroyed(),
      )
      .subscribe();
  }

  /** Asks again for a page that has failed. */
  loadNextPage(): void {
    this.nextPageRequests$.next();
  }
}
