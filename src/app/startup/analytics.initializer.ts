import { APP_BOOTSTRAP_LISTENER, Provider, inject } from '@angular/core';
import { AnalyticsService } from '@/session/analytics.service';

/** Behind the root screen, since nobody waits for analytics; what is tracked earlier keeps until then. */
export const AnalyticsInitializer: Provider = {
  provide: APP_BOOTSTRAP_LISTENER,
  multi: true,
  useFactory: () => {
    const analyticsService = inject(AnalyticsService);
    return () => analyticsService.initialize();
  },
};
