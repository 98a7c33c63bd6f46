/*
 * Shows a message over a single button that closes the dialog with true. The options arrive as
 * inputs from the container, while the DialogRef comes from the injector made for the content.
 * Other ways of closing give no result.
 */
import { Component, inject, input } from '@angular/core';
import { ButtonComponent } from '../button/button.component';
import { DialogMessageComponent } from './dialog-message.component';
import { DialogRef } from './dialog-ref';
import { DialogActionsComponent } from './dialog-slots.component';
import { UI_CUSTOM_TEXT_SERVICE } from './ui-custom-text.token';

/** A message with one button. Open it with DialogSimpleService. */
@Component({
  selector: 'ui-dialog-simple',
  imports: [ButtonComponent, DialogActionsComponent, DialogMessageComponent],
  template: `
    <ui-dialog-message [imageSrc]="imageSrc()" [mainText]="mainText()" [helpText]="helpText()" />
    <div ui-dialog-actions>
      <button uiButton size="lg" type="button" data-cy="dialog-simple-button" (click)="dialogRef.doClose(true)">
        {{ buttonText() || customText?.ok || 'Ok' }}
      </button>
    </div>
  `,
  host: { 'data-cy': 'dialog-simple' },
})
export class DialogSimpleComponent {
  /**
   * Set by name from the options, so these names have to match those of DialogSimpleOptions.
   */
  readonly imageSrc = input<string>();
  readonly mainText = input<string>();
  readonly helpText = input<string>();
  /**
   * When empty, the custom text is used, then "Ok".
   */
  readonly buttonText = input<string>();
  // Meant for the dialog around it; the options arrive here as a whole
  readonly disableClose = input(false);

  protected readonly dialogRef = inject(DialogRef);
  /**
   * The service for custom texts is optional; without it this is undefined and the template falls
   * back.
   */
  protected readonly customText = inject(UI_CUSTOM_TEXT_SERVICE, { optional: true })?.uiCustomText.simpleDialog;
}
