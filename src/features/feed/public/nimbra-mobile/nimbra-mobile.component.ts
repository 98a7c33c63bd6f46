import { Component, ElementRef, inject, input, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { AdLocation } from '@/models/ad-location';
import { AdOrientation, Advertisement } from '@/models/advertisement';
import { followCover } from '@/ui/overlays/follow-cover';
import { AutoRefreshNimbraComponent } from '../../ads/nimbra/auto-refresh-nimbra.component';
import { AdLabelPosition, AdLabelType, NimbraComponent } from '../../ads/nimbra/nimbra.component';

/** The place of partners' offers on a screen: shows the one that it is given, or else the user's in turn. */
@Component({
  selector: 'app-nimbra-mobile',
  imports: [AutoRefreshNimbraComponent, NimbraComponent],
  template: `
    @if (ad(); as ad) {
      <app-nimbra
        [ad]="ad"
        [labelPosition]="labelPosition()"
        [labelType]="labelType()"
        [location]="location()"
        [mediaOrientation]="mediaOrientation()"
      />
    } @else {
      <app-auto-refresh-nimbra
        [isVisible]="!isCovered()"
        [labelPosition]="labelPosition()"
        [labelType]="labelType()"
        [location]="location()"
      />
    }
  `,
  styles: `
    :host {
      display: grid;
      justify-items: center;
    }
    :host([hidden]) {
      display: none;
    }
  `,
})
export class NimbraMobileComponent {
  readonly ad = input<Advertisement>();
  readonly location = input.required<AdLocation>();
  readonly labelPosition = input<AdLabelPosition>('bottom');
  readonly labelType = input<AdLabelType>();
  readonly mediaOrientation = input<AdOrientation>('landscape');

  private readonly singleAd = viewChild(NimbraComponent);
  protected readonly isCovered = toSignal(followCover(inject<ElementRef<Element>>(ElementRef).nativeElement), {
    initialValue: false,
  });

  /** As if the offer had been tapped. Does nothing while several take turns. */
  triggerAdClick(ad: Advertisement, location: AdLocation, bySwiping: boolean): void {
    this.singleAd()?.onAdClick(ad, location, bySwiping);
  }
}
