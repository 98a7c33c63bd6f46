/*
 * Opens the target of an ad in one of three ways: a form in a modal, the system's browser or the
 * browser inside the app. The two browser ways measure how long the visit lasts and report it
 * through trackExit. The inner browser calls back when it is finished, whereas for the system's
 * browser the visit is kept in externalVisit until the app resumes. Failures are logged, and those
 * that come from opening also show an alert.
 */
import { Injectable, inject } from '@angular/core';
import { EventPriority } from '@/core/analytics/analytics-event';
import { LoggerService } from '@/core/errors/logger.service';
import { PlatformService } from '@/core/platform/platform.service';
import { injectLazily } from '@/core/util/inject-lazily';
import { AdLocation, AdTrackingSource } from '@/models/ad-location';
import { Advertisement, resolveAdLinkPlaceholders } from '@/models/advertisement';
import { AnalyticsService } from '@/session/analytics.service';
import { InAppBrowserService } from '@/session/in-app-browser.service';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';

export interface AdPlacement {
  readonly ad: Advertisement;
  readonly location: AdLocation;
  readonly trackingSource?: AdTrackingSource;
}

interface Visit {
  readonly location: AdLocation;
  readonly link: string;
  /** In milliseconds. */
  readonly start: number;
}

/** Opens what is offered, and tells how long somebody has looked at it. */
@Injectable({ providedIn: 'root' })
export class AdLinkOpeningService {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly inAppBrowserService = inject(InAppBrowserService);
  private readonly leadGenAdModalService = injectLazily(() =>
    import('../lead-gen-ad/lead-gen-ad-modal.service').then((m) => m.LeadGenAdModalService),
  );
  private readonly loggerService = inject(LoggerService);
  /** In the system's browser, which says nothing about it. */
  private externalVisit?: Visit;

  constructor() {
    inject(PlatformService)
      .resumed$()
      .subscribe(() => {
        // The app also resumes for other reasons, so a visit must be pending. Clearing it
        // afterwards keeps the next resume from reporting the same visit again.
        if (this.externalVisit) this.trackExit(this.externalVisit);
        this.externalVisit = undefined;
      });
  }

  openLink({ ad, location, trackingSource }: AdPlacement): void {
    // Comes before the check of the link, so such an ad needs none.
    if (ad.isLeadGenAd)
      return void this.leadGenAdModalService
        .openLeadGenAdModal(ad, trackingSource)
        .catch((error: unknown) => this.showError(ad, error));
    if (!ad.link) return this.loggerService.error('No link provided to open');
    const link = resolveAdLinkPlaceholders(ad.link);
    // The time is taken before the browser opens, so loading counts as part of the visit.
    const visit = { location, link, start: Date.now() };
    if (ad.isExternalLink) {
      // Set before the app is left, so that the visit is already known when the app comes back. It
      // reports the ad's link as it stands, while the browser opens the one with its placeholders
      // resolved.
      this.externalVisit = { ...visit, link: ad.link };
      return this.inAppBrowserService.openLinkExternal(link);
    }
    const properties = { location, link };
    // This visit stays in the callbacks and out of externalVisit, so a resume of the app in the
    // meantime does not end it.
    void this.inAppBrowserService.openLink(
      link,
      () => {
        this.showError(ad, link);
        this.track('browser_error', { ...properties, campaignName: ad.campaignName });
      },
      {
        onBrowserPageLoaded: () => this.track('browser_loadstop_joboffer', properties),
        onBrowserFinished: () => this.trackExit(visit),
      },
    );
  }

  private showError({ campaignName }: Advertisement, details: unknown): void {
    this.loggerService.error('An offer did not open:', campaignName, details);
    void this.customDialogService.showAlertMessage('ERROR.ERROR_OPEN_LINK');
  }

  private trackExit({ start, ...properties }: Visit): void {
    // The start itself is not sent, only the difference in seconds: 12,500 milliseconds become
    // 12.5.
    this.track('browser_exit_joboffer', { ...properties, openedDuration: (Date.now() - start) / 1000 });
  }
  private track(action: string, properties: Readonly<Record<string, unknown>>): void {
    this.analyticsService.trackEvent({ action, priority: EventPriority.HIGH, properties });
  }
}
