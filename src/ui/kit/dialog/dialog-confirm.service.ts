import { Injectable, inject } from '@angular/core';
import { DialogConfirmComponent } from './dialog-confirm.component';
import type { DialogRef } from './dialog-ref';
import { DialogService } from './dialog.service';

/** Texts as shown. */
export interface DialogConfirmOptions {
  readonly imageSrc?: string;
  readonly mainText?: string;
  readonly helpText?: string;
  readonly cancelButtonText?: string;
  readonly confirmButtonText?: string;
  readonly isDanger?: boolean;
  readonly showCloseButton?: boolean;
  readonly disableClose?: boolean;
}

@Injectable({ providedIn: 'root' })
export class DialogConfirmService {
  private readonly dialogService = inject(DialogService);

  /** The result is true after the confirm button; test it for truth, since the cancel button gives an empty text. */
  open(options: DialogConfirmOptions): DialogRef<boolean | '', DialogConfirmComponent> {
    return this.dialogService.open(DialogConfirmComponent, {
      data: options,
      disableClose: !!options.disableClose,
      showCloseButton: !!options.showCloseButton,
      overlayConfig: { width: '340px' },
    });
  }
}
