import { Injectable, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { ComponentStore } from '@ngrx/component-store';
import { tapResponse } from '@ngrx/operators';
import {
  EMPTY,
  Observable,
  Subject,
  catchError,
  concat,
  exhaustMap,
  filter,
  map,
  startWith,
  switchMap,
  take,
} from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { ExercisesService } from '@/data/api/exercises/exercises.service';
import { TextbooksService } from '@/data/api/textbooks/textbooks.service';
import { nextExercisePage } from '@/models/exercise';
import { ExerciseFilterSettings } from '@/models/exercise-filter';
import { ExercisesStoreFacade } from '@/data/store/exercises/exercises-store.facade';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';

interface TextbookExerciseListState {
  /** Under the current filter. */
  readonly pagesFetched: number;
  readonly isLoading: boolean;
  /** Whether the page that was asked for last has not come. */
  readonly isPageMissing: boolean;
}

const initialState: TextbookExerciseListState = { pagesFetched: 0, isLoading: false, isPageMissing: false };

/** Loads a chapter's exercises page by page into the root store, where the page of a single exercise finds them too. */
@Injectable()
export class TextbookExerciseListStore extends ComponentStore<TextbookExerciseListState> {
  private readonly exercisesService = inject(ExercisesService);
  private readonly exercisesStoreFacade = inject(ExercisesStoreFacade);
  private readonly textbooksService = inject(TextbooksService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly loggerService = inject(LoggerService);
  private readonly routeParams = inject(ActivatedRoute).snapshot.paramMap;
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
            if (!failures) void this.customDialogService.showAlertMessage('ERROR.ERROR_TEXTBOOK_CHAPTER_GET');
            return EMPTY;
          }),
        ),
      ),
      take(1),
    ),
  );
  readonly exercises = toSignal(this.exercisesStoreFacade.exercisesForChapterId(this.chapterId), { requireSync: true });
  readonly isLoading = this.selectSignal((state) => state.isLoading);
  readonly hasFailed = this.selectSignal((state) => state.isPageMissing && !state.isLoading);
  readonly infiniteScrollEnabled = computed(() => this.nextPage() !== undefined);

  private readonly totalCount = toSignal(this.exercisesStoreFacade.filteredCountForChapterId(this.chapterId));
  private readonly nextPage = computed(() => {
    const { pagesFetched } = this.state();
    return pagesFetched ? nextExercisePage(pagesFetched, this.exercises().length, this.totalCount() ?? 0) : 1;
  });

  private readonly loadPages = this.effect<ExerciseFilterSettings>((filter$) =>
    filter$.pipe(
      // A new filter abandons the page on its way
      switchMap(() => {
        this.setState(initialState);
        const laterPages$ = this.nextPageRequests$.pipe(
          map(() => this.nextPage()),
          filter((page) => page !== undefined),
          // Reaching the end again while a page is on its way must not ask for it twice
          exhaustMap((page) => this.loadPage(page)),
        );
        // Not `nextPage()`: inside a reaction to a store, what was just written cannot be read back yet
        return concat(this.loadPage(1), laterPages$);
      }),
    ),
  );

  constructor() {
    super(initialState);
    this.loadPages(this.filter$);
  }

  /** Asks again for a page that has failed. */
  loadNextPage(): void {
    this.nextPageRequests$.next();
  }

  private loadPage(page: number): Observable<unknown> {
    this.patchState({ isLoading: true, isPageMissing: true });
    return this.exercisesService.loadTextbookExerciseChunk(this.textbookId, this.chapterId, page).pipe(
      tapResponse({
        next: () => this.patchState({ pagesFetched: page, isPageMissing: false }),
        error: (error) => this.loggerService.error(error),
        finalize: () => this.patchState({ isLoading: false }),
      }),
    );
  }
}
