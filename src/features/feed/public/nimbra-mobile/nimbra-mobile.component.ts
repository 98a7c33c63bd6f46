import { Component, DestroyRef, ElementRef, afterNextRender, inject, input, signal, viewChild } from '@angular/core';
import { AdLocation } from '@/models/ad-location';
import { AdOrientation, Advertisement } from '@/models/advertisement';
import { OVERLAYS, findTopOverlay } from '@/ui/overlays/overlay-back-button';
import { followOverlays } from '@/ui/overlays/follow-overlays';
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
      <app-auto-refresh-nimbra [isVisible]="isOnTop()" [labelPosition]="labelPosition()" [location]="location()" />
    }
  `,
  styles: `
    :host {
      display: grid;
      justify-items: center;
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
  protected readonly isOnTop = signal(true);

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const destroyRef = inject(DestroyRef);
    afterNextRender(() => {
      const subscription = followOverlays().subscribe(() =>
        this.isOnTop.set(findTopOverlay() === host.closest(OVERLAYS)),
      );
      destroyRef.onDestroy(() => subscription.unsubscribe());
    });
  }

  /** As if the offer had been tapped. Does nothing while several take turns. */
  triggerAdClick(ad: Advertisement, location: AdLocation, bySwiping: boolean): void {
    this.singleAd()?.onAdClick(ad, location, bySwiping);
  }
}
