import { Component, input } from '@angular/core';
import { ButtonComponent } from '../button/button.component';

/** A large button that starts something new: `<button uiCreateButton size="lg">Add<span slot="description">…` */
@Component({
  selector: 'button[uiCreateButton], a[uiCreateButton]',
  template: `
    <span class="icon-background"><i aria-hidden="true" [class]="icon()"></i></span>
    <span class="text"><ng-content /></span>
    <span class="description"><ng-content select="[slot=description]" /></span>
  `,
  styleUrl: './ui-create-button.component.css',
  host: {
    class: 'ui-create-button',
    // By it the theme finds the kit's buttons
    uiButton: '',
    '[class.ui-align-start]': "align() === 'start' || align() === 'left'",
  },
})
export class UiCreateButtonComponent extends ButtonComponent {
  readonly icon = input('app-icon-add');
  /** "start" or "left"; otherwise its content is centred. */
  readonly align = input<string>();
}
