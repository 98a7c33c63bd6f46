/*
 * Checks the page's store together with its exercises service, on real state for studysets and
 * users but with faked requests. One test follows the pages of exercises requested before and
 * after a change of filter, the other the removal of a studyset once the last page showing it has
 * closed. Both open pages through a helper that gives each page its own injector, while the state
 * below is shared.
 */
import { EnvironmentInjector, createEnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { EMPTY, Observable, Subject, firstValueFrom, of } from 'rxjs';
import { BaseService } from '@/core/http/base.service';
import { SlidesetsService } from '@/data/api/slidesets/slidesets.service';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { SummaryService } from '@/data/api/summaries/summary.service';
import { TagsProxyService } from '@/data/api/tags/tags-proxy.service';
import { ExercisesStoreFacade } from '@/data/store/exercises/exercises-store.facade';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { studysetsFeature } from '@/data/store/studysets/studysets.slice';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { userFeature } from '@/data/store/user/user.slice';
import { FlashcardDataService } from '@/features/learning/public/flashcard-data/flashcard-data.service';
import { BulkGenerateFlashcardsService } from '@/features/quiz-ai/public/tasks/bulk-generate-flashcards.service';
import { FeedbackState } from '@/models/feedback-state';
import { ContributionGroup } from '@/models/studyset';
import { StudysetFactory } from '@/models/studyset.factory';
import { User } from '@/models/user';
import { NavigationBaseService } from '@/core/navigation/navigation-base.service';
import { NavigationService } from '@/session/navigation.service';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { StudysetExercisesService } from './studyset-exercises.service';
import { StudysetPageStore } from './studyset-page.store';

/**
 * The count of 65 matches what the faked requests deliver over three pages.
 */
const original = StudysetFactory.create({
  id: 5,
  contributionGroup: ContributionGroup.CONSUMER,
  partner: 'quillora',
  exerciseCount: 65,
});

describe('StudysetPageStore', () => {
  // In the order of asking, so that a test can compare the whole sequence of pages.
  let requests: { page: number; user_state: string }[];
  /** The answer to the next request, where a test holds it back. */
  let held: Subject<unknown> | undefined;

  // Pages count from 1. Page 1 gives the ids 30 to 59, page 2 gives 60 to 89 and page 3 gives the
  // last five, 90 to 94, which makes 30 + 30 + 5 = 65. No id occurs on two pages.
  const answer = (_: string, { params }: { params: { page: number; user_state: string } }): Observable<unknown> => {
    requests.push({ page: params.page, user_state: params.user_state });
    const ids = Array.from({ length: params.page < 3 ? 30 : 5 }, (__, i) => 30 * params.page + i);
    const results = ids.map((id) => ({
      id,
      state: 0,
      hints: [],
      solutions: [],
      textbooks: [],
      textbook_exercise_images: [],
    }));
    // Decided at the moment of the request: a later change of held does not touch a request that
    // is already waiting.
    return held ?? of({ results, count: 65 });
  };

  beforeEach(() => {
    requests = [];
    held = undefined;
    TestBed.configureTestingModule({
      providers: [
        provideStore({
          [studysetsFeature.name]: studysetsFeature.reducer,
          [userFeature.name]: userFeature.reducer,
        }),
        { provide: BaseService, useValue: { get: answer } },
        { provide: BulkGenerateFlashcardsService, useValue: { isProcessing: () => of(false) } },
        { provide: CustomDialogService, useValue: {} },
        {
          provide: FlashcardDataService,
          useValue: { flashcards$: EMPTY, loading$: of({ loaded: true }), fetchFlashcards: () => undefined },
        },
        { provide: NavigationService, useValue: {} },
        { provide: NavigationBaseService, useValue: {} },
        { provide: SlidesetsService, useValue: { fetchSlidesets: () => of([]) } },
        { provide: StudysetsService, useValue: { getStudyset: () => of(original), getSubtopics: () => of([]) } },
        { provide: SummaryService, useValue: { fetchSummaries: () => of([]) } },
        { provide: TagsProxyService, useValue: { getTags: () => EMPTY } },
      ],
    });
    // The content is loaded only after a user is available, so without this the page would request
    // nothing.
    TestBed.inject(UserStoreFacade).setUser({ id: 7, settings: {} } as User);
    // The faked getStudyset() emits but writes nothing to the store, so the studyset has to be put
    // there by hand.
    TestBed.inject(StudysetsStoreFacade).setStudyset(original);
  });

  function open() {
    // A child injector stands for one open page. It has its own store and exercises service,
    // shares everything else with other pages, and destroying it runs the cleanup registered in
    // the store's constructor.
    const injector = createEnvironmentInjector(
      [StudysetPageStore, StudysetExercisesService],
      TestBed.inject(EnvironmentInjector),
    );
    const store = injector.get(StudysetPageStore);
    store.setStudysetId(original.id);
    return { store, close: () => injector.destroy() };
  }

  it('starts anew with a new filter of the exercises, and skips no page after it', async () => {
    const { store } = open();
    await firstValueFrom(store.loadMoreExercises());
    held = new Subject();
    // Not awaited, because the held request does not answer. The subscription alone keeps it open.
    store.loadMoreExercises().subscribe();
    const abandoned = held;
    // Cleared before the filter changes, so that the request caused by the new filter is answered
    // at once; abandoned still points to the waiting one.
    held = undefined;
    const feedbackStateFilter = { [FeedbackState.BAD]: true };
    TestBed.inject(ExercisesStoreFacade).setFilterForStudyset(original.id, { feedbackStateFilter });
    // Nobody listens to the old request any more, so a late answer could not add exercises of the
    // old filter.
    expect(abandoned.observed).toBe(false);
    expect(store.viewModel()?.exercisesInfiniteScrollEnabled).toBe(true);
    await firstValueFrom(store.loadMoreExercises());
    // Page 1 comes from opening, 2 from the first loadMoreExercises(), 3 is the held one, 1 starts
    // over with the new filter and 2 follows it. Counting on from the abandoned page would give
    // another number at the end.
    expect(requests.map(({ page }) => page)).toEqual([1, 2, 3, 1, 2]);
    // The last request is the second page after the change, which shows that the filter goes along
    // with later pages too.
    expect(requests.at(-1)?.user_state).toBe('0');
  });

  it('leaves a studyset to the other page that shows it', async () => {
    const isStored = async () =>
      !!(await firstValueFrom(TestBed.inject(StudysetsStoreFacade).studysetByIdUnfiltered(original.id)));
    const first = open();
    const second = open();
    first.close();
    // The cleanup is asynchronous and destroy() does not wait for it, so the test lets pending
    // microtasks run before it looks.
    await Promise.resolve();
    expect(await isStored()).toBe(true);
    second.close();
    await Promise.resolve();
    expect(await isStored()).toBe(false);
  });
});
