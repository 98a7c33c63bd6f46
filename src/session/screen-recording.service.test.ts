/*
 * Checks which flows lead to a recording, with a stubbed LogRocket client behind the session
 * replay. create() clears the mocks, builds the module, stores a user and returns the service, so
 * a test has to call it first. The outcome is then read from the calls that reached the client and
 * the analytics fake, which the tests share along with the session number.
 */
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { FakeAnalytics } from '@/core/analytics/analytics.testing';
import { LogRocketLoaderToken } from '@/core/analytics/session-replay.service';
import { environment } from '@/core/config/environment';
import { EnvironmentBase } from '@/core/config/environment.base';
import { FakePhone } from '@/core/platform/phone.testing';
import { User } from '@/models/user';
import { RecordingPlatform, RecordingTrigger } from '@/models/user-recording';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { userFeature } from '@/data/store/user/user.slice';
import { AnalyticsService } from './analytics.service';
import { ScreenRecordingService } from './screen-recording.service';
import { SessionService } from './session.service';

const { SEARCH, TYPING_ANSWER, STUDYSET_FILTERS, SPACED_REPETITION } = RecordingTrigger;

describe('ScreenRecordingService', () => {
  const client = { init: vi.fn(), identify: vi.fn() };
  const analytics = new FakeAnalytics();
  let session: number;

  function create({ platform = {}, settings = {} }: { platform?: object; settings?: object } = {}) {
    vi.clearAllMocks();
    // The isSession stub reads this variable at each call, so a test can change the session after
    // the service exists.
    session = 2;
    TestBed.configureTestingModule({
      providers: [
        provideStore({ [userFeature.name]: userFeature.reducer }),
        { provide: EnvironmentBase, useValue: { ...environment, release: true, LOGROCKET_ID: 'id', ...settings } },
        new FakePhone(platform).providers,
        { provide: LogRocketLoaderToken, useValue: async () => client },
        { provide: AnalyticsService, useValue: analytics },
        { provide: SessionService, useValue: { isSession: (wanted: number) => wanted === session } },
      ],
    });
    // STUDYSET_FILTERS has no entry here, so a recording of it shows that this flow needs no
    // request.
    const recordings = [
      { name: SEARCH, platform: RecordingPlatform.BOTH },
      { name: TYPING_ANSWER, platform: RecordingPlatform.MOBILE },
      { name: SPACED_REPETITION, platform: RecordingPlatform.WEB },
    ];
    const user = User.fromJson({ id: 7, user: {}, settings: {}, testgroups: [], recordings });
    TestBed.inject(UserStoreFacade).setUser(user);
    return TestBed.inject(ScreenRecordingService);
  }
  const recorded = () => client.identify.mock.calls.map(([, { recordingFlow }]) => recordingFlow);

  it('records what the backend asks of the phone app, without the requests and their tokens', async () => {
    const service = create();
    // Asked for on the web only, so this call must leave no trace in the list below.
    await service.handleScreenRecording(SPACED_REPETITION);
    await service.handleScreenRecording(TYPING_ANSWER);
    await service.startSearchFilterRecording();
    expect(recorded()).toEqual([TYPING_ANSWER, STUDYSET_FILTERS]);
    expect(client.identify).toHaveBeenCalledWith('7', expect.anything());
    // Two recordings, yet one init: the client is set up once and then identified anew for each
    // flow.
    expect(client.init).toHaveBeenCalledExactlyOnceWith(
      'id',
      expect.objectContaining({ network: { isEnabled: false } }),
    );
    expect(analytics.trackEvent.mock.calls[0]).toEqual([
      { action: 'logrocket_recording_start', properties: { type: TYPING_ANSWER } },
    ]);
  });

  it('records one search, and none in the first session', async () => {
    const service = create();
    session = 1;
    await service.handleScreenRecording(SEARCH);
    expect(recorded()).toEqual([]);
    // The refused call must not have used up the one search: now the first call records and the
    // second is dropped.
    session = 2;
    await service.handleScreenRecording(SEARCH);
    await service.handleScreenRecording(SEARCH);
    expect(recorded()).toEqual([SEARCH]);
  });

  it.each([
    ['on an iPhone', { platform: { isAndroid: false } }],
    ['in a browser', { platform: { isDevice: false } }],
    ['in a build for developers', { settings: { release: false } }],
    ['without a key', { settings: { LOGROCKET_ID: '' } }],
  ])('records nothing %s', async (_, options) => {
    // TYPING_ANSWER is asked of phones, so the user's list lets it pass and each row is stopped by
    // the condition it changes.
    await create(options).handleScreenRecording(TYPING_ANSWER);
    expect([client.init.mock.calls, analytics.trackEvent.mock.calls]).toEqual([[], []]);
  });
});
