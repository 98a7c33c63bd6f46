/*
 * Runs the real time tracking against a fake clock, a fake phone and a fake backend, and reads off
 * what leaves it: requests for slots, calls for the later synchronisation, and events for the
 * outside services. Each test starts with a signed-in user and tracking switched on, so second 0
 * is the end of the setup. From there it moves the clock and pushes new features, studysets or
 * pauses through subjects. Mocks, the event list and the stored data live longer than one test, so
 * the setup empties them before it builds the service.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { BehaviorSubject } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { environment } from '@/core/config/environment';
import { EnvironmentBase } from '@/core/config/environment.base';
import { FakePhone } from '@/core/platform/phone.testing';
import { RouterStoreFacade } from '@/core/router-state/router-store.facade';
import { User } from '@/models/user';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { userFeature } from '@/data/store/user/user.slice';
import { OfflineActionsService } from '@/data/device/offline-actions.service';
import { AnalyticsService } from './analytics.service';
import { FeatureTimeTrackingService } from './feature-time-tracking.service';
import { TimeTrackingService } from './time-tracking.service';

describe('TimeTrackingService', () => {
  let phone: FakePhone;
  // Calls to the three trackers land here in the order in which they are made; a prefix tells two
  // of them apart from the plain event.
  const events: string[] = [];
  const offlineActions = { onStudysetTimeslotCreated: vi.fn(), onGlobalTimeslotCreated: vi.fn() };
  let feature$: BehaviorSubject<string>;
  let studysetIdFromRoute$: BehaviorSubject<number | undefined>;
  let http: HttpTestingController;

  beforeEach(() => {
    // The fake clock also drives `new Date()`, so start and end times move along with the timers.
    // The offline test computes its expected times from this same moment.
    vi.useFakeTimers({ now: new Date('2027-01-01T08:00:00Z') });
    // The offline mocks are created once for the whole suite; without this, calls of an earlier
    // test would still be in their lists.
    vi.clearAllMocks();
    localStorage.clear();
    phone = new FakePhone();
    // Emptied in place, since the fake analytics pushes into this very array.
    events.length = 0;
    feature$ = new BehaviorSubject('feed');
    studysetIdFromRoute$ = new BehaviorSubject<number | undefined>(undefined);
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideStore({ [userFeature.name]: userFeature.reducer }),
        { provide: EnvironmentBase, useValue: { ...environment, LOGGER: { LEVEL: 'error' } } },
        phone.providers,
        { provide: RouterStoreFacade, useValue: { studysetIdFromRoute$ } },
        { provide: FeatureTimeTrackingService, useValue: { feature$ } },
        { provide: OfflineActionsService, useValue: offlineActions },
        {
          provide: AnalyticsService,
          useValue: {
            trackEvent: ({ action }: { action: string }) => events.push(action),
            trackSingularEvent: (name: string) => events.push(`Singular ${name}`),
            trackFacebookEvent: (name: string) => events.push(`Facebook ${name}`),
          },
        },
      ],
    });
    http = TestBed.inject(HttpTestingController);
    // The id 7 comes back in the addresses of the user's requests, such as
    // `/api/users/7/timeslots/`.
    TestBed.inject(AuthStore).setAuthData({ id: 7, token: 'x' });
    TestBed.inject(TimeTrackingService).init();
  });
  afterEach(() => vi.useRealTimers());

  // The async variant also lets promises settle between timers, which the service needs to get
  // from a finished slot to its next step.
  const stay = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);
  /** Where the slots that were sent since the last question went, with their feature and seconds. */
  function sentSlots(): [string, string, number][] {
    // `match` takes the requests it finds off the list of open ones, so a second call returns only
    // newer slots. The ending fits both the address of the user and that of a studyset.
    return http
      .match(({ url }) => url.endsWith('timeslots/'))
      .map(({ request: { url, body } }) => [url, body.feature, (body.end_time - body.start_time) / 1000]);
  }

  // The first 40 seconds become 30 and 10. Feature and studyset then change at the same moment,
  // and no empty slot is expected between the two changes. Studyset 6 is open for 1.9 seconds
  // before the pause and 2 after it, yet a single slot of 2 seconds is expected: the stays are not
  // joined, and the 100 seconds of the pause do not count.
  it('sends slots of at most half a minute, each for one studyset and feature', async () => {
    await stay(40);
    feature$.next('subject-detail');
    studysetIdFromRoute$.next(5);
    await stay(10);
    studysetIdFromRoute$.next(6);
    await stay(1.9);
    phone.paused.next();
    await stay(100);
    phone.resumed.next();
    await stay(2);
    phone.paused.next();
    expect(sentSlots()).toEqual([
      ['/api/users/7/timeslots/', 'feed', 30],
      ['/api/users/7/timeslots/', 'feed', 10],
      ['/api/studysets/5/timeslots/', 'subject-detail', 10],
      ['/api/studysets/6/timeslots/', 'subject-detail', 2],
    ]);
  });

  it('drops what was begun before a logout', async () => {
    await stay(10);
    // Ten seconds are running at this point. Neither they nor the 40 seconds after the logout may
    // lead to a request.
    TestBed.inject(AuthStore).setAuthData(undefined);
    await stay(40);
    expect(sentSlots()).toEqual([]);
  });

  it('keeps slots for the synchronisation while there is no connection', async () => {
    phone.isConnected = false;
    await stay(10);
    studysetIdFromRoute$.next(5);
    await stay(10);
    phone.paused.next();
    // The second time is both the end of the first slot and the start of the next, so no second is
    // lost or counted twice when the studyset changes.
    const [start, change, end] = [0, 10, 20].map((seconds) => new Date(Date.UTC(2027, 0, 1, 8, 0, seconds)));
    expect(offlineActions.onGlobalTimeslotCreated.mock.calls).toEqual([['feed', start, change]]);
    expect(offlineActions.onStudysetTimeslotCreated.mock.calls).toEqual([['feed', 5, change, end]]);
    expect(sentSlots()).toEqual([]);
  });

  // Each row holds the title, the total before the test, the totals that the backend answers slot
  // by slot, and the expected events. From 590 to 605 the total passes 600 seconds, which is 10
  // minutes. From 2390 to 5400 it passes 40, 50, 60 and 90 minutes, but only the first is told.
  // Reaching 14400 exactly is enough for 4 hours.
  it.each<[string, number | undefined, number[], string[]]>([
    [
      'tells every service of ten minutes',
      590,
      [605],
      ['timetracking_milestone_10min', 'Singular timetracking-10min', 'Facebook EVENT_NAME_ACHIEVED_LEVEL'],
    ],
    [
      'tells of the first of several that were passed at once, and never of the others',
      2390,
      [5400, 5430],
      ['timetracking_milestone_40min'],
    ],
    ['counts in hours later on', 14_390, [14_400], ['timetracking_milestone_4h']],
    ['tells nothing while the former total is unknown', undefined, [605, 905], []],
  ])('%s', async (_, known, totals, expected) => {
    const user = User.fromJson({ id: 7, user: {}, settings: {}, testgroups: [] });
    TestBed.inject(UserStoreFacade).setUser(user);
    const answer = known === undefined ? undefined : { seconds_total: known };
    // A known total is answered at once. For an unknown one the request fails twice, and the
    // second round finds a new request only because the service asks again within the three
    // seconds.
    for (let attempt = 0; attempt < (answer ? 1 : 2); attempt++) {
      const request = http.expectOne('/api/users/7/gamification/');
      if (answer) request.flush(answer);
      else request.error(new ProgressEvent('error'));
      await stay(3);
    }
    // Half a minute completes one slot, and the answer to it carries the new total.
    for (const secondsTotal of totals) {
      await stay(30);
      for (const request of http.match('/api/users/7/timeslots/')) request.flush({ seconds_total: secondsTotal });
    }
    // Lets the promises behind the last answer settle before the events are read.
    await stay(0);
    expect(events).toEqual(expected);
  });
});
