/*
 * Renders one answer as a button that presents itself as a checkbox or a radio button. A tap flips
 * the option's own state at once and then tells the parent, which can overrule it through the
 * selected input.
 */
import { Component, input, linkedSignal, output } from '@angular/core';

/** One of several answers. */
@Component({
  selector: 'app-survey-step-option',
  template: `
    <button
      type="button"
      [attr.role]="isMultipleChoice() ? 'checkbox' : 'radio'"
      [attr.aria-checked]="isSelected()"
      [class.selected]="isSelected()"
      (click)="toggle()"
    >
      {{ text() }}
      <i [class]="isMultipleChoice() ? 'app-icon-check' : 'dot'" aria-hidden="true"></i>
    </button>
  `,
  styleUrl: '../../answer-option.css',
  styles: `
    :host {
      display: block;
    }
    button {
      justify-content: space-between;
      width: 100%;
      padding-inline: var(--spacer-md);
    }
    i {
      flex: none;
      color: var(--clr-icon-active);
    }
    :not(.selected) > i {
      visibility: hidden;
    }
    .dot {
      width: 12px;
      height: 12px;
      border: 4px solid var(--clr-background-active-subtlest);
      border-radius: 50%;
      outline: 2px solid var(--clr-icon-active);
      background: currentcolor;
    }
  `,
})
export class SurveyStepOptionComponent {
  readonly text = input.required<string>();
  readonly isMultipleChoice = input(false);
  readonly selected = input(false);
  readonly selectionToggled = output();

  /**
   * Starts from the input and can be flipped here. Only a changed input overwrites it: if the
   * parent passes false before and after a tap, the option stays selected.
   */
  protected readonly isSelected = linkedSignal(this.selected);

  protected toggle(): void {
    this.isSelected.update((isSelected) => !isSelected);
    // Carries no value, so the parent has to keep track of the state itself.
    this.selectionToggled.emit();
  }
}
