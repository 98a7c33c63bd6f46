/*
 * Requests the tracking permission through the Capacitor plugin, reduces the result to a boolean
 * and reports it to analytics. A grant also starts a subscription that sends a Singular event for
 * the available user, with an id in local storage to prevent repeats. The service lives in the
 * root injector, so that subscription outlasts the step that asked.
 */
import { Injectable, inject } from '@angular/core';
import { AdvertisingId } from '@capacitor-community/advertising-id';
import { Subscription } from 'rxjs';
import { EventPriority } from '@/core/analytics/analytics-event';
import { LoggerService } from '@/core/errors/logger.service';
import { SentryService } from '@/core/errors/sentry.service';
import { PlatformService } from '@/core/platform/platform.service';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { AnalyticsService } from '@/session/analytics.service';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';

/** Asks on iOS whether the app may track the user across apps. */
@Injectable({ providedIn: 'root' })
export class AppTrackingTransparencyService {
  private readonly platformService = inject(PlatformService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly browserStorageService = inject(BrowserStorageService);
  private readonly userStoreFacade = inject(UserStoreFacade);
  private readonly loggerService = inject(LoggerService);
  private readonly sentryService = inject(SentryService);
  /**
   * Set by the first grant and kept, so that asking again does not add a second subscription.
   */
  private attribution?: Subscription;

  /** Whether tracking is allowed. Never rejects; other systems do not ask. */
  async requestTrackingAuthorization(): Promise<boolean> {
    const { isDevice, isIOS } = this.platformService;
    if (!isDevice || !isIOS) return true;
    try {
      // Any status but 'Authorized' counts as a refusal.
      const authorized = (await AdvertisingId.requestTracking()).value === 'Authorized';
      this.analyticsService.setAmplitudeUserProperty('iOS_ATT_consent', authorized);
      this.analyticsService.trackEvent({
        action: 'ios_att_consent_response',
        priority: EventPriority.HIGH,
        // The app does not run on older systems
        properties: { authorized, isIOS14: true },
      });
      if (authorized) this.attribution ??= this.attributeEachUserOnce();
      return authorized;
    } catch (error) {
      // A failing plugin call is logged and reported, and the caller sees it as a refusal.
      this.loggerService.error(error);
      this.sentryService.reportToSentry('ATT Error:', JSON.stringify(error));
      return false;
    }
  }

  private attributeEachUserOnce(): Subscription {
    const key = AppStorageKey.ATT_SINGULAR_EVENT_SENT_FOR_USER_WITH_ID;
    return this.userStoreFacade.userAvailable$.subscribe(({ id }) => {
      // The key holds a single id, that of the user the event was last sent for. The same user
      // emitted again, or found after a restart, ends here.
      if (this.browserStorageService.getItemLocalStorage(key) === id) return;
      this.analyticsService.trackSingularEvent('att_request_authorized');
      this.browserStorageService.setItemLocalStorage(key, id);
    });
  }
}
