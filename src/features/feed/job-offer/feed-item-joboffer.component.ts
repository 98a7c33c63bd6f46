/*
 * Shows an offer in the feed and reports its views and taps. An effect joins the ad, the state of
 * the feed and the visibility of the media, and counts an impression when the feed is active and
 * the media visible. `isImpressionCounted` holds back repeats until the feed goes inactive. Taps
 * do not touch that state: they are sent as clicks, handled and tracked on their own.
 */
import { Component, effect, inject, input, signal, untracked } from '@angular/core';
import { EventPriority } from '@/core/analytics/analytics-event';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { AdLocation } from '@/models/ad-location';
import { Advertisement } from '@/models/advertisement';
import { AnalyticsService } from '@/session/analytics.service';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { IsVisibleDirective } from '@/ui/widgets/is-visible.directive';
import { AdsBaseService } from '../public/ads.service';
import { NimbraMediaComponent } from '../ads/nimbra-media/nimbra-media.component';

/** A partner's offer between the cards of the feed. It counts as seen once each time that the feed is looked at. */
@Component({
  selector: 'app-feed-item-joboffer',
  imports: [ButtonComponent, IsVisibleDirective, NimbraMediaComponent, TranslatePipe],
  templateUrl: './feed-item-joboffer.component.html',
  styleUrl: './feed-item-joboffer.component.css',
})
export class FeedItemJobofferComponent {
  readonly ad = input.required<Advertisement>();
  /** Whether the feed is on screen and not just loading anew. */
  readonly isFeedActive = input(false);

  private readonly adsService = inject(AdsBaseService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly loggerService = inject(LoggerService);

  protected readonly isMediaVisible = signal(false);
  private isImpressionCounted = false;

  constructor() {
    effect(() => {
      // All three are read up front so that the effect depends on each of them; one read inside a
      // branch would be missed while the other branch runs.
      const [ad, isActive, isVisible] = [this.ad(), this.isFeedActive(), this.isMediaVisible()];
      // Scrolling the media out and in again while the feed stays active counts once. `untracked`
      // keeps signals that are read while counting from running this effect again.
      if (!isActive) this.isImpressionCounted = false;
      else if (isVisible) untracked(() => this.countImpression(ad));
    });
  }

  protected onAdClick(): void {
    const [ad, location] = [this.ad(), AdLocation.FEED];
    this.adsService.sendClickEvent(ad, location, false);
    this.adsService.handleAdClick({ ad, location });
    this.analyticsService.trackEvent({ action: 'feed_click_joboffer', priority: EventPriority.HIGH });
  }

  protected onMutedChanged(isMuted: boolean): void {
    this.analyticsService.trackEvent({ action: 'video_ad_mute_toggle', properties: { isMuted } });
  }

  private countImpression(ad: Advertisement): void {
    // An ad without a campaign name leaves before the flag is set, so a later one with a name can
    // still be counted.
    if (this.isImpressionCounted || !ad.campaignName) return;
    this.isImpressionCounted = true;
    this.adsService.sendImpressionEvent(ad, { location: AdLocation.FEED });
    this.loggerService.info(`send impression event for campaign name ${ad.campaignName}`, ad);
  }
}
