/*
 * Checks when the recommendations for studysets and flashcards are requested, and what subscribers
 * get before, between and after the answers. Both services run against fakes whose requests stay
 * open until a test answers them by hand, so each moment in between can be examined. The counts of
 * the answers that arrive are collected in one list, in order of arrival.
 */
import { TestBed } from '@angular/core/testing';
import { BehaviorSubject, Subject, of } from 'rxjs';
import { FakeAnalytics } from '@/core/analytics/analytics.testing';
import { AuthStore } from '@/core/auth/auth.store';
import { MaintopicsProxyService } from '@/data/api/maintopics/maintopics-proxy.service';
import { MaintopicsStoreFacade } from '@/data/store/maintopics/maintopics-store.facade';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { OnboardingStoreToken } from '@/features/account/public/onboarding-status.service';
import { AnalyticsService } from '@/session/analytics.service';
import { FlashcardRecommendationsService } from './flashcard-recommendations.service';
import { FlashcardSearchService } from './flashcard-search.service';
import { PrefetchRecommendationsService } from './prefetch-recommendations.service';
import { SearchService } from './search.service';

describe('recommendations that are fetched before the search opens', () => {
  const criteriaOf = (value: string) => ({ userMaintopicIds: [], languages: [{ value, nameLocalized: {} }] });
  // This subject and the next are created once for both tests and keep their last value. The
  // second test therefore starts with the onboarding finished, and its first requests are made
  // during the setup.
  const isOnboardingRunning$ = new BehaviorSubject(true);
  const criteria$ = new BehaviorSubject(criteriaOf('de'));
  let studysets: Subject<unknown>[];
  let flashcards: Subject<unknown>[];
  let received: unknown[];

  beforeEach(() => {
    vi.spyOn(console, 'error').mockReturnValue();
    // Each request adds a subject to the list, so index 0 is the first request and index 1 the one
    // after the criteria changed.
    const answerLater = (answers: Subject<unknown>[]) => () => {
      answers.push(new Subject());
      return answers.at(-1);
    };
    // Has to come before the providers are set up, since the fakes hold on to the arrays they are
    // given there.
    [studysets, flashcards, received] = [[], [], []];
    TestBed.configureTestingModule({
      providers: [
        { provide: AnalyticsService, useValue: new FakeAnalytics() },
        { provide: OnboardingStoreToken, useValue: { isRunning$: isOnboardingRunning$ } },
        { provide: MaintopicsProxyService, useValue: { fetchMaintopicsIfNecessary: () => of(undefined) } },
        { provide: MaintopicsStoreFacade, useValue: { maintopics: () => of([]) } },
        { provide: UserStoreFacade, useValue: { userAvailable$: of({ id: 1 }) } },
        {
          provide: SearchService,
          useValue: { defaultSearchCriteria$: criteria$, searchForStudysets: answerLater(studysets) },
        },
        { provide: FlashcardSearchService, useValue: { searchFlashcards: answerLater(flashcards) } },
      ],
    });
    TestBed.inject(AuthStore).setAuthData({ id: 1, token: 'token' });
    const studysetsService = TestBed.inject(PrefetchRecommendationsService);
    const flashcardsService = TestBed.inject(FlashcardRecommendationsService);
    studysetsService.init();
    flashcardsService.init();
    // Subscribed before any answer, so the list also shows that nothing arrives too early.
    studysetsService.recommendedSetsDto$.subscribe(({ studysetDto }) => received.push(studysetDto.count));
    flashcardsService.recommendedFlashcardsResponse$.subscribe(({ totalCount }) => received.push(totalCount));
  });
  afterEach(() => localStorage.clear());

  it('wait for the end of the onboarding, and come anew for other languages', () => {
    // The services are initialised, but while the onboarding runs they have requested nothing.
    expect([studysets, flashcards]).toEqual([[], []]);
    isOnboardingRunning$.next(false);
    expect(received).toEqual([]);
    // Had no request been made, the optional call would do nothing and the expectation below would
    // fail.
    studysets[0]?.next({ studysetDto: { count: 3, results: [] } });
    flashcards[0]?.next({ totalCount: 4 });
    expect(received).toEqual([3, 4]);

    criteria$.next(criteriaOf('en'));
    // A new subscriber shows what is stored: after the change of language the old answer with its
    // count of 3 must not be replayed, and only the second request brings a value.
    const late: unknown[] = [];
    TestBed.inject(PrefetchRecommendationsService).recommendedSetsDto$.subscribe((value) => late.push(value));
    expect(late).toEqual([]);
    studysets[1]?.next({ studysetDto: { count: 5, results: [] } });
    expect(late).toHaveLength(1);
  });

  it('are forgotten on logout, and tried again after a failure', () => {
    // The failure arrives as an answer with a count of 0. The flashcard request stays open
    // throughout this test and adds nothing to the list.
    studysets[0]?.error(new Error('down'));
    expect(received).toEqual([0]);
    // New criteria lead to a second request, which shows that the failure has not ended the
    // stream.
    criteria$.next(criteriaOf('fr'));
    studysets[1]?.next({ studysetDto: { count: 6, results: [] } });
    expect(received).toEqual([0, 6]);
    // A subscriber who comes after the logout must not be given the 6 that was stored for the
    // previous user.
    TestBed.inject(AuthStore).setAuthData(undefined);
    const late: unknown[] = [];
    TestBed.inject(PrefetchRecommendationsService).recommendedSetsDto$.subscribe((value) => late.push(value));
    expect(late).toEqual([]);
  });
});
