/*
 * Switches the type of a given input element between "password" and "text". `isRevealed` holds the
 * state for the icon and for `aria-pressed`, and `toggle` writes it to the field directly, without
 * a binding.
 */
import { Component, input, signal } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { IconButtonComponent } from '../button/icon-button.component';

/** Shows what stands in a password field: `<input #password uiInput type="password" /> <ui-password-reveal [ref]="password" />` */
@Component({
  selector: 'ui-password-reveal',
  imports: [IconButtonComponent, TranslatePipe],
  template: `
    <button
      uiIconButton
      round
      type="button"
      [attr.aria-pressed]="isRevealed()"
      (click)="toggle()"
      (mousedown)="keepFocus($event)"
    >
      <i [class]="isRevealed() ? 'app-icon-reveal' : 'app-icon-hide'" aria-hidden="true"></i>
      <span class="visually-hidden">{{ 'UI_COMPONENTS.SHOW_PASSWORD' | translate }}</span>
    </button>
  `,
  styles: `
    /* The icon, not its larger target, stands at the edge of the field */
    button {
      margin-inline: calc((var(--icon-size-md) - var(--tap-size)) / 2);
    }
  `,
})
export class PasswordRevealComponent {
  /** The password field. */
  readonly ref = input<HTMLInputElement>();

  /**
   * Starts as hidden, which fits a field whose type is "password" at first.
   */
  protected readonly isRevealed = signal(false);

  protected toggle(): void {
    const field = this.ref();
    // Without a field the state stays as it is, or the button would claim to show something.
    if (!field) return;
    this.isRevealed.update((isRevealed) => !isRevealed);
    field.type = this.isRevealed() ? 'text' : 'password';
  }

  /** A field that lost the focus would close the keyboard. */
  protected keepFocus(event: Event): void {
    // Stops the button from taking the focus on mousedown; the click that toggles still follows.
    event.preventDefault();
  }
}
