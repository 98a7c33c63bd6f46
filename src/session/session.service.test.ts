/*
 * Plays several starts of the app against one local storage. Each start() builds a fresh service,
 * which has to find the count its predecessor stored, and clears the mocks, so the announced
 * actions are those of the latest start. The test then takes the third service through a reset and
 * a new session.
 */
import { TestBed } from '@angular/core/testing';
import { BehaviorSubject } from 'rxjs';
import { FakeAnalytics } from '@/core/analytics/analytics.testing';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { environment } from '@/core/config/environment';
import { EnvironmentBase } from '@/core/config/environment.base';
import { AnalyticsService } from './analytics.service';
import { SessionService } from './session.service';

const analytics = new FakeAnalytics();

/** A start of the app; the storage is that of the start before. */
function start(): SessionService {
  vi.clearAllMocks();
  const platformReady$ = new BehaviorSubject(false);
  TestBed.resetTestingModule().configureTestingModule({
    providers: [
      { provide: EnvironmentBase, useValue: { ...environment, LOGGER: { LEVEL: 'warn' } } },
      { provide: AppStoreFacade, useValue: { platformReady$ } },
      { provide: AnalyticsService, useValue: analytics },
    ],
  });
  const service = TestBed.inject(SessionService);
  // Building the service must announce nothing; the session starts with the true that follows.
  expect(analytics.actions).toEqual([]);
  platformReady$.next(true);
  return service;
}

it('counts the sessions of an installation, and announces the first three', () => {
  localStorage.clear();
  vi.spyOn(console, 'debug').mockReturnValue();
  expect([start().session, analytics.actions]).toEqual([1, ['start_session']]);
  expect([start().session, analytics.actions]).toEqual([2, ['start_session', 'start_second_session']]);

  // Somebody signs up, and later leaves the app for long
  const service = start();
  service.reset();
  const secondSessions: number[] = [];
  // Subscribed in session 1, so it stays silent until the next start, while the subscription made
  // during session 2 gets its value at once. Together they give [2, 2].
  service.onSession(2).subscribe((session) => secondSessions.push(session));
  expect([service.isSession(1), secondSessions]).toEqual([true, []]);
  service.startNewSession();
  service.onSession(2).subscribe((session) => secondSessions.push(session));
  expect(secondSessions).toEqual([2, 2]);
  // The count went 3, 1, 2, as the reset replaced the stored number too.
  expect(localStorage.getItem('number-of-sessions')).toBe('2');
});
