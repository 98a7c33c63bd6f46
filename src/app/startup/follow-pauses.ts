import { inject } from '@angular/core';
import { filter, switchMap, tap } from 'rxjs';
import { EventPriority } from '@/core/analytics/analytics-event';
import { AuthStore } from '@/core/auth/auth.store';
import { LoggerService } from '@/core/errors/logger.service';
import { PlatformService } from '@/core/platform/platform.service';
import { AnalyticsService } from '@/session/analytics.service';
import { SessionService } from '@/session/session.service';
import { UserService } from '@/data/api/user/user.service';
import { reportAppOpen } from './report-app-start';

const LONG_PAUSE_MINUTES = 30;

/** Reports when the app goes and comes back. After a long pause a new session begins, with a fresh user. */
export function followPauses(): void {
  const analyticsService = inject(AnalyticsService);
  const authStore = inject(AuthStore);
  const loggerService = inject(LoggerService);
  const platformService = inject(PlatformService);
  const sessionService = inject(SessionService);
  const userService = inject(UserService);
  let pausedAt: number | undefined;

  const endsLongPause = (): boolean => {
    // While nobody is logged in the pause goes on
    if (pausedAt === undefined || !authStore.isUserLoggedIn) return false;
    const minutes = (Date.now() - pausedAt) / 1000 / 60;
    pausedAt = undefined;
    loggerService.debug('time difference since last pause:', minutes, 'min');
    return minutes > LONG_PAUSE_MINUTES;
  };

  platformService
    .resumed$()
    .pipe(
      tap(() => {
        loggerService.debug('### Platform RESUME');
        analyticsService.trackEvent({ action: 'app_resume', priority: EventPriority.LOW });
        reportAppOpen(analyticsService);
      }),
      filter(endsLongPause),
      tap(() => sessionService.startNewSession()),
      switchMap(() => userService.fetchUser()),
    )
    .subscribe();
  platformService.paused$().subscribe(() => {
    loggerService.debug('### Platform PAUSE');
    analyticsService.trackEvent({ action: 'app_enter_background', priority: EventPriority.LOW });
    pausedAt = Date.now();
  });
}
