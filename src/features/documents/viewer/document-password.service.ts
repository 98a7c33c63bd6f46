/*
 * Opens a password dialog and turns its confirm and cancel handlers into a single promise for the
 * caller.
 */
import { Injectable, inject } from '@angular/core';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';

/** Asks for the password of a locked document. */
@Injectable({ providedIn: 'root' })
export class DocumentPasswordService {
  private readonly customDialogService = inject(CustomDialogService);

  /** Gives nothing after a cancel. */
  async retrievePassword({ wasWrong }: { readonly wasWrong: boolean }): Promise<string | undefined> {
    // The resolver is needed outside the promise, because the dialog's handlers settle it.
    const { promise, resolve } = Promise.withResolvers<string | undefined>();
    await this.customDialogService.showSimpleDialog({
      textTranslationKey: `DOCUMENT_OVERVIEW.${wasWrong ? 'INCORRECT_PASSWORD_MESSAGE' : 'PASSWORD_MESSAGE'}`,
      input: { type: 'password', placeholderTranslationKey: 'DOCUMENT_OVERVIEW.PASSWORD_PLACEHOLDER' },
      confirmHandler: resolve,
      cancelHandler: () => resolve(undefined),
    });
    // Settled by the handlers alone, so one of them must run before the caller can go on.
    return promise;
  }
}
