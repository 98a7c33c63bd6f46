import { CdkPortalOutlet } from '@angular/cdk/portal';
import { Injectable } from '@angular/core';

/** Lets the user draw, above all pages. */
@Injectable({ providedIn: 'root' })
export class SketchModalService {
  private portalOutlet?: CdkPortalOutlet;

  registerPortalOutlet(outlet: CdkPortalOutlet): void {
    this.portalOutlet = outlet;
  }
}
