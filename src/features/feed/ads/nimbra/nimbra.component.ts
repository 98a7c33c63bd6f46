/*
 * Shows one offer with an optional label and reports impressions, taps and sound changes. The `ad`
 * input feeds `shownAd`, which holds on to the last offer; joined with visibility it becomes
 * `seenAd`, and an effect sends an impression when that brings a new id. Until the first offer
 * comes, a skeleton with the same orientation and label position stands in.
 */
import { Component, computed, effect, inject, input, linkedSignal, signal, untracked } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { AdLocation } from '@/models/ad-location';
import { AdOrientation, Advertisement } from '@/models/advertisement';
import { AnalyticsService } from '@/session/analytics.service';
import { IsVisibleDirective } from '@/ui/widgets/is-visible.directive';
import { AdsBaseService } from '../../public/ads.service';
import { NimbraMediaComponent } from '../nimbra-media/nimbra-media.component';
import { NimbraSkeletonComponent } from '../nimbra-media/nimbra-skeleton.component';

export type AdLabelPosition = 'top' | 'bottom';
/** "freeQuillora" says that offers keep the app free. */
export type AdLabelType = 'freeQuillora';

/** So much of an offer has to be on screen to count as seen. */
const VISIBLE_SHARE = 0.33;

/** A partner's offer, which counts by itself who sees and opens it. */
@Component({
  selector: 'app-nimbra',
  imports: [IsVisibleDirective, NimbraMediaComponent, NimbraSkeletonComponent, TranslatePipe],
  template: `
    @if (shownAd(); as ad) {
      <app-nimbra-media
        isVisible
        [ad]="ad"
        [location]="location()"
        [mediaOrientation]="mediaOrientation()"
        [threshold]="VISIBLE_SHARE"
        (click)="onAdClick(ad)"
        (isVisible)="isMediaVisible.set($event.isVisible)"
        (mutedChanged)="trackMuteToggle($event)"
      />
      @if (labelType() === 'freeQuillora') {
        <small>{{ 'ADS.AD_EXPLAINER' | translate }}</small>
      }
    } @else {
      <app-nimbra-skeleton
        shouldReserveTextSpace
        [labelPosition]="labelPosition()"
        [mediaOrientation]="mediaOrientation()"
      />
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      align-items: center;
      gap: var(--spacer-sm);
      width: 100%;
      border-radius: var(--border-radius-lg);
    }
    :host(.label-on-top) {
      flex-direction: column-reverse;
    }
    app-nimbra-media {
      border-radius: inherit;
    }
    small {
      color: var(--clr-text-subtle);
      font-size: var(--font-size-caption);
      text-align: center;
    }
  `,
  host: { '[class.label-on-top]': "labelPosition() === 'top'" },
})
export class NimbraComponent {
  /** The last one stays while there is no other. */
  readonly ad = input<Advertisement>();
  readonly location = input.required<AdLocation>();
  readonly mediaOrientation = input<AdOrientation>('landscape');
  readonly labelPosition = input<AdLabelPosition>('bottom');
  readonly labelType = input<AdLabelType>();

  private readonly adsService = inject(AdsBaseService);
  private readonly analyticsService = inject(AnalyticsService);

  /**
   * Templates reach only members of the class, so the constant is repeated here.
   */
  protected readonly VISIBLE_SHARE = VISIBLE_SHARE;
  /**
   * A linked signal, because it needs its own earlier value: after offer A an undefined input
   * still gives A, and only an offer B replaces it.
   */
  protected readonly shownAd = linkedSignal<Advertisement | undefined, Advertisement | undefined>({
    source: this.ad,
    computation: (ad, previous) => ad ?? previous?.value,
  });
  /**
   * False until the directive reports, so nothing counts as seen merely by being rendered.
   */
  protected readonly isMediaVisible = signal(false);
  private readonly seenAd = computed(() => (this.isMediaVisible() ? this.shownAd() : undefined));
  /**
   * An id and not the object, as the same offer can arrive as a new object. Only the latest is
   * remembered: A scrolled away and back counts once, but A, B, A counts three times.
   */
  private lastCountedId?: number;

  constructor() {
    // Runs again whenever `seenAd` changes. Out of sight it is undefined, which leaves
    // `lastCountedId` alone, so coming back into view sends nothing new.
    effect(() => {
      const ad = this.seenAd();
      if (!ad || ad.id === this.lastCountedId) return;
      this.lastCountedId = ad.id;
      // Without `untracked`, the location and any signal read while sending would become triggers
      // of this effect as well.
      untracked(() => this.adsService.sendImpressionEvent(ad, { location: this.location() }));
    });
  }

  /**
   * The template passes the offer alone, so the place comes from the input and the tap is not
   * marked as a swipe; other callers can give both. The click is reported before it is acted upon.
   */
  onAdClick(ad: Advertisement, location = this.location(), bySwiping = false): void {
    this.adsService.sendClickEvent(ad, location, bySwiping);
    this.adsService.handleAdClick({ ad, location });
  }

  /**
   * Gets the new state: true means that the user has just silenced the video.
   */
  protected trackMuteToggle(isMuted: boolean): void {
    this.analyticsService.trackEvent({
      action: 'video_ad_mute_toggle',
      properties: { location: this.location(), isMuted },
    });
  }
}
