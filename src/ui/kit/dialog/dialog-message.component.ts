/*
 * Shows only the parts that have a text or an address. Inside a dialog, title and subtitle take
 * ids made from the dialog's id, to which the container's label refers.
 */
import { Component, input } from '@angular/core';
import { DialogImageComponent, DialogSubtitleComponent, DialogTitleComponent } from './dialog-slots.component';

/** Picture, title and text of the ready-made dialogs. */
@Component({
  selector: 'ui-dialog-message',
  imports: [DialogImageComponent, DialogSubtitleComponent, DialogTitleComponent],
  template: `
    @if (imageSrc()) {
      <img ui-dialog-image alt="" [src]="imageSrc()" />
    }
    @if (mainText()) {
      <h2 ui-dialog-title>{{ mainText() }}</h2>
    }
    @if (helpText()) {
      <div ui-dialog-subtitle>{{ helpText() }}</div>
    }
  `,
})
export class DialogMessageComponent {
  /**
   * Undefined and an empty text both leave the element out, together with its margin.
   */
  readonly imageSrc = input<string>();
  readonly mainText = input<string>();
  readonly helpText = input<string>();
}
