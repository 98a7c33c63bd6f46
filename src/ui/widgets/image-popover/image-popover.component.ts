import { Component, DestroyRef, ElementRef, NgZone, afterNextRender, inject, input, viewChild } from '@angular/core';
import Panzoom from '@panzoom/panzoom';
import { PlatformModalService } from '@/ui/overlays/platform-modal.service';

/** A picture over the whole screen. Two fingers enlarge it for as long as they hold it, a tap closes it. */
@Component({
  selector: 'app-image-popover',
  template: '<div #paper><img alt="" [class.Wirisformula]="isWirisFormula()" [src]="imageSource()" /></div>',
  styles: `
    :host {
      display: grid;
      grid-template-columns: 100%;
      align-items: center;
      height: 100%;
    }
    div {
      background: var(--clr-surface-default);
    }
    img {
      display: block;
      width: 100%;
      max-height: 100vh;
      object-fit: contain;
    }
  `,
  host: { '(click)': 'close($event)' },
})
export class ImagePopoverComponent {
  readonly imageSource = input<string>();
  readonly isWirisFormula = input(false);

  private readonly paper = viewChild.required<ElementRef<HTMLElement>>('paper');
  private readonly platformModalService = inject(PlatformModalService);

  constructor() {
    const zone = inject(NgZone);
    const destroyRef = inject(DestroyRef);
    // In the zone every movement of a finger would check the whole app
    afterNextRender(() => destroyRef.onDestroy(zone.runOutsideAngular(() => this.makeZoomable())));
  }

  protected close(event: MouseEvent): void {
    event.stopPropagation();
    void this.platformModalService.dismiss();
  }

  private makeZoomable(): () => void {
    const paper = this.paper().nativeElement;
    const panzoom = Panzoom(paper, {
      minScale: 1,
      maxScale: 4,
      overflow: 'visible',
      panOnlyWhenZoomed: true,
      pinchAndPan: true,
    });
    paper.addEventListener('panzoomend', () => panzoom.reset());
    return () => panzoom.destroy();
  }
}
