import { EnvironmentInjector, ProviderToken } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NEVER } from 'rxjs';
import { laterSteps } from './later-steps';
import { firstSteps, platformSteps } from './startup';
import { StartupStep, runSteps, runStepsApart } from './step';

/** What the steps ask of the services, none of which ever answers. */
function callsOf(steps: readonly StartupStep[], { failing = '' } = {}): string[] {
  const calls: string[] = [];
  const known: Record<string, unknown> = {
    isDevice: false,
    isUserLoggedIn: false,
    resumed$: () => NEVER,
    paused$: () => NEVER,
  };
  const recorderOf = (service: string) =>
    new Proxy(known, {
      get: (_, member: string) => {
        if (member in known) return known[member];
        if (member.endsWith('$')) return NEVER;
        return () => {
          calls.push(`${service}.${member}`);
          if (service === failing) throw new Error('Broken');
          // Nothing was left by an earlier run, which would have to load
          return member === 'getItemLocalStorage' ? undefined : NEVER;
        };
      },
    });
  const nameOf = (token: ProviderToken<unknown>) => ('name' in token ? token.name.replace('_', '') : String(token));
  const get = (token: ProviderToken<unknown>) => recorderOf(nameOf(token));
  runSteps(steps, { get } as unknown as EnvironmentInjector);
  return calls.filter((call) => !call.startsWith('LoggerService') && !call.endsWith('.then'));
}

beforeEach(() => localStorage.clear());
// One of the steps loads it, and must not be cut off by the end of the tests. It is large for a busy machine
afterAll(() => import('@/features/library/library.routes'), 60_000);

it('knows brand, maintenance and language before the connection, the session and the user begin', () => {
  expect(callsOf([...firstSteps, ...platformSteps])).toEqual([
    'ThemingStore.init',
    'TargetMarketService.init',
    'SystemMaintenanceService.init',
    'InjectionToken Onboarding Store.init',
    'AnalyticsService.trackSingularEvent',
    'TranslationService.useLanguage',
    'MessageService.onOfflineDataPurged',
    'AppStoreFacade.setPlatformReady',
  ]);
});

it('starts everything else in its order, without waiting for an answer', () => {
  const services = callsOf(laterSteps).map((call) => call.split('.')[0]);
  expect([...new Set(services)]).toEqual([
    'DeeplinksService',
    'NotificationsService',
    'StudyRemindersService',
    'PageViewTrackingService',
    'TimeTrackingService',
    'SocketService',
    'MessageService',
    'DevtoolsService',
    'AnalyticsService',
    'FeatureTimeTrackingService',
    'SurveyService',
    'SynchronizationService',
    'BrowserStorageService',
    'CustomTrackingEventsService',
    'SurveyModalService',
    'StudysetLanguagesService',
    'PrefetchRecommendationsService',
    'FlashcardRecommendationsService',
    'SmartExplainPrefetchService',
    'ScreenOrientationService',
    'UserSegmentationService',
  ]);
});

it('goes on after a step that fails', () => {
  const all = callsOf(laterSteps);
  const failing = 'StudyRemindersService';
  expect(callsOf(laterSteps, { failing })).toEqual(all);
});

it('lets taps come between two later steps', async () => {
  const log: string[] = [];
  const steps = ['first', 'second'].map((name) => () => {
    log.push(name);
    setTimeout(() => log.push('tap'));
  });
  await runStepsApart(steps, TestBed.inject(EnvironmentInjector));
  expect(log).toEqual(['first', 'tap', 'second']);
});
