/*
 * Shows the select in its main forms: single with validation, multiple with preset values, small
 * with a fixed dropdown position, and disabled. Below them, options stand by themselves to show
 * their states. The single and the disabled select are bound to form controls; the two multiple
 * ones work without a form.
 */
import { Component } from '@angular/core';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { ErrorComponent } from '@/ui/kit/form-field/error.component';
import { FormFieldComponent, LabelComponent } from '@/ui/kit/form-field/form-field.component';
import { OptionComponent } from '@/ui/kit/select/option.component';
import { SelectComponent } from '@/ui/kit/select/select.component';
import { ExampleComponent } from '../example.component';

@Component({
  selector: 'app-select-example',
  imports: [
    ErrorComponent,
    ExampleComponent,
    FormFieldComponent,
    LabelComponent,
    OptionComponent,
    ReactiveFormsModule,
    SelectComponent,
  ],
  template: `
    <app-example
      name="Select"
      usage='<ui-select placeholder="Subject" [formControl]="subject"><ui-option [value]="1">Mathe</ui-option></ui-select>'
    >
      <ui-form-field data-cy="single-select">
        <label uiLabel>Subject</label>
        <ui-select placeholder="Choose one" [formControl]="subject">
          @for (name of subjects; track name) {
            <ui-option [value]="$index">{{ name }}</ui-option>
          }
        </ui-select>
        <ui-error>Choose a subject</ui-error>
      </ui-form-field>
      <ui-form-field data-cy="multiple-select">
        <label uiLabel>Days</label>
        <ui-select multiple placeholder="Choose some" [value]="['Monday', 'Friday']">
          @for (day of days; track day) {
            <ui-option useFilledStyle [value]="day">{{ day }}</ui-option>
          }
        </ui-select>
      </ui-form-field>
      <ui-form-field small>
        <label uiLabel>Small</label>
        <ui-select multiple placeholder="Choose some" fixedDropdownPosition="top">
          @for (day of days; track day) {
            <ui-option withToggle [value]="day">{{ day }}</ui-option>
          }
        </ui-select>
      </ui-form-field>
      <ui-form-field>
        <label uiLabel>Disabled</label>
        <ui-select [formControl]="disabled"><ui-option [value]="1">Cannot be changed</ui-option></ui-select>
      </ui-form-field>
      <div role="listbox" aria-label="Options by themselves">
        <ui-option standalone>By itself</ui-option>
        <ui-option standalone selected>Selected</ui-option>
        <ui-option standalone active>Active</ui-option>
        <ui-option standalone withToggle selected>With a toggle</ui-option>
        <ui-option standalone useFilledStyle selected>Filled</ui-option>
        <ui-option standalone disabled>Disabled</ui-option>
      </div>
    </app-example>
  `,
  styles: `
    ui-form-field,
    div {
      justify-self: stretch;
    }
  `,
})
export class SelectExample {
  /**
   * Gives 22 entries: two names, one of them very long, and then 'Subject 3' to 'Subject 22', as
   * index 0 + 3 = 3 and 19 + 3 = 22. The option's value is its position in this list, so a new
   * order changes what a stored number means.
   */
  protected readonly subjects = [
    'Biology',
    'Wahrscheinlichkeitsverteilungen und Hypothesentests',
    ...Array.from({ length: 20 }, (_, index) => `Subject ${index + 3}`),
  ];
  /**
   * Serves both multiple selects as label and as value. The preset in the template names 'Monday'
   * and 'Friday', which have to be spelled as they are here.
   */
  protected readonly days = ['Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday'];
  /**
   * null stands for nothing chosen and makes the control invalid. Biology has the value 0, which
   * Validators.required accepts, since it rejects null and empty text but not zero.
   */
  protected readonly subject = new FormControl<number | null>(null, Validators.required);
  /**
   * A form control, not a flag. The boxed form sets value and disabled state together; the value 1
   * matches the one option offered.
   */
  protected readonly disabled = new FormControl({ value: 1, disabled: true });
}
