/*
 * Shows a message over two buttons that both end the dialog through its DialogRef: cancel by way
 * of the close directive, confirm by a direct call with true. The directive stands there without a
 * value, which Angular passes as an empty text, and that becomes the result.
 */
import { Component, inject, input } from '@angular/core';
import { ButtonComponent } from '../button/button.component';
import { DialogMessageComponent } from './dialog-message.component';
import { DialogRef } from './dialog-ref';
import { DialogActionsComponent, DialogCloseDirective } from './dialog-slots.component';
import { UI_CUSTOM_TEXT_SERVICE } from './ui-custom-text.token';

/** A question. Open it with DialogConfirmService. */
@Component({
  selector: 'ui-dialog-confirm',
  imports: [ButtonComponent, DialogActionsComponent, DialogCloseDirective, DialogMessageComponent],
  template: `
    <ui-dialog-message [imageSrc]="imageSrc()" [mainText]="mainText()" [helpText]="helpText()" />
    <div ui-dialog-actions>
      <button uiButton secondary size="lg" type="button" uiDialogClose>
        {{ cancelButtonText() || customText?.cancel || 'Cancel' }}
      </button>
      <button
        uiButton
        size="lg"
        type="button"
        [color]="isDanger() ? 'danger' : 'default'"
        (click)="dialogRef.doClose(true)"
      >
        {{ confirmButtonText() || customText?.confirm || 'Confirm' }}
      </button>
    </div>
  `,
})
export class DialogConfirmComponent {
  /**
   * The container sets the options by name, so an option needs an input of the same name here.
   */
  readonly imageSrc = input<string>();
  readonly mainText = input<string>();
  readonly helpText = input<string>();
  readonly cancelButtonText = input<string>();
  readonly confirmButtonText = input<string>();
  readonly isDanger = input(false);
  // Meant for the dialog around it; the options arrive here as a whole
  readonly showCloseButton = input(false);
  readonly disableClose = input(false);

  /**
   * Comes from the injector that the container makes for its content; without a DialogRef there,
   * creating the component fails.
   */
  protected readonly dialogRef = inject(DialogRef);
  /**
   * Read once at creation. An empty text falls through like a missing one: first the option, then
   * the custom text, then the English word.
   */
  protected readonly customText = inject(UI_CUSTOM_TEXT_SERVICE, { optional: true })?.uiCustomText.confirmDialog;
}
