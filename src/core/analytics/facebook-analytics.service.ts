/*
 * Passes event names to the phone's own Facebook plug-in and does nothing in a browser. Callers
 * get no promise: a failure ends here, in the log and in Sentry.
 */
import { Injectable, inject } from '@angular/core';
import { registerPlugin } from '@capacitor/core';
import { LoggerService } from '@/core/errors/logger.service';
import { SentryService } from '@/core/errors/sentry.service';
import { PlatformService } from '@/core/platform/platform.service';

interface FacebookAnalyticsPlugin {
  logEvent(options: { eventName: string }): Promise<void>;
}

const FacebookAnalyticsPlugin = registerPlugin<FacebookAnalyticsPlugin>('FacebookAnalyticsPlugin');

/** Tells Facebook which advertisements were worth it. On phones only. */
@Injectable({ providedIn: 'root' })
export class FacebookAnalyticsService {
  private readonly platformService = inject(PlatformService);
  private readonly loggerService = inject(LoggerService);
  private readonly sentryService = inject(SentryService);

  logEvent(eventName: string): void {
    if (!this.platformService.isDevice) return;
    // The call is not awaited, so the catch is needed to keep a failure from becoming an unhandled
    // rejection.
    FacebookAnalyticsPlugin.logEvent({ eventName }).catch((error: unknown) => {
      this.loggerService.error('Facebook:', error);
      this.sentryService.reportToSentry(`Error: Facebook logEvent (${eventName})`);
    });
  }
}
