import { Injectable, ViewContainerRef } from '@angular/core';

/** Loads the invisible pictures by which partners count views of their offers. */
@Injectable({ providedIn: 'root' })
export class PixelService {
  private viewContainerRef?: ViewContainerRef;

  /** The place in which they appear. */
  registerViewContainerRef(viewContainerRef: ViewContainerRef): void {
    this.viewContainerRef = viewContainerRef;
  }
}
