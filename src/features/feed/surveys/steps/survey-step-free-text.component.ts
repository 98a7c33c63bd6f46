/*
 * Shows a text area for an open question and reports its content to the delegate at every change,
 * also when it has been emptied. A text the delegate still holds is put back when the step opens.
 */
import { Component, OnInit, input } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { SurveyStep } from '@/core/bus/survey';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { FormFieldComponent } from '@/ui/kit/form-field/form-field.component';
import { InputDirective } from '@/ui/kit/form-field/input.directive';
import { SurveyStepDelegate, createResponse } from '../survey-step-delegate';

@Component({
  selector: 'app-survey-step-free-text',
  imports: [FormFieldComponent, InputDirective, ReactiveFormsModule, TranslatePipe],
  template: `
    <ui-form-field [validate]="false">
      <textarea
        uiInput
        autocapitalize="sentences"
        rows="8"
        [attr.aria-label]="step().question"
        [formControl]="text"
        [placeholder]="'SURVEY.PLACEHOLDER' | translate"
      ></textarea>
    </ui-form-field>
  `,
})
export class SurveyStepFreeTextComponent implements OnInit {
  readonly step = input.required<SurveyStep>();
  readonly delegate = input.required<SurveyStepDelegate>();

  /**
   * With nonNullable the value is a string even after a reset.
   */
  protected readonly text = new FormControl('', { nonNullable: true });

  /**
   * takeUntilDestroyed() needs the injection context of the constructor. The required inputs are
   * not set yet, but they are read only when a value arrives.
   */
  constructor() {
    this.text.valueChanges
      .pipe(takeUntilDestroyed())
      .subscribe((freeTextResponse) =>
        this.delegate().onSurveyStepResponse(createResponse(this.step(), { freeTextResponse })),
      );
  }

  ngOnInit(): void {
    // Whoever goes back for a moment must not have to write it again
    const text = this.delegate().getEarlierResponse()?.freeTextResponse;
    // Without an event, so that the restored text is not reported as a new answer.
    if (text) this.text.setValue(text, { emitEvent: false });
  }
}
