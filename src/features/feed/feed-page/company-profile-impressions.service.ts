/*
 * Sends an analytics event for a partner profile the first time it is seen during a visit.
 * `beginVisit` empties the set of names, `check` passes on the visible profiles of those carousels
 * that are on the screen, and `track` sends only what the set does not hold yet. It can therefore
 * be called as often as the page scrolls.
 */
import { Injectable, inject } from '@angular/core';
import { LoggerService } from '@/core/errors/logger.service';
import { ScreenDimensionsService } from '@/core/platform/screen-dimensions.service';
import { CompanyProfile } from '@/models/company-profile';
import { AnalyticsService } from '@/session/analytics.service';

/** In pixels: so far above the end of the screen lies the middle of what counts as seen. */
const MIN_DISTANCE = 50;

interface ProfilesOnPage {
  readonly trackedElement: Element;
  readonly visibleCompanyProfiles: readonly CompanyProfile[];
}

/** Reports which partners were seen, each once for every visit of the feed. */
@Injectable()
export class CompanyProfileImpressionsService {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly loggerService = inject(LoggerService);
  private readonly screenDimensionsService = inject(ScreenDimensionsService);

  /**
   * Keyed by name, so two profiles of the same name count as one.
   */
  private readonly trackedNames = new Set<string>();

  beginVisit(): void {
    this.trackedNames.clear();
  }

  check(carousels: readonly ProfilesOnPage[]): void {
    for (const { trackedElement, visibleCompanyProfiles } of carousels)
      if (this.isOnScreen(trackedElement)) for (const profile of visibleCompanyProfiles) this.track(profile);
  }

  track({ name, nameSlug }: CompanyProfile): void {
    if (this.trackedNames.has(name)) return;
    this.trackedNames.add(name);
    this.analyticsService.trackEvent({
      action: 'company_profile_impression',
      properties: { companyName: name, company: nameSlug, location: 'feed' },
    });
    this.loggerService.info(`send impression event for company profile ${name}`);
  }

  private isOnScreen(element: Element): boolean {
    const { top, bottom, height } = element.getBoundingClientRect();
    // An element without a box has height 0 and is not seen. The top edge must not be cut off, and
    // the middle must lie high enough: on a screen of 800, a carousel 200 high counts with its top
    // from 0 to 650.
    return height > 0 && top >= 0 && bottom - height / 2 <= this.screenDimensionsService.screenHeight - MIN_DISTANCE;
  }
}
