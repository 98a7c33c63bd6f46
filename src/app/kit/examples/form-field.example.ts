/*
 * Shows form fields in their different looks and states, bound in both of Angular's ways. The
 * upper fields use reactive controls created in the class: one required, one invalid from the
 * start and one disabled. The form at the end is driven by its template instead, with a plain
 * string behind ngModel. Some fields have no binding at all and just show a variant.
 */
import { Component } from '@angular/core';
import { FormControl, FormsModule, ReactiveFormsModule, Validators } from '@angular/forms';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { ErrorComponent } from '@/ui/kit/form-field/error.component';
import { FormFieldComponent, LabelComponent } from '@/ui/kit/form-field/form-field.component';
import { HintComponent } from '@/ui/kit/form-field/hint.component';
import { InputDirective } from '@/ui/kit/form-field/input.directive';
import { PrefixComponent } from '@/ui/kit/form-field/prefix.component';
import { SuffixComponent } from '@/ui/kit/form-field/suffix.component';
import { ExampleComponent } from '../example.component';

/**
 * Both forms modules are needed: ReactiveFormsModule for the formControl bindings, FormsModule for
 * ngModel and the form around it. Inside a form element, ngModel registers under its name
 * attribute, so the "topic" input can't do without one. Fields without a visible label carry an
 * aria-label in its place.
 */
@Component({
  selector: 'app-form-field-example',
  imports: [
    ButtonComponent,
    ErrorComponent,
    ExampleComponent,
    FormFieldComponent,
    FormsModule,
    HintComponent,
    InputDirective,
    LabelComponent,
    PrefixComponent,
    ReactiveFormsModule,
    SuffixComponent,
  ],
  template: `
    <app-example
      name="Form field"
      usage='<ui-form-field><label uiLabel>Name</label><input uiInput [formControl]="name" /><ui-error>Give it a name</ui-error></ui-form-field>'
    >
      <ui-form-field data-cy="form-field">
        <label uiLabel>Name</label>
        <input uiInput placeholder="Analysis" [formControl]="name" />
        <ui-hint>As in your timetable</ui-hint>
        @if (name.hasError('required')) {
          <ui-error>Give it a name</ui-error>
        }
      </ui-form-field>
      <ui-form-field>
        <label uiLabel>Wrong from the start</label>
        <ui-prefix><i class="app-icon-mail" aria-hidden="true"></i></ui-prefix>
        <input uiInput type="email" [formControl]="wrong" />
        <ui-suffix><i class="app-icon-alert-circle" aria-hidden="true"></i></ui-suffix>
        <ui-error>Wahrscheinlichkeitsverteilungen sind keine E-Mail-Adresse, auch wenn sie eine haben könnten</ui-error>
      </ui-form-field>
      <ui-form-field>
        <label uiLabel>Disabled</label>
        <input uiInput [formControl]="disabled" />
      </ui-form-field>
      <ui-form-field small>
        <ui-prefix><i class="app-icon-search" aria-hidden="true"></i></ui-prefix>
        <input uiInput aria-label="Small" placeholder="Small, without a label" />
      </ui-form-field>
      <ui-form-field special active>
        <input uiInput aria-label="Special" placeholder="Special, active" />
      </ui-form-field>
      <ui-form-field flatInput>
        <textarea uiInput rows="2" aria-label="Flat" placeholder="Flat, several lines"></textarea>
      </ui-form-field>
      <form data-cy="template-form">
        <ui-form-field>
          <label uiLabel>In a form bound by model</label>
          <input uiInput required name="topic" [(ngModel)]="topic" />
          <ui-error>Give it a topic</ui-error>
        </ui-form-field>
        <button uiButton secondaryAccent type="submit">Submit</button>
      </form>
    </app-example>
  `,
  styles: `
    ui-form-field,
    form {
      justify-self: stretch;
    }
  `,
})
export class FormFieldExample {
  /**
   * The template asks for the 'required' error by name, so replacing this validator means changing
   * the condition around the message too.
   */
  protected readonly name = new FormControl('', Validators.required);
  /**
   * The word has no @ sign, so Validators.email rejects it and the control is invalid without any
   * input.
   */
  protected readonly wrong = new FormControl('Wahrscheinlichkeitsverteilung', Validators.email);
  /**
   * The disabled state goes in with the value; with reactive forms it belongs to the control
   * rather than to an attribute in the template. A disabled control is left out of validation.
   */
  protected readonly disabled = new FormControl({ value: 'Cannot be changed', disabled: true });
  /**
   * A plain field is enough here, as the two-way ngModel binding writes each change back to it.
   */
  protected topic = '';

  constructor() {
    // A control normally becomes touched when the user leaves the input. Setting it here makes the
    // field both invalid and touched at the first render.
    this.wrong.markAsTouched();
  }
}
