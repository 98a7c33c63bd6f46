/*
 * Checks the period labels at awkward calendar dates, and the choice of unit and rounding for
 * usage times against faked HTTP answers. The setup fixes the time zone, and the teardown restores
 * clock and environment.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { provideTexts } from '@/core/i18n/texts.testing';
import { StatisticsScope } from './statistics-scope';
import { StatisticsService } from './statistics.service';
import { StatsLabelsService } from './stats-labels.service';

beforeEach(() => {
  // The daily cases need a zone that changes its clocks, here on 25 October and 29 March 2026.
  vi.stubEnv('TZ', 'Europe/Berlin');
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideTexts({ get: (key, params) => (key === 'STATS.TODAY' ? 'Today' : `W${params?.['weekOfYear']}`) }),
    ],
  });
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
});

// Steps of 24 hours would name Sunday twice in the first case and leave it out in the second. In
// the last, going back a month from the 31st would land on 31 February, which is March again.
it.each<[string, string, StatisticsScope, string]>([
  ['late on a day after the clocks went back', '2026-10-28T23:30', 'daily', 'Fri Sat Sun Mon Tue Today'],
  ['early on a day after they went forward', '2026-04-01T00:30', 'daily', 'Fri Sat Sun Mon Tue Today'],
  ['in a week that belongs to the year before', '2021-01-01T12:00', 'weekly', 'W48 W49 W50 W51 W52 W53'],
  ['in the first week of a year', '2021-01-04T00:10', 'weekly', 'W49 W50 W51 W52 W53 W01'],
  ['on the last day of a long month', '2025-03-31T12:00', 'monthly', 'Oct Nov Dec Jan Feb Mar'],
])('%s every period below a chart is named once', (_, now, scope, labels) => {
  // Only Date is faked, so real timers keep running.
  vi.useFakeTimers({ now: new Date(now), toFake: ['Date'] });
  expect(TestBed.inject(StatsLabelsService).getStatisticsLabels(scope, 6).join(' ')).toBe(labels);
});

// 21 / 60 is 0.35 and rounds to 0.4, while 179 / 3600 is just under 0.05 and rounds to 0.
it.each([
  [3599, [21, 90, 100], 'minutes', [0.4, 1.5, 1.7]],
  [3600, [5400, 179], 'hours', [1.5, 0]],
])('with %i seconds in all, %j are shown in %s', async (total_sum, seconds, timeUnit, values) => {
  TestBed.inject(AuthStore).setAuthData({ id: 3, token: 'token' });
  // Subscribes at once, so both requests are already waiting when expectOne looks for them.
  const statistics = firstValueFrom(TestBed.inject(StatisticsService).getUsageTimeStatistics('daily', 7));
  const http = TestBed.inject(HttpTestingController);
  http.expectOne('/api/users/3/app-statistics/benchmarks/?type=daily').flush({ total_sum });
  http.expectOne('/api/users/3/app-statistics/?type=daily&data_points=7').flush(seconds);
  expect(await statistics).toEqual({ timeUnit, values });
});
