import { Directive, booleanAttribute, input, model, output } from '@angular/core';
import { FormFieldControl } from './form-field-control';

/**
 * Base of custom controls. A form binding on the element keeps `value` and `disabled` up to date and hears of every
 * value set here; no value accessor is needed.
 */
@Directive({
  selector: '[uiFormFieldBase]',
  providers: [{ provide: FormFieldControl, useExisting: FormFieldBaseDirective }],
  host: {
    '[class.ui-disabled]': 'disabled()',
    '(focusout)': 'touch.emit()',
  },
})
export class FormFieldBaseDirective<Value = unknown> extends FormFieldControl {
  readonly value = model<Value>();
  readonly required = input(false, { transform: booleanAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });
  /** Tells the form that the control has been left. */
  readonly touch = output();

  setValue(value: Value): void {
    this.value.set(value);
  }
}
