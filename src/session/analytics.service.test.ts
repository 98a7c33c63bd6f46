/*
 * Tests what AnalyticsService sends to product analytics and to Firebase, and how it starts the
 * former. The stores are real, while the outside services, the phone and the route are fakes, so a
 * test sets the scene through the stores and studysetId$ and then reads the mocks. Calls to
 * AmplitudeService arrive late, because the service loads its code asynchronously, and the tests
 * wait for them; Firebase is called at once.
 */
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { BehaviorSubject } from 'rxjs';
import { FacebookAnalyticsService } from '@/core/analytics/facebook-analytics.service';
import { FirebaseAnalyticsService } from '@/core/analytics/firebase-analytics.service';
import { SingularService } from '@/core/analytics/singular.service';
import { environment } from '@/core/config/environment';
import { EnvironmentBase } from '@/core/config/environment.base';
import { provideTexts } from '@/core/i18n/texts.testing';
import { FakePhone } from '@/core/platform/phone.testing';
import { RouterStoreFacade } from '@/core/router-state/router-store.facade';
import { Maintopic } from '@/models/maintopic';
import { MaintopicRequestParams } from '@/models/maintopic-request-params';
import { StudysetFactory } from '@/models/studyset.factory';
import { MaintopicsStoreFacade } from '@/data/store/maintopics/maintopics-store.facade';
import { maintopicsFeature } from '@/data/store/maintopics/maintopics.slice';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { studysetsFeature } from '@/data/store/studysets/studysets.slice';
import { userFeature } from '@/data/store/user/user.slice';
import { AmplitudeService } from './amplitude.service';
import { AnalyticsService } from './analytics.service';

describe('AnalyticsService', () => {
  const trackAmplitudeEvent = vi.fn();
  const logEvent = vi.fn();
  const setGlobalProperty = vi.fn();
  const initAmplitude = vi.fn();
  // Stands for the studyset id in the route. It is shared by the tests, so one that opens a
  // studyset has to close it again.
  const studysetId$ = new BehaviorSubject<string | undefined>(undefined);

  // Settings passed in replace the default, so a test that names others must say itself whether
  // events are reported.
  function create(settings: Partial<EnvironmentBase> = { reportEventsToAmplitude: true }): AnalyticsService {
    // Clears the recorded calls but keeps implementations, so a console spy set up before create()
    // stays quiet.
    vi.clearAllMocks();
    // The phone is an offline tablet, which the expected properties below reflect. The Facebook
    // fake is empty: a call to one of its methods would throw.
    TestBed.configureTestingModule({
      providers: [
        provideStore({
          [maintopicsFeature.name]: maintopicsFeature.reducer,
          [studysetsFeature.name]: studysetsFeature.reducer,
          [userFeature.name]: userFeature.reducer,
        }),
        { provide: EnvironmentBase, useValue: { ...environment, LOGGER: { LEVEL: 'warn' }, ...settings } },
        new FakePhone({ isConnected: false, isTablet: true }).providers,
        { provide: RouterStoreFacade, useValue: { routeParam: () => studysetId$ } },
        provideTexts(),
        { provide: FacebookAnalyticsService, useValue: {} },
        { provide: FirebaseAnalyticsService, useValue: { logEvent } },
        { provide: SingularService, useValue: { setGlobalProperty } },
        {
          provide: AmplitudeService,
          useValue: { trackAmplitudeEvent, initAmplitude, getDeviceId: async () => 'phone-1' },
        },
      ],
    });
    const service = TestBed.inject(AnalyticsService);
    // Without this the service would not follow the route, and no event would carry a studyset.
    service.initialize();
    return service;
  }

  // The third argument of the latest call holds the properties.
  const sentProperties = () => trackAmplitudeEvent.mock.calls.at(-1)?.[2];

  it('adds what is known of the device and the open studyset, for product analytics only', async () => {
    const service = create();
    const [maintopic] = Maintopic.listFromJson([
      { id: 3, name_localized: { en: 'Physics', de: 'Physik' }, category: 8 },
    ]);
    // Links the chain the service has to follow: route '5' leads to studyset 5, its maintopicId 3
    // to Physics with category 8.
    const studyset = StudysetFactory.create({ id: 5, name: 'Optics', maintopicId: 3 });
    TestBed.inject(MaintopicsStoreFacade).setMaintopics([maintopic!], {} as MaintopicRequestParams);
    TestBed.inject(StudysetsStoreFacade).setStudysets([studyset]);
    // The device collides on purpose with the one the service adds, to show which of them wins.
    const properties = { device: 'mine', source: 'feed' };

    // A string, as routes give it; the service turns it into a number for the store.
    studysetId$.next('5');
    service.trackEvent({ action: 'test', properties });
    // Its code comes after the first screen
    await vi.waitFor(() =>
      expect(trackAmplitudeEvent).toHaveBeenCalledExactlyOnceWith('m_test', 'MEDIUM', expect.anything()),
    );
    // Matches only in part, since a studyset may add further properties. The caller's 'mine' has
    // given way to 'tablet'.
    expect(sentProperties()).toMatchObject({
      source: 'feed',
      device: 'tablet',
      platform: 'Android',
      offline: true,
      eventPrio: 'MEDIUM',
      subjectName: 'Optics',
      subjectMaintopicName: 'Physics',
      subjectMaintopicCategoryId: 8,
    });
    // Firebase receives the caller's properties untouched, with 'mine' and without studyset or
    // device details.
    expect(logEvent).toHaveBeenCalledExactlyOnceWith('m_test', properties);

    studysetId$.next(undefined);
    service.trackEvent({ action: 'test', priority: 'LOW' });
    await vi.waitFor(() => expect(trackAmplitudeEvent).toHaveBeenCalledTimes(2));
    // An exact comparison, to prove that nothing of the closed studyset is left.
    expect(sentProperties()).toEqual({ device: 'tablet', platform: 'Android', offline: true, eventPrio: 'LOW' });
  });

  it('keeps events from product analytics that are not reported there', () => {
    // The switch concerns product analytics alone, so Firebase still gets its one event.
    create({ reportEventsToAmplitude: false }).trackEvent({ action: 'test' });
    expect([trackAmplitudeEvent.mock.calls.length, logEvent.mock.calls.length]).toEqual([0, 1]);
  });

  it('joins product analytics with attribution, and copes when the former does not start', async () => {
    // initAmplitude sleeps for a second before it links the device id; fake timers skip that.
    vi.useFakeTimers();
    vi.spyOn(console, 'warn').mockReturnValue();
    const service = create();
    // The promise is held while the timers run and awaited afterwards. Awaiting it first would
    // hang, because nothing would end the sleep.
    const start = async () => {
      const started = service.initAmplitude();
      await vi.runAllTimersAsync();
      await started;
    };
    // Applies to one call only, so the second start succeeds.
    initAmplitude.mockRejectedValueOnce(new Error('blocked'));
    // Resolves despite the rejection, and the missing client leaves no device id to pass on.
    await start();
    expect(setGlobalProperty).not.toHaveBeenCalled();
    await start();
    expect(setGlobalProperty).toHaveBeenCalledExactlyOnceWith('amplitudeDeviceId', 'phone-1');
    vi.useRealTimers();
  });
});
