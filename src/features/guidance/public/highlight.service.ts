import { CdkPortalOutlet } from '@angular/cdk/portal';
import { Injectable } from '@angular/core';

/** Darkens the screen around one element, for explanations. */
export abstract class HighlightServiceBase {
  /** The place above all pages in which the layer appears. */
  abstract registerPortalOutlet(outlet: CdkPortalOutlet): void;
}

@Injectable({ providedIn: 'root' })
export class HighlightService extends HighlightServiceBase {
  private portalOutlet?: CdkPortalOutlet;

  registerPortalOutlet(outlet: CdkPortalOutlet): void {
    this.portalOutlet = outlet;
  }
}
