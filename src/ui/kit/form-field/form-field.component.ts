import {
  Component,
  ElementRef,
  booleanAttribute,
  computed,
  contentChild,
  contentChildren,
  inject,
  input,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormResetEvent, FormSubmittedEvent, NgForm } from '@angular/forms';
import { EMPTY, filter, map } from 'rxjs';
import { ErrorComponent } from './error.component';
import { FormFieldControl } from './form-field-control';
import { PrefixComponent } from './prefix.component';
import { SuffixComponent } from './suffix.component';

let fieldCount = 0;

/** Names the control of the field around it. In one file with the field, since each needs the other. */
@Component({
  selector: 'label[uiLabel]',
  template: '<ng-content />',
  styles: ':host(.ui-invalid) { color: var(--clr-text-danger) }',
  host: { class: 'field-label', '[id]': 'id', '[attr.for]': 'field?.id', '[class.ui-invalid]': 'invalid()' },
})
export class LabelComponent {
  protected readonly field = inject(FormFieldComponent, { optional: true });

  readonly id = this.field && `${this.field.id}-label`;
  /** Unlike the field, it waits until the control has been left. */
  protected readonly invalid = computed(() => this.field?.displayErrors() && this.field.formState()?.touched);
}

/** Frame of one control, which says how the control stands in its form: `<ui-form-field><input uiInput /></ui-form-field>` */
@Component({
  selector: 'ui-form-field',
  templateUrl: './form-field.component.html',
  styleUrl: './form-field.component.css',
  host: {
    '[class.ui-small]': 'small()',
    '[class.ui-special]': 'special()',
    '[class.active]': 'active()',
    '[class.flat-input]': 'flatInput()',
    '[class.ui-pristine]': 'formState()?.pristine',
    '[class.ui-dirty]': 'formState()?.dirty',
    '[class.ui-valid]': 'formState()?.valid',
    '[class.ui-invalid]': 'formState()?.invalid',
    '[class.ui-touched]': 'formState()?.touched',
    '[class.ui-untouched]': 'formState()?.untouched',
    '[class.ui-disabled]': 'formState()?.disabled',
    '[class.ui-focused]': 'focused()',
    '[class.ui-error-state]': 'displayErrors()',
  },
})
export class FormFieldComponent {
  /** Whether errors are shown at all. */
  readonly validate = input(true);
  readonly small = input(false, { transform: booleanAttribute });
  /** Between small and normal. */
  readonly special = input(false, { transform: booleanAttribute });
  /** Looks hovered all the time. */
  readonly active = input(false, { transform: booleanAttribute });
  /** Without border and inner spacing. */
  readonly flatInput = input(false, { transform: booleanAttribute });

  readonly id = `ui-field-${fieldCount++}`;
  readonly messageId = `${this.id}-message`;
  readonly host = inject<ElementRef<HTMLElement>>(ElementRef);

  readonly control = contentChild(FormFieldControl, { descendants: true });
  readonly label = contentChild(LabelComponent);
  protected readonly prefix = contentChild(PrefixComponent);
  protected readonly suffix = contentChild(SuffixComponent);
  private readonly errors = contentChildren(ErrorComponent, { descendants: true });

  readonly formState = computed(() => this.control()?.formState());
  readonly focused = computed(() => this.control()?.focused());
  readonly hasErrors = computed(() => this.errors().length > 0);
  readonly displayErrors = computed(() => {
    const state = this.formState();
    return this.validate() && !!state?.invalid && (state.touched || state.dirty || this.isFormSubmitted());
  });

  /** Only known of forms whose controls are bound by model. */
  private readonly isFormSubmitted = toSignal(
    inject(NgForm, { optional: true })?.form.events.pipe(
      filter((event) => event instanceof FormSubmittedEvent || event instanceof FormResetEvent),
      map((event) => event instanceof FormSubmittedEvent),
    ) ?? EMPTY,
    { initialValue: false },
  );
}
