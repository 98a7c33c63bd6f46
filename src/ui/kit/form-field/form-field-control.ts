import { AfterContentChecked, Directive, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { AbstractControl, NgControl } from '@angular/forms';
import isEqual from 'fast-deep-equal';
import { EMPTY, switchMap } from 'rxjs';

/** What a form knows of a control. */
export type FormState = Readonly<
  Pick<AbstractControl, 'value' | 'valid' | 'invalid' | 'pristine' | 'dirty' | 'touched' | 'untouched' | 'disabled'>
>;

/** What a form field sees of the control inside it, which provides itself under this type. */
@Directive({ host: { '(focusin)': 'hasFocus.set(true)', '(focusout)': 'hasFocus.set(false)' } })
export abstract class FormFieldControl implements AfterContentChecked {
  /** Binds the element to a form, if there is one. */
  readonly ngControl = inject(NgControl, { self: true, optional: true });
  readonly formState = signal<FormState | undefined>(undefined, { equal: isEqual });
  readonly focused = computed(() => this.hasFocus() && !this.formState()?.disabled);

  protected readonly hasFocus = signal(false);
  /** A binding finds its control late, and can be given another one. */
  private readonly formControl = signal<AbstractControl | null>(null);

  constructor() {
    toObservable(this.formControl)
      .pipe(
        switchMap((formControl) => formControl?.events ?? EMPTY),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.readFormState());
  }

  /** Forms also change without an event, as when errors are set quietly. */
  ngAfterContentChecked(): void {
    this.formControl.set(this.ngControl?.control ?? null);
    this.readFormState();
  }

  private readFormState(): void {
    const formControl = this.formControl();
    if (!formControl) return this.formState.set(undefined);
    const { value, valid, invalid, pristine, dirty, touched, untouched, disabled } = formControl;
    this.formState.set({ value, valid, invalid, pristine, dirty, touched, untouched, disabled });
  }
}
