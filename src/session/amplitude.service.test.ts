/*
 * Tests how AmplitudeService holds back, samples and sends events, and how it answers for
 * experiments, against a fake plugin whose methods are all mocks. Every test builds the service
 * with create(), starts it with initAmplitude and then looks at what the plugin was called with or
 * what local storage holds. Storage has to be filled before the start, because initAmplitude reads
 * the tracking number once and samples by it from then on.
 */
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { AmplitudePlugin, AmplitudePluginToken } from '@/core/analytics/amplitude-plugin';
import { environment } from '@/core/config/environment';
import { EnvironmentBase } from '@/core/config/environment.base';
import { PlatformService } from '@/core/platform/platform.service';
import { User } from '@/models/user';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { userFeature } from '@/data/store/user/user.slice';
import { AmplitudeService } from './amplitude.service';

/**
 * With both keys set, the experiments begin as 'loading' instead of 'off'.
 */
const keys = { AMPLITUDE_API_KEY: 'analytics', AMPLITUDE_EXPERIMENT_DEPLOYMENT_KEY: 'experiments' };

describe('AmplitudeService', () => {
  const plugin = {
    initialize: vi.fn<AmplitudePlugin['initialize']>(),
    logEvent: vi.fn<AmplitudePlugin['logEvent']>(),
    setUserId: vi.fn<AmplitudePlugin['setUserId']>(),
    setUserProperties: vi.fn<AmplitudePlugin['setUserProperties']>(),
    getDeviceId: vi.fn<AmplitudePlugin['getDeviceId']>(),
    setDeviceId: vi.fn<AmplitudePlugin['setDeviceId']>(),
    getVariant: vi.fn<AmplitudePlugin['getVariant']>(),
    fetchExperiments: vi.fn<AmplitudePlugin['fetchExperiments']>(),
  };

  beforeEach(() => {
    localStorage.clear();
    // 50 is the divisor for LOW events, so by default events of every priority pass the sampling.
    localStorage.setItem('tracking_number', '50');
    // This also takes away answers that earlier tests gave the mocks, so the defaults below have
    // to follow it.
    vi.resetAllMocks();
    // The service calls catch on what the plugin returns, so each method must give a promise. The
    // empty object also reads as a variant without a value.
    for (const method of Object.values(plugin)) method.mockResolvedValue({} as never);
    plugin.fetchExperiments.mockResolvedValue({ allVariants: {} });
    vi.spyOn(console, 'warn').mockReturnValue();
    vi.spyOn(console, 'debug').mockReturnValue();
  });

  // Settings passed in replace the two keys instead of adding to them: create({}) runs with only
  // what the environment itself holds.
  function create(settings: Partial<EnvironmentBase> = keys): AmplitudeService {
    // The plugin token provides a function because the service calls what it injects. The user
    // store is the real one, so a user set there reaches the service by its own subscription.
    TestBed.configureTestingModule({
      providers: [
        provideStore({ [userFeature.name]: userFeature.reducer }),
        { provide: EnvironmentBase, useValue: { ...environment, ...settings } },
        { provide: AmplitudePluginToken, useValue: () => plugin },
        { provide: PlatformService, useValue: { getCurrentPlatform: () => 'mobile' } },
      ],
    });
    return TestBed.inject(AmplitudeService);
  }
  const sentEvents = () => plugin.logEvent.mock.calls.map(([{ eventName }]) => eventName);
  // One entry for each call, so the length also shows how many calls the properties were spread
  // over.
  const sentProperties = () => plugin.setUserProperties.mock.calls.map(([{ properties }]) => properties);

  it('keeps events and user properties until the client has started', async () => {
    const service = create();
    // The empty source arrives as null, while 0 and false must survive as they are.
    service.trackAmplitudeEvent('first', 'HIGH', { source: '', count: 0, isNew: false });
    service.trackAmplitudeEvent('second', 'LOW');
    service.setAmplitudeUserProperty('theme', 'light');
    // Overwrites the waiting 'light', so only 'dark' is sent, together with the reminders in a
    // single call.
    service.setAmplitudeUserProperty('theme', 'dark');
    service.setAmplitudeUserProperty('reminders', 1);
    expect(sentEvents()).toEqual([]);

    await service.initAmplitude({ shouldTrackEvents: true });
    service.trackAmplitudeEvent('third', 'MEDIUM');
    expect(sentEvents()).toEqual(['first', 'second', 'third']);
    expect(plugin.logEvent.mock.calls[0]?.[0].params).toEqual({ source: null, count: 0, isNew: false });
    expect(sentProperties()).toEqual([{ theme: 'dark', reminders: 1 }]);
  });

  // 50 % 50 is 0, so LOW events pass; 49 % 50 is 49, which stops them, while 49 % 1 is 0 and lets
  // MEDIUM through. The level names the rarest priority that passes.
  it.each([
    { trackingNumber: 50, level: 'low', sent: ['often', 'always'] },
    { trackingNumber: 49, level: 'medium', sent: ['always'] },
  ])('sends $sent from installation $trackingNumber', async ({ trackingNumber, level, sent }) => {
    localStorage.setItem('tracking_number', String(trackingNumber));
    // Gives the auth store a user id, without which initAmplitude would not set the tracking
    // level.
    localStorage.setItem('currentUser', '{"id":7,"token":"x"}');
    const service = create();
    await service.initAmplitude({ shouldTrackEvents: true });
    service.trackAmplitudeEvent('often', 'LOW');
    service.trackAmplitudeEvent('always', 'MEDIUM');
    expect(sentEvents()).toEqual(sent);
    expect(sentProperties()).toEqual([{ trackingPrioLevel: level }]);
  });

  it('blocks every event when events are not reported', async () => {
    const service = create();
    // HIGH passes the sampling, so only shouldTrackEvents can stop it. The queued event is judged
    // when the queue is sent, not when it is reported.
    service.trackAmplitudeEvent('before', 'HIGH');
    await service.initAmplitude({ shouldTrackEvents: false });
    service.trackAmplitudeEvent('after', 'HIGH');
    expect(sentEvents()).toEqual([]);
  });

  it("keeps the number of the backend's user for the next start", async () => {
    const service = create();
    await service.initAmplitude({ shouldTrackEvents: true });
    // The number differs from the stored 50, to tell apart what is saved and what is in use.
    const user = User.fromJson({ id: 7, user: {}, settings: {}, testgroups: [], tracking_number: 49 });
    TestBed.inject(UserStoreFacade).setUser(user);
    expect(localStorage.getItem('tracking_number')).toBe('49');
    expect(plugin.setUserId).toHaveBeenCalledExactlyOnceWith({ userId: '7' });
    // The level is still 'low', because this run goes on with 50; by 49 it would be 'medium'. The
    // client has started, so each property goes out in a call of its own.
    expect(sentProperties()).toEqual([{ trackingPrioLevel: 'low' }, { device_make: 'mobile' }]);
  });

  it('numbers a new installation', async () => {
    localStorage.clear();
    // No client is started here, yet the number must exist, since it is made before the key is
    // checked.
    await create({}).initAmplitude({ shouldTrackEvents: true });
    const trackingNumber = Number(localStorage.getItem('tracking_number'));
    expect(trackingNumber).toBeGreaterThanOrEqual(1);
    expect(trackingNumber).toBeLessThanOrEqual(10_000);
  });

  it('waits for the first variants, and fetches once more when one is missing', async () => {
    const service = create();
    // The first answer lacks a value, which makes the service fetch again and ask a second time.
    plugin.getVariant.mockResolvedValueOnce({}).mockResolvedValueOnce({ value: 'treatment' });
    const variant = service.getVariant('renaming');
    // Gives the pending call a turn, in which it would reach the plugin if it did not wait.
    await Promise.resolve();
    expect(plugin.getVariant).not.toHaveBeenCalled();
    await service.initAmplitude({ shouldTrackEvents: true });
    expect(await variant).toEqual({ value: 'treatment' });
    // One fetch belongs to the start, the other to the missing variant.
    expect(plugin.fetchExperiments).toHaveBeenCalledTimes(2);
  });

  it.each<[string, Partial<EnvironmentBase>]>([
    ['the client does not start', keys],
    ['there is no key', {}],
    ['there is no key for experiments', { AMPLITUDE_API_KEY: 'analytics' }],
  ])('answers without a variant when %s', async (_, settings) => {
    plugin.initialize.mockRejectedValue(new Error('blocked'));
    const service = create(settings);
    const variant = service.getVariant('renaming');
    // The start rejects when the client fails, which is not what this test is about.
    await service.initAmplitude({ shouldTrackEvents: true }).catch(() => undefined);
    // This would never settle if a failed start left the experiments 'loading'.
    expect(await variant).toEqual({ value: undefined });
    expect(plugin.initialize).toHaveBeenCalledTimes(settings.AMPLITUDE_API_KEY ? 1 : 0);
    expect(await service.getDeviceId()).toBeUndefined();
  });
});
