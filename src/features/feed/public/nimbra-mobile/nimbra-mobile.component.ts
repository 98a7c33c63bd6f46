import { Component, input } from '@angular/core';
import { AdLocation } from '@/models/ad-location';
import { Advertisement } from '@/models/advertisement';

/** The place of a partner's offer. None is shown yet. */
@Component({ selector: 'app-nimbra-mobile', template: '' })
export class NimbraMobileComponent {
  readonly ad = input<Advertisement>();
  readonly location = input.required<AdLocation>();

  /** As if the offer had been tapped. */
  readonly triggerAdClick: (ad: Advertisement, location: AdLocation, bySwiping: boolean) => void = () => undefined;
}
