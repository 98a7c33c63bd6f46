import { Injectable, forwardRef, inject } from '@angular/core';
import { Observable, map, switchMap, take } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { EnvironmentBase } from '@/core/config/environment.base';
import { LoggerService } from '@/core/errors/logger.service';
import { BaseService } from '@/core/http/base.service';
import { readList } from '@/core/util/key-mapping';
import { AdLocation, AdTrackingFormat } from '@/models/ad-location';
import { AdCategory, Advertisement } from '@/models/advertisement';
import { AnalyticsService } from '@/session/analytics.service';
import { FeatureTimeTrackingService } from '@/session/feature-time-tracking.service';
import { AdLinkOpeningService, AdPlacement } from '../ads/ad-link-opening.service';
import { PixelService } from './pixel.service';
import { randomSevenDigits } from './user-segmentation-events.service';
import { UserSegmentationService } from './user-segmentation.service';

/** Partners' offers and what the user does with them. */
@Injectable({ providedIn: 'root', useExisting: forwardRef(() => AdsService) })
export abstract class AdsBaseService {
  /** Those that the server has chosen for the user. Asks anew at each subscription. */
  abstract getAds(view?: AdCategory): Observable<readonly Advertisement[]>;
  abstract sendClickEvent(ad: Advertisement, location: AdLocation, bySwiping?: boolean): void;
  abstract sendImpressionEvent(ad: Advertisement, options: { readonly location: AdLocation }): void;
  /** Opens what is offered. */
  abstract handleAdClick(placement: AdPlacement): void;
}

@Injectable({ providedIn: 'root' })
export class AdsService extends AdsBaseService {
  private readonly adLinkOpeningService = inject(AdLinkOpeningService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly authStore = inject(AuthStore);
  private readonly baseService = inject(BaseService);
  private readonly environment = inject(EnvironmentBase);
  private readonly featureTimeTrackingService = inject(FeatureTimeTrackingService);
  private readonly loggerService = inject(LoggerService);
  private readonly pixelService = inject(PixelService);
  private readonly userSegmentationService = inject(UserSegmentationService);

  getAds(view?: AdCategory): Observable<readonly Advertisement[]> {
    return this.baseService
      .get(`users/${this.authStore.userId}/joboffers/`, { params: { view } })
      .pipe(map((json) => readList(json, Advertisement.fromJson)));
  }

  sendClickEvent(ad: Advertisement, location: AdLocation, bySwiping = false): void {
    this.analyticsService.trackSingularEvent('click_offer');
    this.analyticsService.trackFacebookEvent('click_offer');
    this.userSegmentationService.onAdClicked(ad);
    this.sendAdEvent(ad, location, { is_click: true, external_link: !!ad.isExternalLink, by_swiping: bySwiping });
  }
  sendImpressionEvent(ad: Advertisement, { location }: { readonly location: AdLocation }): void {
    if (ad.pixelSource) this.pixelService.showPixel(this.fillPixelSource(ad.pixelSource));
    this.userSegmentationService.onAdViewed(ad, location);
    this.sendAdEvent(ad, location, { is_click: false, external_link: false, by_swiping: false });
  }

  handleAdClick(placement: AdPlacement): void {
    this.adLinkOpeningService.openLink(placement);
  }

  private fillPixelSource(pixelSource: string): string {
    const source = pixelSource.replace('[timestamp]', String(randomSevenDigits()));
    const { DOMAIN_WORD } = this.environment.AD_NETWORK;
    // The network fills in the rest itself
    if (DOMAIN_WORD && source.includes(DOMAIN_WORD)) return source;
    return source.replace(/\$\{gdpr(_consent_\d+)?\}/gi, 'true');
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
            format: AdTrackingFormat[location] ?? 'native',
          }),
        ),
      )
      .subscribe({ error: (error: unknown) => this.loggerService.warn('An ad event was not sent', error) });
  }
}
