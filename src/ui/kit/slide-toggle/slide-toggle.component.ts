import { Component, booleanAttribute, input, linkedSignal, output } from '@angular/core';
import { ControlValueAccessor, NG_VALUE_ACCESSOR } from '@angular/forms';

/**
 * A switch, by itself or as a form control. The class "answer-toggle" on it or around it makes it say right or wrong
 * with icons, "small" makes it smaller.
 */
@Component({
  selector: 'ui-slide-toggle',
  templateUrl: './slide-toggle.component.html',
  styleUrl: './slide-toggle.component.css',
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: SlideToggleComponent, multi: true }],
  host: {
    '[class.disabled]': 'isDisabled()',
    '[class.small]': 'small()',
    '(focusout)': 'reportTouched?.()',
  },
})
export class SlideToggleComponent implements ControlValueAccessor {
  readonly checked = input(false, { transform: booleanAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly small = input(false, { transform: booleanAttribute });
  /** Id of the text that names the switch. */
  readonly ariaLabelledBy = input<string>();

  /** Only for changes that come from here, never for what was set from outside. */
  readonly checkedChange = output<boolean>();

  readonly isChecked = linkedSignal(this.checked);
  readonly isDisabled = linkedSignal(this.disabled);

  protected reportTouched?: () => void;
  private reportChange?: (isChecked: boolean) => void;

  toggle({ shouldEmitEvent = false } = {}): void {
    if (!this.isDisabled()) this.writeValue(!this.isChecked(), shouldEmitEvent);
  }

  writeValue(isChecked: boolean, shouldEmitEvent = false): void {
    this.isChecked.set(isChecked);
    if (!shouldEmitEvent) return;
    this.checkedChange.emit(isChecked);
    this.reportChange?.(isChecked);
  }
  registerOnChange(reportChange: (isChecked: boolean) => void): void {
    this.reportChange = reportChange;
  }
  registerOnTouched(reportTouched: () => void): void {
    this.reportTouched = reportTouched;
  }
  setDisabledState(isDisabled: boolean): void {
    this.isDisabled.set(isDisabled);
  }
}
