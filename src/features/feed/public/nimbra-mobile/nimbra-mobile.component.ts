import { Component, effect, inject, input, untracked } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { AdLocation } from '@/models/ad-location';
import { Advertisement } from '@/models/advertisement';
import { AdsBaseService } from '../ads.service';

/** The place of a partner's offer, which says what it is. */
@Component({
  selector: 'app-nimbra-mobile',
  imports: [TranslatePipe],
  template: `
    <small>{{ 'ADS.AD_EXPLAINER' | translate }}</small>
    @if (ad(); as ad) {
      <button
        type="button"
        [attr.aria-label]="'ADS.ARIA_LABEL_LEARN_MORE' | translate"
        (click)="triggerAdClick(ad, location(), false)"
      >
        <img [alt]="ad.campaignName ?? ''" [src]="ad.imageSquare" />
      </button>
    }
  `,
  styles: `
    :host {
      display: grid;
      place-content: center;
      place-items: center;
      gap: var(--spacer-sm);
      min-height: 100%;
    }
    small {
      color: var(--clr-text-subtle);
      font-size: var(--font-size-caption);
      text-align: center;
    }
    button {
      overflow: hidden;
      /* All of it can be seen on a low screen, too */
      width: min(100%, 42vh);
      padding: 0;
      border: 0;
      border-radius: var(--border-radius-lg);
      background: var(--clr-background-neutral-subtlest);
      aspect-ratio: 1;
    }
    img {
      display: block;
      width: 100%;
      height: 100%;
      object-fit: contain;
    }
  `,
})
export class NimbraMobileComponent {
  readonly ad = input<Advertisement>();
  readonly location = input.required<AdLocation>();

  private readonly adsService = inject(AdsBaseService);

  constructor() {
    effect(() => {
      const ad = this.ad();
      if (ad) untracked(() => this.adsService.sendImpressionEvent(ad, { location: this.location() }));
    });
  }

  /** As if the offer had been tapped. */
  triggerAdClick(ad: Advertisement, location: AdLocation, bySwiping: boolean): void {
    this.adsService.sendClickEvent(ad, location, bySwiping);
    this.adsService.handleAdClick({ ad, location });
  }
}
