/*
 * Gathers everything the page of one studyset shows into a single view model. Setting an id starts
 * two chains: one follows the studyset itself, the other requests its content and, once that has
 * come or patience has run out, follows the lists in the shared store. Requests serve to fill the
 * store, and the page reads from there rather than from the answers. A regained connection loads
 * again if subtopics or flashcards had failed. On destruction, studysets that no open page or
 * library needs are removed from the store.
 */
import { DestroyRef, Injectable, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import {
  EMPTY,
  Observable,
  ReplaySubject,
  catchError,
  combineLatest,
  concat,
  defaultIfEmpty,
  distinctUntilChanged,
  endWith,
  filter,
  first,
  forkJoin,
  ignoreElements,
  map,
  merge,
  of,
  skip,
  switchMap,
  take,
  tap,
  timer,
} from 'rxjs';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { LoggerService } from '@/core/errors/logger.service';
import { isRefused } from '@/core/http/is-refused';
import {
  filterDefined,
  firstValueOrNull,
  shareReplayWithRefCount,
  switchToVoidOnce,
} from '@/core/util/stream-operators';
import { SlidesetsService } from '@/data/api/slidesets/slidesets.service';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { SummaryService } from '@/data/api/summaries/summary.service';
import { TagsProxyService } from '@/data/api/tags/tags-proxy.service';
import { UnavailableStudysetService } from '@/data/api/studysets/unavailable-studyset.service';
import { ExercisesStoreFacade } from '@/data/store/exercises/exercises-store.facade';
import { SlidesetsStoreFacade } from '@/data/store/slidesets/slidesets-store.facade';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { SummariesStoreFacade } from '@/data/store/summaries/summaries-store.facade';
import { TagsStoreFacade } from '@/data/store/tags/tags-store.facade';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { FlashcardDataService } from '@/features/learning/public/flashcard-data/flashcard-data.service';
import { BulkGenerateFlashcardsService } from '@/features/quiz-ai/public/tasks/bulk-generate-flashcards.service';
import { Exercise } from '@/models/exercise';
import { FlashcardLocation, getDefaultFilterSettings } from '@/models/flashcard-filter-settings';
import { Studyset } from '@/models/studyset';
import { isFavoriteOrOwnRootStudyset, isOriginalStudyset, isOwnStudyset } from '@/models/studyset-predicates';
import { Tag, TagContentType } from '@/models/tag';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { StudysetFavoriteLocation } from '../public/studyset-card/studyset-favorite-location';
import { OpenStudysetPages } from './open-studyset-pages';
import { StudysetExercisesService } from './studyset-exercises.service';

interface StudysetContent {
  readonly subtopicIds: readonly number[];
  /** The newest first. */
  readonly summaryIds: readonly number[];
  readonly slidesetIds: readonly number[];
  readonly exercises: readonly Exercise[];
  readonly exerciseStudysetTags: readonly Tag[];
  readonly flashcardStudysetTags: readonly Tag[];
  readonly allParentTags: readonly Tag[];
}

/**
 * Stands in until the first content arrives, so the view model can read its lists without checks.
 */
const NOTHING: StudysetContent = {
  subtopicIds: [],
  summaryIds: [],
  slidesetIds: [],
  exercises: [],
  exerciseStudysetTags: [],
  flashcardStudysetTags: [],
  allParentTags: [],
};

/** So long the page waits for all of its content, to show it at once. */
const PATIENCE_MS = 4000;

/** What the page of one studyset shows. Content appears all at once, so that nothing jumps, and then follows the store. */
@Injectable()
export class StudysetPageStore {
  private readonly flashcardDataService = inject(FlashcardDataService);
  private readonly studysetsService = inject(StudysetsService);
  private readonly summaryService = inject(SummaryService);
  private readonly slidesetsService = inject(SlidesetsService);
  private readonly studysetExercisesService = inject(StudysetExercisesService);
  private readonly tagsProxyService = inject(TagsProxyService);
  private readonly bulkGenerateFlashcardsService = inject(BulkGenerateFlashcardsService);
  private readonly studysetsStoreFacade = inject(StudysetsStoreFacade);
  private readonly summariesStoreFacade = inject(SummariesStoreFacade);
  private readonly slidesetsStoreFacade = inject(SlidesetsStoreFacade);
  private readonly exercisesStoreFacade = inject(ExercisesStoreFacade);
  private readonly tagsStoreFacade = inject(TagsStoreFacade);
  private readonly userStoreFacade = inject(UserStoreFacade);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly unavailableStudysetService = inject(UnavailableStudysetService);
  private readonly loggerService = inject(LoggerService);
  private readonly openStudysetPages = inject(OpenStudysetPages);
  /**
   * Registers this page at once; the returned function later tells which studyset it shows. The
   * cleanup asks the same registry whether a studyset is still open somewhere.
   */
  private readonly nameStudyset = this.openStudysetPages.register();

  /**
   * Replays the last id, so that loadSubtopics() and other late subscribers get it without waiting
   * for a new one.
   */
  private readonly studysetId$ = new ReplaySubject<number>(1);
  private readonly currentStudyset = signal<Studyset | undefined>(undefined);
  private readonly content = signal(NOTHING);
  /**
   * Turns false with the first content and is not raised again, which is why a reload leaves the
   * present content in view.
   */
  private readonly isLoading = signal(true);
  /**
   * Differs from isLoading: content may be shown after the waiting time while some requests are
   * still open.
   */
  private readonly hasLoadedAll = signal(false);
  private readonly haveSubtopicsFailed = signal(false);
  private readonly haveFlashcardsFailed = toSignal(
    this.flashcardDataService.loading$.pipe(map(({ error }) => !!error)),
    { initialValue: false },
  );
  /**
   * Stays an empty list until the service emits for the first time.
   */
  private readonly flashcardIds = toSignal(
    this.flashcardDataService.flashcards$.pipe(map(({ flashcardIds }) => flashcardIds)),
    { initialValue: [] },
  );

  private readonly isFlashcardGenerationProcessing = toSignal(
    this.studysetId$.pipe(switchMap((id) => this.bulkGenerateFlashcardsService.isProcessing(id))),
    { initialValue: false },
  );

  readonly studyset = this.currentStudyset.asReadonly();

  /** Nothing until the studyset is known. */
  readonly viewModel = computed(() => {
    const studyset = this.currentStudyset();
    // Every field below may rely on a studyset, and the template has one value to check.
    if (!studyset) return undefined;
    const content = this.content();
    const flashcardIds = this.flashcardIds();
    const isCreatorView = isOwnStudyset(studyset);
    const { subtopicIds, summaryIds, slidesetIds, exercises } = content;
    // Counts the lists that are not empty: 3 subtopics, no summaries, no slidesets and 65
    // exercises give 2. Flashcards are counted separately.
    const categories = [subtopicIds, summaryIds, slidesetIds, exercises].filter(({ length }) => length).length;
    // The count on the studyset already tells of flashcards while the list of ids is still empty.
    const hasFlashcards = flashcardIds.length > 0 || studyset.flashcardCount > 0;
    const loading = this.isLoading();
    // The creator gets the flashcards section even when it is empty, and therefore does not see
    // the disclaimer about missing content.
    const showFlashcards = isCreatorView || hasFlashcards;
    return {
      ...content,
      studyset,
      loading,
      haveSubtopicsFailed: this.haveSubtopicsFailed(),
      flashcardIds,
      isCreatorView,
      showFlashcards,
      onlyOneContentCategory: categories + Number(hasFlashcards) <= 1,
      // What is still on its way is not missing
      showNoContentDisclaimer: this.hasLoadedAll() && !categories && !showFlashcards,
      exercisesInfiniteScrollEnabled: this.studysetExercisesService.pages.hasMore(),
      isFlashcardGenerationProcessing: this.isFlashcardGenerationProcessing(),
    };
  });

  constructor() {
    // Setting the same id twice in a row does not start the two chains below again.
    const studysetId$ = this.studysetId$.pipe(distinctUntilChanged());
    // With a new id, switchMap lets go of the previous studyset, so its late updates cannot
    // overwrite the new one.
    studysetId$
      .pipe(
        switchMap((id) => this.followStudyset(id)),
        takeUntilDestroyed(),
      )
      .subscribe((studyset) => this.currentStudyset.set(studyset));
    // The take(1) matters: the studyset in the store changes often, for example as a favourite,
    // and without it each change would load all content again.
    studysetId$
      .pipe(
        // Its own copy is enough to start with
        switchMap((id) => this.studysetsStoreFacade.studysetById(id).pipe(take(1))),
        switchMap((studyset) => {
          // Has to come before loadContent(), which waits until the flashcard service reports that
          // it has loaded or failed.
          this.flashcardDataService.fetchFlashcards(studyset.id, {
            withInitialFilterSettings: getDefaultFilterSettings(FlashcardLocation.CONSUMER_STUDYSET),
          });
          // loadContent() completes without a value, so endWith() makes one that marks the end and
          // can win against the timer. Sharing keeps the two subscriptions below from sending
          // every request twice.
          const loaded$ = this.loadContent(studyset).pipe(
            endWith(undefined),
            tap(() => this.hasLoadedAll.set(true)),
            shareReplayWithRefCount(1),
          );
          // One request that hangs does not keep what the others have brought
          const ready$ = merge(loaded$, timer(PATIENCE_MS)).pipe(take(1));
          // The first branch keeps the load subscribed after ready$ has taken its one value. If a
          // request takes 9 seconds, content appears after 4, and hasLoadedAll still turns true
          // after 9; without this branch the load would be cancelled at 4.
          return merge(loaded$.pipe(ignoreElements()), ready$.pipe(switchMap(() => this.followContent(studyset.id))));
        }),
        filterDefined(),
        takeUntilDestroyed(),
      )
      .subscribe((content) => {
        this.content.set(content);
        this.isLoading.set(false);
      });
    // The first state is skipped because it is no change. Going from connected to disconnected and
    // back passes the filter once, at the return, and reloads only if subtopics or flashcards had
    // failed.
    inject(AppStoreFacade)
      .connectionInfo$.pipe(
        map(({ isConnected }) => isConnected),
        distinctUntilChanged(),
        skip(1),
        filter((isConnected) => isConnected && (this.haveSubtopicsFailed() || this.haveFlashcardsFailed())),
        switchMap(() => this.reloadContent()),
        takeUntilDestroyed(),
      )
      .subscribe();
    // The cleanup awaits reads of the store and may go on after the page is gone; nothing waits
    // for it.
    inject(DestroyRef).onDestroy(() => void this.removeWhatNobodyNeeds());
  }

  setStudysetId(id: number): void {
    this.nameStudyset(id);
    // Has to precede the emission below. That can reach loadFirst() synchronously, which takes no
    // id and relies on the one set here.
    this.studysetExercisesService.setStudysetId(id);
    this.studysetId$.next(id);
  }

  onToggleFavorite(): void {
    const studyset = this.currentStudyset();
    if (!studyset) return;
    // The page does not change its own copy. The new state comes back through the store that
    // followStudyset() listens to.
    this.studysetsService
      .markStudysetAsFavorite(studyset, {
        isFavorite: !studyset.isFavorite,
        location: StudysetFavoriteLocation.CONSUMER_STUDYSET,
      })
      .subscribe({ error: () => void this.customDialogService.showAlertMessage('ERROR.ERROR_GENERIC') });
  }

  /** Emits once, also after a failure: the next call asks for the same page again. */
  loadMoreExercises(): Observable<void> {
    return this.studysetExercisesService.loadMore();
  }

  loadSubtopics(): Observable<unknown> {
    // Waits for an id if none is set yet, then makes one request for the current one. It serves
    // loadContent() and can also be called alone to try again.
    return this.studysetId$.pipe(
      take(1),
      switchMap((id) => this.studysetsService.getSubtopics(id)),
      tap({
        // This tap has to stand before orWarn(), which turns an error into a plain value; behind
        // it the failure would go unnoticed and a regained connection would not trigger a reload
        // for it.
        next: () => this.haveSubtopicsFailed.set(false),
        error: () => this.haveSubtopicsFailed.set(true),
      }),
      (subtopics$) => this.orWarn('subtopics', subtopics$),
    );
  }

  /** Emits once everything has been loaded anew. What is there stays in view meanwhile. */
  reloadContent(): Observable<void> {
    const studyset = this.currentStudyset();
    if (!studyset) return of(undefined);
    const flashcards$ = this.flashcardDataService.forceReload().pipe(defaultIfEmpty(undefined));
    // forkJoin completes without emitting as soon as one member completes empty, and loadContent()
    // does so by design. The defaults give both members a value, so that the caller is told when
    // both are done.
    return forkJoin([this.loadContent(studyset).pipe(defaultIfEmpty(undefined)), flashcards$]).pipe(switchToVoidOnce());
  }

  /**
   * Emits what the store has at once, possibly undefined, then fetches, then follows the store.
   * For a studyset that is not stored yet, the view model stays undefined until the fetch has
   * filled the store.
   */
  private followStudyset(id: number): Observable<Studyset | undefined> {
    const stored$ = this.studysetsStoreFacade.studysetByIdUnfiltered(id).pipe(take(1));
    // The answer itself is dropped because the last stream reads it from the store. Errors end as
    // an empty stream too, otherwise concat would stop before it gets there.
    const fetched$ = this.studysetsService.getStudyset(id).pipe(
      switchMap(() => EMPTY),
      catchError((error: unknown) => {
        this.loggerService.warn('The studyset could not be fetched:', error);
        // After any other failure the page goes on with what the store has
        if (isRefused(error)) void this.unavailableStudysetService.leaveStudyset(id, error);
        return EMPTY;
      }),
    );
    return concat(stored$, fetched$, this.studysetsStoreFacade.studysetById(id));
  }

  /** Completes without a value when all has come, or has failed. */
  private loadContent(studyset: Studyset): Observable<undefined> {
    const { id } = studyset;
    // Exercises and their tags are requested for original studysets only. For the others
    // of(undefined) keeps the place in the forkJoin, where EMPTY would end the whole load at once.
    const isOriginal = isOriginalStudyset(studyset);
    const exerciseTags$ = this.tagsProxyService
      .getTags(studyset, TagContentType.EXERCISES)
      .pipe(tap((tags) => this.tagsStoreFacade.setTags(id, tags, TagContentType.EXERCISES)));
    // The requests start together once a user is there, and the load ends with the slowest. Each
    // member has to emit before it completes, and an error of the flashcards counts as an end as
    // well.
    return this.userStoreFacade.userAvailable$.pipe(
      take(1),
      switchMap(() =>
        forkJoin([
          this.loadSubtopics(),
          this.orWarn('summaries', this.summaryService.fetchSummaries(id)),
          this.orWarn('slidesets', this.slidesetsService.fetchSlidesets(studyset)),
          isOriginal ? this.studysetExercisesService.loadFirst() : of(undefined),
          isOriginal ? this.orWarn('exercise tags', exerciseTags$) : of(undefined),
          this.flashcardDataService.loading$.pipe(first(({ loaded, error }) => loaded || !!error)),
        ]),
      ),
      switchMap(() => EMPTY),
    );
  }

  private followContent(id: number): Observable<StudysetContent> {
    // Nothing is emitted until each of these streams has given a value, an empty list included.
    // From then on any change in the store gives a new content object.
    return combineLatest({
      subtopicIds: this.studysetsStoreFacade.subtopicIdsByParentId(id),
      summaryIds: this.summariesStoreFacade.sortedSummaryIds(id),
      slidesetIds: this.slidesetsStoreFacade.slidesetIds(id),
      exercises: this.exercisesStoreFacade.exercisesForStudysetId(id),
      exerciseTags: this.tagsStoreFacade.tags(id, TagContentType.EXERCISES),
      flashcardTags: this.tagsStoreFacade.tags(id, TagContentType.FLASHCARDS),
    }).pipe(
      map(({ exerciseTags, flashcardTags, ...lists }) => ({
        ...lists,
        exerciseStudysetTags: exerciseTags.studysetTags,
        flashcardStudysetTags: flashcardTags.studysetTags,
        allParentTags: flashcardTags.allParentTags,
      })),
    );
  }

  /** One category that fails does not hold up the others. */
  private orWarn(name: string, request$: Observable<unknown>): Observable<unknown> {
    // Gives a value in every case in which the request ends: its own, undefined after an error, or
    // undefined if it completes empty. The callers depend on this, because forkJoin would
    // otherwise fail or finish early.
    return request$.pipe(
      catchError((error: unknown) => {
        this.loggerService.warn(`Error fetching ${name}`, error);
        return of(undefined);
      }),
      defaultIfEmpty(undefined),
    );
  }

  /** The library keeps its own; the page of a subtopic leaves the subtopic to the page above it. */
  private async removeWhatNobodyNeeds(): Promise<void> {
    const studyset = this.currentStudyset();
    const remove = ({ id }: Studyset) => {
      // Asked at the moment of removal, so a page that has opened during the awaited reads below
      // still protects its studyset.
      if (!this.openStudysetPages.isOpen(id)) this.studysetsStoreFacade.removeStudyset(id);
    };
    // Closing a root with the subtopics 8 and 9, where 8 is the user's own, removes 9 and keeps 8,
    // unless another page shows 9.
    for (const id of this.content().subtopicIds) {
      // Read without the filter, and skipped below if the store no longer has it.
      const subtopic = await firstValueOrNull(this.studysetsStoreFacade.studysetByIdUnfiltered(id));
      if (subtopic && !isFavoriteOrOwnRootStudyset(subtopic) && !isOwnStudyset(subtopic)) remove(subtopic);
    }
    // Comes after its subtopics. A parentId means that a page above may still list this studyset,
    // so it is left there.
    if (studyset && !isFavoriteOrOwnRootStudyset(studyset) && !studyset.parentId) remove(studyset);
  }
}

/**
 * Derived from the computed value without its undefined case, so a field added there appears here
 * by itself.
 */
export type StudysetPageViewModel = NonNullable<ReturnType<StudysetPageStore['viewModel']>>;
