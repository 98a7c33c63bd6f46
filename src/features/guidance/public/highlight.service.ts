import { CdkPortalOutlet } from '@angular/cdk/portal';
import { Injectable, forwardRef } from '@angular/core';

/** Darkens the screen around one element, for explanations. */
@Injectable({ providedIn: 'root', useExisting: forwardRef(() => HighlightService) })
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
