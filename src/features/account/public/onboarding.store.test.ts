/*
 * Drives `OnboardingStore` together with the real status service, `AuthStore` and user slice,
 * while everything around them is faked. The fakes write what happens to shared logs of pages,
 * request bodies and events, and take their answers from variables that a test may change halfway.
 * These are all reset before each test, and a logout follows it. Most tests answer the questions
 * through the helpers and then compare the logs, where order matters as much as content.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { NavigationStart, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';
import { provideStore } from '@ngrx/store';
import { EMPTY, NEVER, Observable, Subject, defer, of, switchMap, take, tap, throwError, timer } from 'rxjs';
import { appStateFeature } from '@/core/app-state/app-state.slice';
import { AuthStore } from '@/core/auth/auth.store';
import { provideTexts } from '@/core/i18n/texts.testing';
import { FakePhone } from '@/core/platform/phone.testing';
import { AbTestService } from '@/session/ab-test.service';
import { AnalyticsService } from '@/session/analytics.service';
import { NavigationService } from '@/session/navigation.service';
import { SessionService } from '@/session/session.service';
import { Json } from '@/core/util/key-mapping';
import { FetchStudysetsService } from '@/data/api/studysets/fetch-studysets.service';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { UserService } from '@/data/api/user/user.service';
import { CountryId } from '@/models/country';
import { Maintopic } from '@/models/maintopic';
import { SchoolTypeId } from '@/models/school';
import { User } from '@/models/user';
import { UserGroup } from '@/models/user-group';
import { UserUpdateBuilder } from '@/models/user-update.builder';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { userFeature } from '@/data/store/user/user.slice';
import { SearchService } from '@/features/search/public/search.service';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { AvailableContentService } from '../onboarding/available-content.service';
import { OnboardingStatusService } from './onboarding-status.service';
import { OnboardingType } from './onboarding-type';
import { OnboardingStore } from './onboarding.store';

const subject = (id: number): Maintopic => ({ id, colorId: 1, iconName: '', default: false });
/**
 * Ids below 10 are preselected, so a test picks the flag through the id.
 */
const original = (id: number, maintopicId: number) => ({ id, name: `Set ${id}`, maintopicId, isPreselected: id < 10 });

describe('OnboardingStore', () => {
  /** Each page that was shown, and from which side it came. */
  let pages: string[];
  // One entry for each call of `updateUser`, whether or not the backend then accepts it.
  let bodies: Json[];
  let events: string[];
  let session: number;
  let variant: string;
  let phone: FakePhone;
  // Both streams are looked up when a request is made, so a new value counts from the next request
  // on.
  let recommended$: Observable<unknown>;
  let updated$: Observable<void>;
  // Defined only while a handler is registered, so undefined proves that the back button was
  // released.
  let pressBack: (() => void) | undefined;
  const routerEvents$ = new Subject<unknown>();
  // Made once for all tests; `clearAllMocks` forgets the calls but keeps these answers.
  const studysets = { autoFavorize: vi.fn(() => of([])), createStudyset: vi.fn(() => of({ id: 1 })) };
  const showAlertMessage = vi.fn();

  // The store comes to life at the first call, which lets a test prepare the fakes before that.
  const store = () => TestBed.inject(OnboardingStore);
  // Reads the value without waiting. Undefined means that `isRunning$` has not spoken yet.
  const isRunning = () => {
    let value: boolean | undefined;
    TestBed.inject(OnboardingStatusService)
      .isRunning$.pipe(take(1))
      .subscribe((current) => (value = current));
    return value;
  };
  // The user comes last, because its arrival makes the status service decide.
  const logIn = (id: number, fields: Partial<User> = {}) => {
    TestBed.inject(AuthStore).setAuthData({ id, token: 'token' });
    const user = { id, onboardingCompleted: false, ...fields } as User;
    TestBed.inject(UserStoreFacade).setUser(user);
  };
  /** As the effects of the app do. */
  const logOut = () => {
    TestBed.inject(UserStoreFacade).logout();
    TestBed.inject(AuthStore).setAuthData(undefined);
  };
  // `popstate` is how the router marks a move through the browser's history, as opposed to one
  // that the app makes.
  const goThroughHistory = (url: string) => routerEvents$.next(new NavigationStart(1, url, 'popstate'));

  beforeEach(() => {
    vi.clearAllMocks();
    vi.spyOn(console, 'error').mockReturnValue();
    vi.spyOn(console, 'warn').mockReturnValue();
    localStorage.clear();
    [pages, bodies, events] = [[], [], []];
    [session, variant, pressBack] = [1, 'control', undefined];
    phone = new FakePhone({ isAndroid: false });
    recommended$ = of([]);
    updated$ = of(undefined);
    // An entry reads like "forward /onboarding/welcome", so one comparison covers direction and
    // target.
    const navigate = (url: string, { animationDirection }: { animationDirection: string }) =>
      pages.push(`${animationDirection} ${url}`);
    const subscribeWithPriority = (_: number, handler: () => void) => {
      pressBack = handler;
      return { unsubscribe: () => (pressBack = undefined) };
    };
    TestBed.configureTestingModule({
      providers: [
        provideStore({ [userFeature.name]: userFeature.reducer, [appStateFeature.name]: appStateFeature.reducer }),
        { provide: AbTestService, useValue: { getExperimentValue: () => Promise.resolve({ value: variant }) } },
        {
          provide: AnalyticsService,
          useValue: { trackEvent: ({ action }: { action: string }) => events.push(action) },
        },
        { provide: AvailableContentService, useValue: { getAvailableContentItems: () => EMPTY } },
        { provide: CustomDialogService, useValue: { showAlertMessage } },
        { provide: FetchStudysetsService, useValue: { fetchMaintopicsAndStudysets: () => of(true) } },
        { provide: LoadingService, useValue: { showLoading: vi.fn(), hideLoading: vi.fn() } },
        { provide: NavController, useValue: { navigateRoot: navigate } },
        {
          provide: NavigationService,
          useValue: {
            // Tabs go to the same log, which puts the end of a run in order with its steps.
            goToTab: (tab: string, options: { animationDirection: string }) => navigate(`/tabs/${tab}`, options),
          },
        },
        { provide: Platform, useValue: { backButton: { subscribeWithPriority } } },
        phone.providers,
        { provide: Router, useValue: { events: routerEvents$, currentNavigation: () => null } },
        {
          provide: SearchService,
          useValue: { getRecommendedOriginals: () => timer(0).pipe(switchMap(() => recommended$)) },
        },
        {
          provide: SessionService,
          useValue: {
            // A getter, since a plain value would freeze the session at the time of setup and miss
            // a later change.
            get session() {
              return session;
            },
          },
        },
        { provide: StudysetsService, useValue: studysets },
        provideTexts({ getLocalizedProperty: () => 'Name' }),
        {
          provide: UserService,
          useValue: {
            updateUser: (builder: UserUpdateBuilder) => {
              const body = builder.getBackendBody();
              // Logged before the answer, so refused requests are seen as well, and an answer may
              // depend on the body that it belongs to.
              bodies.push(body);
              const onboardingCompleted = !!body['onboarding_completed'];
              // Only a successful answer reaches the user slice, as a failed save must not
              // complete the onboarding. A body without the field sets it to false.
              return updated$.pipe(tap(() => TestBed.inject(UserStoreFacade).updateUser({ onboardingCompleted })));
            },
          },
        },
      ],
    });
  });
  // Ends a run that a test has left open, through the same path as a real logout.
  afterEach(() => logOut());

  /** What comes from outside does not come at once. */
  const settled = () => new Promise((resolve) => setTimeout(resolve));

  /** To the last step, "completed". */
  async function answerAsPupil(): Promise<void> {
    logIn(1);
    store().startOnboarding(OnboardingType.ONBOARDING, 'initial');
    store().next();
    store().patchUserSelectionAndContinue({ userGroup: UserGroup.PUPIL, countryId: CountryId.GERMANY });
    const schoolType = { id: SchoolTypeId.OTHER, name: 'Other', classLevels: [] };
    store().patchUserSelectionAndContinue({ schoolType });
    // Needs no `next`: with the subjects chosen, the store moves on by itself once the search has
    // answered.
    store().patchUserSelection({ maintopics: [subject(5), subject(6)] });
    // The search fake answers from a timer that was set earlier than this one, so its answer has
    // arrived when the wait is over.
    await settled();
  }
  async function finish(): Promise<void> {
    store().next();
    await settled();
  }

  it('leads through the steps that the answers ask for, sends these, and ends in the library', async () => {
    recommended$ = of([original(1, 5), original(20, 6)]);
    await answerAsPupil();
    // The picks of pupil and Germany appear as 2 and 227. The school type leaves no field behind,
    // and updates without an answer still count as empty bodies.
    expect(bodies).toEqual([{}, { user_group: 2, country: 227 }, {}, { subjects: [5, 6] }, {}]);
    await finish();
    expect(pages).toEqual([
      'forward /onboarding/welcome',
      'forward /onboarding/user-group',
      'forward /onboarding/school-type',
      'forward /onboarding/subjects',
      'forward /onboarding/completed',
      'forward /tabs/library',
    ]);
    // Of the ids 1 and 20 only the first is below 10 and thus preselected.
    expect(studysets.autoFavorize).toHaveBeenCalledExactlyOnceWith([1]);
    // The answers are not repeated here, because the earlier requests have already saved them.
    expect(bodies.at(-1)).toEqual({ onboarding_completed: true });
    expect(events).toEqual([
      'new_onboarding_start',
      'onboarding_recommended_qlos_completed',
      'new_onboarding_finish',
      'onboarding_finished',
    ]);
    expect(isRunning()).toBe(false);
    expect(pressBack).toBeUndefined();
  });

  // An error, an end without a value and plain silence are three different things to a stream, and
  // each could leave the user stuck on the subjects.
  it.each([
    ['fails', () => throwError(() => 'no network')],
    ['is held back', () => EMPTY],
    ['gets no answer', () => NEVER],
  ])('leaves the subjects also when the request for studysets %s', async (_, answer) => {
    recommended$ = answer();
    // Must come before the answers, so that the timers of the search and of `settled` run on the
    // fake clock.
    vi.useFakeTimers();
    // Not awaited: the helper waits for a timer that fires only when the next line moves the
    // clock.
    void answerAsPupil();
    // The silent request has no end of its own, so the store has to give up within these five
    // seconds.
    await vi.advanceTimersByTimeAsync(5000);
    vi.useRealTimers();
    expect(pages.at(-1)).toBe('forward /onboarding/completed');
  });

  it('keeps no exam of who goes back to a school without exams', () => {
    const goTo = (id: number) =>
      store().patchUserSelection({ schoolType: { id, name: '', classLevels: [] }, countryId: CountryId.USA });
    store().startOnboarding(OnboardingType.ONBOARDING, 'initial');
    store().patchUserSelection({ userGroup: UserGroup.PUPIL });
    goTo(SchoolTypeId.US_HIGH_SCHOOL);
    store().patchUserSelection({ examIds: [1], examMaintopics: [subject(201)] });
    goTo(SchoolTypeId.OTHER);
    store().patchUserSelection({ maintopics: [subject(5)] });
    // Neither exam 1 nor its subject 201 may turn up, though both were chosen before the school
    // changed.
    expect(bodies.at(-1)).toEqual({ subjects: [5] });
  });

  it('does not move who has left the subjects before the studysets come', async () => {
    // Keeps the search open, so the helper returns while the user is still on the subjects.
    const answer$ = new Subject();
    recommended$ = answer$;
    await answerAsPupil();
    pressBack?.();
    // The late answer would lead to "completed" if leaving the page had not cancelled the move.
    answer$.next([]);
    expect(pages.at(-1)).toBe('back /onboarding/school-type');
  });

  it('lets a refused step pass the move on while the store is still telling it', () => {
    store().startOnboarding(OnboardingType.ONBOARDING, 'initial');
    // Answers inside the notification itself, so a second move begins before `next` has returned.
    // The last page must be that of the inner move, not "user-group".
    store().navigation$.subscribe(({ destination }) => {
      if (destination === 'user-group') store().patchUserSelectionAndContinue({ userGroup: UserGroup.STUDENT });
    });
    store().next();
    expect(pages.at(-1)).toBe('forward /onboarding/university');
  });

  it('can end after a failure, and gives one example however often that takes', async () => {
    // Has to be set before the store asks for the experiment.
    variant = 'treatment';
    await answerAsPupil();
    const failed = vi.fn();
    store().finishFailed$.subscribe(failed);
    // Only now, so that the answers are saved and just the end fails.
    updated$ = throwError(() => 'no network');
    // Two presses in a row, as an impatient user would do. Together they may give one message and
    // one `finishFailed$`.
    store().next();
    await finish();
    expect(showAlertMessage).toHaveBeenCalledExactlyOnceWith('ERROR.ERROR_GENERIC');
    expect(failed).toHaveBeenCalledOnce();
    expect(isRunning()).toBe(true);
    updated$ = of(undefined);
    await finish();
    // The end was tried again after the failure, yet the example must not be made twice.
    expect(studysets.createStudyset).toHaveBeenCalledOnce();
    expect(pages.at(-1)).toBe('forward /tabs/library');
  });

  // The status decides what follows: after 503 the answers are worth sending again, after 400 they
  // are not.
  const refusal = (status: number) => throwError(() => new HttpErrorResponse({ status }));
  // What `answerAsPupil` picks, gathered in one body as it is sent again at the end.
  const answers = { user_group: 2, country: 227, subjects: [5, 6] };

  it.each<[string, () => void]>([
    ['a broken server did not take', () => (updated$ = refusal(503))],
    ['were given without a connection', () => (phone.isConnected = false)],
  ])('sends answers again at the end that %s, and waits with the end until they are saved', async (_, fail) => {
    fail();
    await answerAsPupil();
    await finish();
    // The failed steps on the way stay quiet; the message comes with the first attempt to finish.
    expect(showAlertMessage).toHaveBeenCalledOnce();
    expect(isRunning()).toBe(true);
    updated$ = of(undefined);
    // Both obstacles are lifted, whichever of them the row had set up.
    phone.isConnected = true;
    await finish();
    // The order matters: the unsaved answers go first, and completion follows once they are
    // accepted.
    expect(bodies.slice(-2)).toEqual([answers, { onboarding_completed: true }]);
    expect(isRunning()).toBe(false);
  });

  it('does not wait for ever for a server that stays silent', async () => {
    await answerAsPupil();
    // Set after the helper, so the silence meets only the start year and what the end sends.
    updated$ = NEVER;
    store().patchUserSelection({ startYear: 2024 });
    vi.useFakeTimers();
    store().next();
    // Moves the clock by half a minute, by which time the end must have given up and said so.
    await vi.advanceTimersByTimeAsync(30_000);
    vi.useRealTimers();
    expect(showAlertMessage).toHaveBeenCalledExactlyOnceWith('ERROR.ERROR_GENERIC');
  });

  it('tells of answers that the server will never take, and keeps nobody from the library', async () => {
    updated$ = refusal(400);
    await answerAsPupil();
    // `defer` looks at the log on subscription, when the current body is already its last entry.
    // So completion is accepted while answers are still refused.
    updated$ = defer(() => (bodies.at(-1)?.['onboarding_completed'] ? of(undefined) : refusal(400)));
    await finish();
    expect(bodies.slice(-2)).toEqual([answers, { onboarding_completed: true }]);
    // A message of its own, since trying again would not help here, and the user goes on to the
    // library all the same.
    expect(showAlertMessage).toHaveBeenCalledExactlyOnceWith('ONBOARDING.ANSWERS_NOT_SAVED');
    expect(pages.at(-1)).toBe('forward /tabs/library');
  });

  it('returns from a profile update to the profile', async () => {
    logIn(1, { onboardingCompleted: true });
    // The user has completed the onboarding, so the status service settles on false without
    // loading anything.
    expect(isRunning()).toBe(false);
    store().startOnboarding(OnboardingType.PROFILE_UPDATE, 'on_demand');
    // Back on the first page of an update leaves it, and the run counts as ended.
    pressBack?.();
    expect(pages.at(-1)).toBe('back /profile');
    expect(isRunning()).toBe(false);
    store().startOnboarding(OnboardingType.PROFILE_UPDATE, 'on_demand');
    store().patchUserSelectionAndContinue({ userGroup: UserGroup.TEACHER });
    store().next();
    store().patchUserSelection({ maintopics: [subject(5)] });
    await settled();
    expect(pages.at(-1)).toBe('back /profile');
    expect(bodies.at(-1)).toEqual({ onboarding_completed: true });
    // Favourites are chosen for newcomers; a changed profile must leave the library as it is.
    expect(studysets.autoFavorize).not.toHaveBeenCalled();
  });

  // Each row gives the address, the page expected last and the answers that must survive. The
  // query is cut off, and an address outside the onboarding leads to the welcome page.
  it.each([
    ['/onboarding/welcome', 'back /onboarding/welcome', { userGroup: UserGroup.PUPIL }],
    ['/onboarding/classlevel?x=1', 'forward /onboarding/classlevel', { userGroup: UserGroup.PUPIL }],
    ['/onboarding/school-type', 'forward /onboarding/school-type', { userGroup: UserGroup.PUPIL }],
    ['/get-started', 'forward /onboarding/welcome', {}],
  ])('follows the browser to %s', (url, page, answers) => {
    store().startOnboarding(OnboardingType.ONBOARDING, 'initial');
    store().patchUserSelectionAndContinue({ userGroup: UserGroup.PUPIL });
    store().next();
    // Goes from the school type to the user group first, so that the browser's move to the welcome
    // page is one step.
    if (url.includes('welcome')) store().back();
    goThroughHistory(url);
    expect(pages.at(-1)).toBe(page);
    store()
      .userSelection$.pipe(take(1))
      .subscribe((selection) => expect(selection).toMatchObject(answers));
  });

  describe('for whoever logs in', () => {
    // The service has to exist before the login, as these tests let it start the run by itself.
    beforeEach(() => void TestBed.inject(OnboardingStatusService));

    // The store is loaded on demand, so the first page comes some time after the login.
    const started = () => vi.waitFor(() => expect(pages).toHaveLength(1));

    it('says nothing before the user is known', async () => {
      expect(isRunning()).toBeUndefined();
      logIn(1);
      // Still open, not false: a run is due, but its store is not loaded yet.
      expect(isRunning()).toBeUndefined();
      await started();
      expect(isRunning()).toBe(true);
    });

    it('ends with the logout, and decides anew for the next user', async () => {
      logIn(1);
      await started();
      // Leaves an answer behind that the next user must not inherit.
      store().patchUserSelection({ userGroup: UserGroup.PUPIL });
      logOut();
      expect(isRunning()).toBe(false);
      expect(pressBack).toBeUndefined();
      logIn(2, { onboardingCompleted: true });
      expect(isRunning()).toBe(false);
      logOut();
      logIn(3);
      await vi.waitFor(() => expect(isRunning()).toBe(true));
      // Nothing of the first user's choice of pupil is sent for the third.
      expect(bodies.at(-1)).toEqual({});
    });

    it('waits for the session to which it was put off', async () => {
      // Called in session 1, so the run is stored for session 2.
      TestBed.inject(OnboardingStatusService).rescheduleOnboarding();
      logIn(1);
      expect(isRunning()).toBe(false);
      logOut();
      session = 2;
      logIn(1);
      await started();
      // A postponed run has a welcome page of its own.
      expect(pages).toEqual(['forward /onboarding/welcome-back']);
    });
  });
});
