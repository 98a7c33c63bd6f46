import { Injectable, inject } from '@angular/core';
import type { DialogRef } from './dialog-ref';
import { DialogSimpleComponent } from './dialog-simple.component';
import { DialogService } from './dialog.service';

/** Texts as shown. */
export interface DialogSimpleOptions {
  readonly imageSrc?: string;
  readonly mainText?: string;
  readonly helpText?: string;
  readonly buttonText?: string;
  /** Leaves the button and the close icon. */
  readonly disableClose?: boolean;
}

@Injectable({ providedIn: 'root' })
export class DialogSimpleService {
  private readonly dialogService = inject(DialogService);

  /** The result is true after the button. */
  open(options: DialogSimpleOptions): DialogRef<boolean, DialogSimpleComponent> {
    return this.dialogService.open(DialogSimpleComponent, {
      data: options,
      disableClose: !!options.disableClose,
      overlayConfig: { width: '340px' },
    });
  }
}
