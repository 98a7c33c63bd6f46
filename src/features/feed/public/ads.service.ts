import { Injectable, forwardRef, inject } from '@angular/core';
import { Observable, map, switchMap, take } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { LoggerService } from '@/core/errors/logger.service';
import { BaseService } from '@/core/http/base.service';
import { readList } from '@/core/util/key-mapping';
import { AdLocation } from '@/models/ad-location';
import { Advertisement, resolveAdLinkPlaceholders } from '@/models/advertisement';
import { AnalyticsService } from '@/session/analytics.service';
import { FeatureTimeTrackingService } from '@/session/feature-time-tracking.service';
import { InAppBrowserService } from '@/session/in-app-browser.service';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';

export interface AdPlacement {
  readonly ad: Advertisement;
  readonly location: AdLocation;
}

/** Partners' offers and what the user does with them. */
@Injectable({ providedIn: 'root', useExisting: forwardRef(() => AdsService) })
export abstract class AdsBaseService {
  /** Those that the server has chosen for the user. Asks anew at each subscription. */
  abstract getAds(view?: 'flashcards'): Observable<readonly Advertisement[]>;
  abstract sendClickEvent(ad: Advertisement, location: AdLocation, bySwiping?: boolean): void;
  abstract sendImpressionEvent(ad: Advertisement, options: { readonly location: AdLocation }): void;
  /** Opens what is offered. */
  abstract handleAdClick(placement: AdPlacement): void;
}

@Injectable({ providedIn: 'root' })
export class AdsService extends AdsBaseService {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly authStore = inject(AuthStore);
  private readonly baseService = inject(BaseService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly featureTimeTrackingService = inject(FeatureTimeTrackingService);
  private readonly inAppBrowserService = inject(InAppBrowserService);
  private readonly loggerService = inject(LoggerService);

  getAds(view?: 'flashcards'): Observable<readonly Advertisement[]> {
    return this.baseService
      .get(`users/${this.authStore.userId}/joboffers/`, { params: { view } })
      .pipe(map((json) => readList(json, Advertisement.fromJson)));
  }

  sendClickEvent(ad: Advertisement, location: AdLocation, bySwiping = false): void {
    this.analyticsService.trackSingularEvent('click_offer');
    this.analyticsService.trackFacebookEvent('click_offer');
    this.sendAdEvent(ad, location, { is_click: true, external_link: !!ad.isExternalLink, by_swiping: bySwiping });
  }
  sendImpressionEvent(ad: Advertisement, { location }: { readonly location: AdLocation }): void {
    this.sendAdEvent(ad, location, { is_click: false, external_link: false, by_swiping: false });
  }

  handleAdClick({ ad }: AdPlacement): void {
    if (!ad.link) return this.loggerService.error('No link provided to open');
    const link = resolveAdLinkPlaceholders(ad.link);
    if (ad.isExternalLink) return this.inAppBrowserService.openLinkExternal(link);
    void this.inAppBrowserService.openLink(
      link,
      () => void this.customDialogService.showAlertMessage('ERROR.ERROR_OPEN_LINK'),
    );
  }

  private sendAdEvent(ad: Advertisement, location: AdLocation, event: Readonly<Record<string, boolean>>): void {
    this.featureTimeTrackingService.feature$
      .pipe(
        take(1),
        switchMap((feature) =>
          this.baseService.post('adevents/?track-revenue=true', {
            campaign_name: ad.campaignName,
            location,
            is_mobile: true,
            ...event,
            feature,
            format: 'native',
          }),
        ),
      )
      .subscribe({ error: (error: unknown) => this.loggerService.warn('An ad event was not sent', error) });
  }
}
