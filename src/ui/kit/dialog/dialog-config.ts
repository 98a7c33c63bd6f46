import type { OverlayConfig } from '@angular/cdk/overlay';
import { InjectionToken, type ViewContainerRef } from '@angular/core';

export interface DialogConfig<Data = unknown> {
  /** A record becomes the inputs of a hosted component; a template gets it as its implicit value. */
  readonly data?: Data;
  /** Closes only by its own buttons: not by a tap beside it, the Escape key or a navigation. */
  readonly disableClose?: boolean;
  /** True unless set. */
  readonly showCloseButton?: boolean;
  /** True unless set. */
  readonly hasContainerSpacing?: boolean;
  readonly overlayConfig?: OverlayConfig;
  readonly viewContainerRef?: ViewContainerRef;
  readonly id?: string;
}

/** What a dialog was opened with. */
export const DialogDataToken = new InjectionToken<unknown>('dialog-data-token');
