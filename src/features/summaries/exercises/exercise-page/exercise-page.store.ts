/*
 * Finds the exercise named by the route's parameters and keeps track of its neighbours in the list
 * it was opened from. The parameters are read once, from the route snapshot, and become one
 * context object, so the remaining code need not ask whether the list belongs to a studyset or a
 * textbook chapter. Loaded chunks are not read here: loadPage() is run, and the exercise, its
 * neighbours and the next page come back through signals on the store facade. load() has to be
 * called from outside, while the subscription in the constructor fetches further pages by itself
 * once isInView is true.
 */
import { DestroyRef, Injectable, computed, inject, linkedSignal, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import type { NavigationOptions } from '@ionic/angular/nav-controller';
import { EMPTY, Observable, of, retry, switchMap } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { firstValueOrNull } from '@/core/util/stream-operators';
import { ExercisesService } from '@/data/api/exercises/exercises.service';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { ExercisesStoreFacade } from '@/data/store/exercises/exercises-store.facade';
import { ExerciseNeighborIds } from '@/data/store/exercises/exercises.slice';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { ExerciseChunk } from '@/models/exercise';
import { ExerciseFilterSettings } from '@/models/exercise-filter';
import { FeedbackState } from '@/models/feedback-state';
import { NavigationService } from '@/session/navigation.service';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';

/** The list from which the exercise was opened: that of a studyset, or of a chapter of a textbook. */
interface ExerciseContext {
  /** Where the way back leads when the page was opened directly. */
  readonly address: string;
  /**
   * Has to emit as soon as it is subscribed to, because currentNeighborIds is built with
   * requireSync and throws otherwise.
   */
  readonly neighborIds$: Observable<ExerciseNeighborIds>;
  /**
   * Undefined ends both the search in find() and the loading ahead.
   */
  readonly nextPage$: Observable<number | undefined>;
  loadPage(page: number): Observable<ExerciseChunk>;
  setFilter(filter: ExerciseFilterSettings): void;
  rate(exerciseId: number, state: FeedbackState): Observable<void>;
  open(exerciseId: number, options: NavigationOptions): Promise<boolean>;
}

/** In milliseconds, until a page that did not come is asked for again. */
const RETRY_DELAY = 10_000;

/** The exercise that the address names, and its place in the list from which it was opened. */
@Injectable()
export class ExercisePageStore {
  private readonly customDialogService = inject(CustomDialogService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly exercisesService = inject(ExercisesService);
  private readonly exercisesStoreFacade = inject(ExercisesStoreFacade);
  private readonly loggerService = inject(LoggerService);
  private readonly navigationService = inject(NavigationService);
  private readonly studysetsService = inject(StudysetsService);
  private readonly params = inject(ActivatedRoute).snapshot.paramMap;

  /**
   * A missing parameter becomes 0 and a malformed one NaN. Both are falsy, so the checks below
   * treat them alike as no id.
   */
  private readonly exerciseId = Number(this.params.get('exerciseId'));
  private readonly studysetId = Number(this.params.get('studysetId'));
  /** Undefined in a studyset. */
  readonly textbookContext = this.readTextbookContext();
  /**
   * Has to stay below studysetId and textbookContext, which findContext() reads, since fields are
   * initialised from top to bottom. Undefined when the address names neither kind of list.
   */
  readonly context = this.findContext();

  readonly studyset = toSignal(
    this.studysetId ? inject(StudysetsStoreFacade).studysetByIdUnfiltered(this.studysetId) : EMPTY,
  );
  readonly exercise = toSignal(this.exercisesStoreFacade.exerciseById(this.exerciseId));
  readonly isLoading = signal(true);
  readonly isInView = signal(false);
  private readonly currentNeighborIds = toSignal(this.context?.neighborIds$ ?? of<ExerciseNeighborIds>({}), {
    requireSync: true,
  });
  /** The store knows only those of the page in view. */
  readonly neighborIds = linkedSignal<{ isInView: boolean; latest: ExerciseNeighborIds }, ExerciseNeighborIds>({
    source: () => ({ isInView: this.isInView(), latest: this.currentNeighborIds() }),
    // Out of view the last value is kept, and before the first view it is empty. If the next id
    // was 8 and the store then drops it while the page is hidden, 8 stays until the page is in
    // view again and takes the latest.
    computation: ({ isInView, latest }, previous) => (isInView ? latest : (previous?.value ?? {})),
  });

  private readonly nextPage = toSignal(this.context?.nextPage$ ?? EMPTY);
  /** At the end of what has been loaded. */
  private readonly wantedPage = computed(() => {
    // A missing next neighbour means the end only once the exercise itself is there. This also
    // keeps the subscription idle while find() is still loading pages in search of it.
    const isAtEnd = this.isInView() && !!this.exercise() && !this.neighborIds().nextExerciseId;
    return isAtEnd ? this.nextPage() : undefined;
  });

  constructor() {
    // A new page number, or undefined, makes switchMap drop the running request together with its
    // retries. Without that, a failing request would be repeated every ten seconds for as long as
    // the store lives, as retry has no count here.
    toObservable(this.wantedPage)
      .pipe(
        switchMap((page) => (page && this.context?.loadPage(page).pipe(retry({ delay: RETRY_DELAY }))) || EMPTY),
        takeUntilDestroyed(),
      )
      .subscribe();
  }

  async load(): Promise<void> {
    if (!this.context) {
      void this.customDialogService.showAlertMessage('ERROR.ERROR_GENERIC');
      void this.navigationService.goBack();
      return;
    }
    try {
      // Without it the library opens
      if (this.studysetId) await firstValueOrNull(this.studysetsService.fetchStudysetIfNecessary(this.studysetId));
    } catch {
      return;
    }
    // Skipped when the store already holds the exercise. find() handles its own errors, so loading
    // also ends after a search that failed.
    if (!this.exercise()) await this.find(this.context);
    this.isLoading.set(false);
  }

  /** In a list that has been loaded no further, or not at all: the page was opened directly. */
  private async find(context: ExerciseContext): Promise<void> {
    try {
      // Without a usable id no page is asked for, and the check after the loop reports the error.
      let page = this.exerciseId ? 1 : undefined;
      while (page && !this.exercise()) {
        // The DestroyRef is passed on because this runs outside the injection context, where
        // takeUntilDestroyed() could not find one itself.
        const chunk = await firstValueOrNull(context.loadPage(page).pipe(takeUntilDestroyed(this.destroyRef)));
        // The page was left
        if (!chunk) return;
        page = this.nextPage();
      }
      // Reached without an exercise when the list has no further page. Throwing leads to the same
      // message as a failed request.
      if (!this.exercise()) throw new Error('The exercise is not part of the list');
    } catch (error) {
      this.loggerService.error(error);
      void this.customDialogService.showAlertMessage('ERROR.ERROR_EXERCISES_GET', () =>
        this.navigationService.navigateToLibrary(),
      );
    }
  }

  private readTextbookContext(): { readonly textbookId: number; readonly chapterId: number } | undefined {
    const textbookId = Number(this.params.get('textbookId'));
    const chapterId = Number(this.params.get('chapterId'));
    return textbookId && chapterId ? { textbookId, chapterId } : undefined;
  }

  private findContext(): ExerciseContext | undefined {
    const { exercisesService, exercisesStoreFacade, navigationService, studysetId, textbookContext } = this;
    // The chapter wins if the address should hold a studyset id as well.
    if (textbookContext) {
      const { textbookId, chapterId } = textbookContext;
      return {
        address: `textbooks/${textbookId}/chapters/${chapterId}`,
        neighborIds$: exercisesStoreFacade.exerciseNeighborIdsForChapterId(chapterId),
        nextPage$: exercisesStoreFacade.nextPageForChapterId(chapterId),
        loadPage: (page) => exercisesService.loadTextbookExerciseChunk(textbookId, chapterId, page),
        setFilter: (filter) => exercisesStoreFacade.setFilterForTextbookChapter(chapterId, filter),
        rate: (id, state) => exercisesService.updateExerciseStateForTextbookChapter(textbookId, chapterId, id, state),
        open: (id, options) => navigationService.navigateToTextbookChapterExercise(textbookId, chapterId, id, options),
      };
    }
    if (!studysetId) return undefined;
    return {
      address: `studyset/${studysetId}`,
      neighborIds$: exercisesStoreFacade.exerciseNeighborIdsForStudysetId(studysetId),
      nextPage$: exercisesStoreFacade.nextPageForStudysetId(studysetId),
      loadPage: (page) => exercisesService.loadStudysetExerciseChunk(studysetId, page),
      setFilter: (filter) => exercisesStoreFacade.setFilterForStudyset(studysetId, filter),
      rate: (id, state) => exercisesService.updateExerciseStateForStudyset(studysetId, id, state),
      open: (id, options) => navigationService.navigateToStudysetExercise(studysetId, id, options),
    };
  }
}
