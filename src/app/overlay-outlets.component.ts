import { CdkPortalOutlet } from '@angular/cdk/portal';
import { AfterViewInit, Component, ViewContainerRef, inject, viewChild } from '@angular/core';
import { SketchModalService } from '@/features/documents/public/sketch-modal.service';
import { PixelService } from '@/features/feed/public/pixel.service';
import { HighlightService } from '@/features/guidance/public/highlight.service';

/** The places above all pages that services fill themselves. */
@Component({
  selector: 'app-overlay-outlets',
  imports: [CdkPortalOutlet],
  template: `
    <ng-template #sketchPortal="cdkPortalOutlet" cdkPortalOutlet />
    <ng-template #highlightModalPortal="cdkPortalOutlet" cdkPortalOutlet />
    <ng-container #pixelContainer />
  `,
})
export class OverlayOutletsComponent implements AfterViewInit {
  private readonly highlightService = inject(HighlightService);
  private readonly pixelService = inject(PixelService);
  private readonly sketchModalService = inject(SketchModalService);

  private readonly sketchPortalOutlet = viewChild.required<CdkPortalOutlet>('sketchPortal');
  private readonly highlightModalPortalOutlet = viewChild.required<CdkPortalOutlet>('highlightModalPortal');
  private readonly pixelViewContainerRef = viewChild.required('pixelContainer', { read: ViewContainerRef });

  ngAfterViewInit(): void {
    this.sketchModalService.registerPortalOutlet(this.sketchPortalOutlet());
    this.highlightService.registerPortalOutlet(this.highlightModalPortalOutlet());
    this.pixelService.registerViewContainerRef(this.pixelViewContainerRef());
  }
}
