/*
 * Shows a labelled native select for a list of options and reports what the user picks. It keeps
 * no state of its own: the parent hands in the current value, the matching option is marked as
 * selected, and a change goes out as an event that the parent has to act on.
 */
import { Component, input, output } from '@angular/core';

export interface DevtoolsOption {
  readonly label: string;
  /**
   * Must be unique within a list, as the options are tracked by it.
   */
  readonly value: string;
}

/** A setting with its name. The system's own list opens above every layer of the app. */
@Component({
  selector: 'app-devtools-select',
  template: `
    <label>
      <span class="name">{{ label() }}</span>
      <span class="field">
        <select #select class="value-field" (change)="valueChange.emit(select.value)">
          @for (option of options(); track option.value) {
            <option [value]="option.value" [selected]="option.value === value()">{{ option.label }}</option>
          }
        </select>
        <i class="app-icon-chevron-down" aria-hidden="true"></i>
      </span>
    </label>
  `,
  styles: `
    label {
      display: flex;
      align-items: center;
      gap: var(--spacer-md);
    }
    .name {
      flex: 1;
      min-width: 0;
      overflow-wrap: anywhere;
    }
    .field {
      display: grid;
      align-items: center;
      font-weight: var(--font-weight-normal);
    }
    .field > * {
      grid-area: 1 / 1;
    }
    select {
      appearance: none;
      min-width: 132px;
      min-height: var(--tap-size);
      padding-right: 40px;
    }
    i {
      justify-self: end;
      margin-right: var(--spacer-md);
      pointer-events: none;
    }
  `,
})
export class DevtoolsSelectComponent {
  readonly label = input.required<string>();
  readonly options = input.required<readonly DevtoolsOption[]>();
  readonly value = input.required<string>();
  /**
   * Gives the value, not the label, and fires on a user's choice; a new value from the parent
   * triggers nothing.
   */
  readonly valueChange = output<string>();
}
