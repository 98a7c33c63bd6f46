/*
 * Draws a row of buttons that act as a radio group and reports which value was chosen. The
 * selection comes in as an input, so a press changes nothing on screen until the parent passes the
 * value back. Values are compared by identity, both for the checked state and for a repeated
 * choice.
 */
import { Component, booleanAttribute, input, output } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';

export interface RadioButtonOption<Value> {
  /**
   * Has to differ from the others in the group, as the template tracks by it. An object must be
   * the same instance as the selected one to show as checked.
   */
  readonly value: Value;
  readonly labelTranslationKey?: string;
}

/** One of few, side by side. */
@Component({
  selector: 'app-radio-button',
  imports: [TranslatePipe],
  template: `
    @for (option of options(); track option.value) {
      <button
        type="button"
        role="radio"
        [attr.aria-checked]="option.value === selectedOption()"
        (click)="choose(option.value)"
      >
        @if (option.labelTranslationKey; as key) {
          {{ key | translate }}
        }
      </button>
    }
  `,
  styles: `
    :host {
      display: flex;
      padding: var(--spacer-2xs);
      border-radius: var(--border-radius-md);
      background: var(--clr-surface-sunken);
    }
    button {
      flex: 1;
      min-height: var(--tap-size);
      border: 0;
      border-radius: var(--border-radius-sm);
      background: none;
      color: var(--clr-text-subtle);
      font: inherit;
    }
    [aria-checked='true'] {
      background: var(--clr-surface-raised);
      color: var(--clr-text-active);
      box-shadow: var(--shadow-card);
    }
  `,
  host: { role: 'radiogroup' },
})
export class RadioButtonComponent<Value> {
  readonly options = input.required<readonly RadioButtonOption<Value>[]>();
  readonly selectedOption = input<Value>();
  /**
   * Lets a press on the checked option be reported too; otherwise it is ignored.
   */
  readonly allowReselect = input(false, { transform: booleanAttribute });
  readonly selectedOptionChange = output<Value>();

  protected choose(value: Value): void {
    if (value !== this.selectedOption() || this.allowReselect()) this.selectedOptionChange.emit(value);
  }
}
