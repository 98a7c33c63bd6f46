import { inject } from '@angular/core';
import { EventPriority } from '@/core/analytics/analytics-event';
import { AnalyticsService } from '@/session/analytics.service';

export function reportAppStart(): void {
  const analyticsService = inject(AnalyticsService);
  analyticsService.trackEvent({ action: 'app_start' });
  analyticsService.trackSingularEvent('app_start');
  analyticsService.trackFacebookEvent('app_start');
  reportAppOpen(analyticsService);
}

/** The user looks at the app: after its start, and each time they come back to it. */
export function reportAppOpen(analyticsService: AnalyticsService): void {
  analyticsService.trackEvent({ action: 'app_open', priority: EventPriority.LOW });
  analyticsService.trackSingularEvent('app_open');
  analyticsService.trackFacebookEvent('app_open');
}
