/*
 * Makes a native input the control that a form field finds, and gives it the ids and ARIA
 * attributes that tie it to the field's label and message. Outside a field it falls back on its
 * own.
 */
import { Directive, ElementRef, HostAttributeToken, inject } from '@angular/core';
import { FormFieldComponent } from './form-field.component';
import { FormFieldControl } from './form-field-control';

let inputCount = 0;

/** The control of a form field for native inputs and text areas. */
@Directive({
  selector: '[uiInput]',
  providers: [{ provide: FormFieldControl, useExisting: InputDirective }],
  host: {
    '[class.ui-small]': 'field?.small()',
    '[class.ui-special]': 'field?.special()',
    '[attr.aria-labelledby]': 'field?.label()?.id ?? ownLabelId',
    '[attr.aria-describedby]': 'field?.messageId ?? ownDescriptionId',
    '[attr.aria-invalid]': 'field?.displayErrors()',
  },
})
export class InputDirective extends FormFieldControl {
  protected readonly field = inject(FormFieldComponent, { optional: true });
  /**
   * Read once from the static attribute in the template, before the host binding writes to the
   * same attribute.
   */
  protected readonly ownLabelId = inject(new HostAttributeToken('aria-labelledby'), { optional: true });
  protected readonly ownDescriptionId = inject(new HostAttributeToken('aria-describedby'), { optional: true });

  constructor() {
    super();
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const ownId = `ui-input-${inputCount++}`;
    // An id already on the element wins, then the field's, then a numbered one such as
    // "ui-input-0".
    host.id ||= this.field?.id ?? ownId;
  }
}
