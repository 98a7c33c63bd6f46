/*
 * Shows a range input under its label and current number, and reports the number while the slider
 * is being dragged; the number shown follows only when the parent passes the new value back.
 */
import { Component, input, output } from '@angular/core';

/** A slider with its number. */
@Component({
  selector: 'app-number-range',
  template: `
    <label>
      <span class="header">
        @if (label()) {
          <span>{{ label() }}</span>
        }
        <output>{{ value() }} {{ unit() }}</output>
      </span>
      <input type="range" [min]="min()" [max]="max()" [value]="value()" (input)="report($event)" />
    </label>
  `,
  styles: `
    :host {
      display: block;
    }
    .header {
      display: flex;
      justify-content: space-between;
      font-size: var(--font-size-body-small);
    }
    output {
      margin-inline-start: auto;
      color: var(--clr-text-subtle);
    }
    input {
      display: block;
      width: 100%;
      height: var(--tap-size);
      margin: 0;
      accent-color: var(--clr-background-active-bold);
    }
  `,
})
export class NumberRangeComponent {
  readonly value = input<number>();
  /**
   * The template binds min and max ahead of value, because the browser clamps a value to the
   * limits in force: set first, 150 of 200 would be cut to 100.
   */
  readonly min = input(0);
  readonly max = input(100);
  readonly label = input('');
  readonly unit = input('');
  readonly valueChange = output<number>();

  protected report({ target }: Event): void {
    const { valueAsNumber } = target as HTMLInputElement;
    // An input that holds no number gives NaN, which must not reach the options.
    if (!isNaN(valueAsNumber)) this.valueChange.emit(valueAsNumber);
  }
}
