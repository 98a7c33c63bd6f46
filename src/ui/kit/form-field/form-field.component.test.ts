/*
 * Checks how a form field, its label and its control follow a real Angular form. Two hosts are
 * needed: one binds a reactive group with a native input and a custom control, the other binds by
 * model. A shared helper renders either and waits until it is stable, because the field gets its
 * state from signals filled during change detection and by control events. Tests then change the
 * form, wait again and read the DOM.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup, FormsModule, ReactiveFormsModule, Validators } from '@angular/forms';
import { ErrorComponent } from './error.component';
import { FormFieldBaseDirective } from './form-field-base.directive';
import { FormFieldControl } from './form-field-control';
import { FormFieldComponent, LabelComponent } from './form-field.component';
import { HintComponent } from './hint.component';
import { InputDirective } from './input.directive';

/**
 * Angular does not inherit providers from a base class's decorator, so the token is provided again
 * here; without it the field around this control would find none.
 */
@Component({
  selector: 'app-colour',
  template: '{{ value() }}',
  providers: [{ provide: FormFieldControl, useExisting: ColourComponent }],
})
class ColourComponent extends FormFieldBaseDirective<number> {}

@Component({
  imports: [
    ColourComponent,
    ErrorComponent,
    FormFieldComponent,
    HintComponent,
    InputDirective,
    LabelComponent,
    ReactiveFormsModule,
  ],
  template: `
    <form [formGroup]="group">
      <ui-form-field [validate]="validate">
        <label uiLabel>Name</label>
        <input uiInput formControlName="name" />
        <ui-hint>Hint</ui-hint>
        <ui-error>Error</ui-error>
      </ui-form-field>
      <ui-form-field><app-colour formControlName="colour" /></ui-form-field>
    </form>
  `,
})
class GroupForm {
  readonly group = new FormGroup({ name: new FormControl('', Validators.required), colour: new FormControl(1) });
  validate = true;
}

/**
 * Bound by model because the field learns of a submit through NgForm, which a form with
 * `formGroup` does not have.
 */
@Component({
  imports: [FormFieldComponent, FormsModule, InputDirective],
  template: '<form><ui-form-field><input uiInput name="name" required [(ngModel)]="name" /></ui-form-field></form>',
})
class ModelForm {
  name = '';
}

describe('FormFieldComponent', () => {
  async function render<Form>(form: new () => Form) {
    const fixture = TestBed.createComponent(form);
    fixture.autoDetectChanges();
    await fixture.whenStable();
    const find = <Found extends HTMLElement>(selector: string) =>
      (fixture.nativeElement as HTMLElement).querySelector<Found>(selector);
    return { fixture, find, form: fixture.componentInstance };
  }

  // Each row holds a title, a change to the form and what must show. The name starts empty and
  // required, so it is invalid from the beginning; the field shows that once it is touched or
  // dirty, the label only once it is touched.
  it.each<[string, (form: GroupForm) => void, { error: boolean; label: boolean }]>([
    ['not for an untouched control', () => undefined, { error: false, label: false }],
    ['for one that was left', ({ group }) => group.controls.name.markAsTouched(), { error: true, label: true }],
    [
      'for a changed one, but not yet on its label',
      ({ group }) => group.markAllAsDirty(),
      { error: true, label: false },
    ],
    ['not for a correct one', ({ group }) => group.setValue({ name: 'a', colour: 1 }), { error: false, label: false }],
    [
      'for errors that are set without an event',
      ({ group }) => {
        group.setValue({ name: 'a', colour: 1 });
        group.markAllAsTouched();
        // Has to come last: setValue runs the validators again and would replace errors set by
        // hand. With no event sent, only the next content check can pick them up.
        group.controls.name.setErrors({ taken: true }, { emitEvent: false });
      },
      { error: true, label: true },
    ],
  ])('shows errors %s', async (_, change, expected) => {
    const { fixture, find, form } = await render(GroupForm);
    change(form);
    // Has the screen checked again, so that the control's ngAfterContentChecked reads the form
    // even after a quiet change.
    fixture.changeDetectorRef.markForCheck();
    await fixture.whenStable();
    expect(!!find('ui-error')?.isConnected).toBe(expected.error);
    expect(!!find('ui-hint')?.isConnected).toBe(!expected.error);
    expect(find('ui-form-field')?.classList.contains('ui-error-state')).toBe(expected.error);
    expect(find('label')?.classList.contains('ui-invalid')).toBe(expected.label);
  });

  it('follows its control also when the screen around it is not checked', async () => {
    const { fixture, find, form } = await render(GroupForm);
    // No markForCheck here: the event sent by disable() must reach the field through the formState
    // signal alone.
    form.group.disable();
    await fixture.whenStable();
    expect(find('ui-form-field')?.className).toContain('ui-disabled');
  });

  it('shows errors at once when a form bound by model is submitted', async () => {
    const { fixture, find } = await render(ModelForm);
    // The input is neither touched nor dirty, so the submitted event is the only ground for
    // showing the error.
    find('form')?.dispatchEvent(new Event('submit'));
    await fixture.whenStable();
    expect(find('ui-form-field')?.className).toContain('ui-error-state');
  });

  it('points its label at the input', async () => {
    const { find } = await render(GroupForm);
    // The browser resolves `control` from the label's `for`, which matches because the input took
    // over the field's id.
    expect(find<HTMLLabelElement>('label')?.control).toBe(find('input'));
  });

  it('lets a custom control read and write its form without a value accessor', async () => {
    const { fixture, find, form } = await render(GroupForm);
    const colour = fixture.debugElement.query(({ componentInstance }) => componentInstance instanceof ColourComponent);
    (colour.componentInstance as ColourComponent).setValue(5);
    // Holds without waiting, since setting the model passes the value on at once. The other
    // direction below goes through a binding and needs change detection.
    expect(form.group.value.colour).toBe(5);
    form.group.patchValue({ colour: 7 });
    await fixture.whenStable();
    expect(find('app-colour')?.textContent).toBe('7');
    form.group.disable();
    await fixture.whenStable();
    expect(find('app-colour')?.className).toContain('ui-disabled');
  });
});
