/*
 * Leads through one or two steps and closes the surrounding `ion-modal` with the value of the
 * form, or without one when the user backs out. The stepper child owns the position, and
 * `stepIndex`, the first and last flags and the tracked name derive from it. Moving changes the
 * stepper first and tracks afterwards, so that the new step is reported. The value is not sent
 * from here but handed back to whoever opened the modal.
 */
import { Component, ElementRef, OnInit, computed, inject, input, signal, viewChild } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { NgTemplateOutlet } from '@angular/common';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { textToHtml } from '@/core/util/html';
import { Advertisement } from '@/models/advertisement';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { ErrorComponent } from '@/ui/kit/form-field/error.component';
import { FormFieldComponent, LabelComponent } from '@/ui/kit/form-field/form-field.component';
import { InputDirective } from '@/ui/kit/form-field/input.directive';
import { StepComponent, StepperComponent } from '@/ui/kit/stepper/stepper.component';
import { goBackWithBackButton } from '@/ui/overlays/overlay-back-button';
import { BottomSheetTemplateComponent } from '@/ui/overlays/sheet-template/bottom-sheet-template.component';
import { NimbraMediaComponent } from '../ads/nimbra-media/nimbra-media.component';
import { OpenLinksInBrowserDirective } from './open-links-in-browser.directive';
import { LeadGenFormValue, LeadGenStep } from './lead-gen-ad';
import { LeadGenAdModalService } from './lead-gen-ad-modal.service';

/** Asks for the address that a partner wants, after what the partner offers for it. */
@Component({
  selector: 'app-lead-gen-ad-modal',
  imports: [
    BottomSheetTemplateComponent,
    ButtonComponent,
    ErrorComponent,
    FormFieldComponent,
    InputDirective,
    LabelComponent,
    NgTemplateOutlet,
    NimbraMediaComponent,
    OpenLinksInBrowserDirective,
    ReactiveFormsModule,
    StepComponent,
    StepperComponent,
    TranslatePipe,
  ],
  templateUrl: './lead-gen-ad-modal.component.html',
  styleUrl: './lead-gen-ad-modal.component.css',
})
export class LeadGenAdModalComponent implements OnInit {
  readonly ad = input.required<Advertisement>();
  readonly initialValue = input.required<LeadGenFormValue>();

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);
  private readonly leadGenAdModalService = inject(LeadGenAdModalService);
  private readonly stepper = viewChild(StepperComponent);

  protected readonly form = new FormGroup({
    name: new FormControl('', { nonNullable: true }),
    email: new FormControl('', { nonNullable: true, validators: [Validators.required, Validators.email] }),
    phoneNumber: new FormControl('', { nonNullable: true }),
  });
  protected readonly hasSubmitted = signal(false);
  /**
   * With a description, index 0 is `company_details` and index 1, the last, is `personal_info`.
   * Without one the form is first and last step at once, so going back from it closes the modal.
   */
  protected readonly steps = computed<readonly LeadGenStep[]>(() =>
    this.ad().description ? ['company_details', 'personal_info'] : ['personal_info'],
  );
  /**
   * Before the view exists there is no stepper, and 0 stands for the first step. `ngOnInit` relies
   * on this when it tracks the opening.
   */
  private readonly stepIndex = computed(() => this.stepper()?.currentStepIndex() ?? 0);
  protected readonly isFirstStep = computed(() => this.stepIndex() === 0);
  protected readonly isLastStep = computed(() => this.stepIndex() === this.steps().length - 1);
  /** For a text that may hold markup. */
  protected readonly companyName = computed(() => textToHtml(this.ad().companyName ?? ''));

  constructor() {
    goBackWithBackButton(() => {
      this.previous();
      return true;
    });
  }

  ngOnInit(): void {
    // Done here because required inputs cannot be read in the constructor yet.
    this.reset();
    this.trackStep();
  }

  protected next(): void {
    this.stepper()?.next();
    this.trackStep();
  }
  protected previous(): void {
    if (this.isFirstStep()) return this.dismiss();
    this.stepper()?.previous();
    this.reset();
    this.trackStep();
  }

  protected submit(): void {
    this.hasSubmitted.set(true);
    // Touches the fields that the user has skipped, so that their errors can show. An invalid form
    // stays open, with `hasSubmitted` set until the next reset.
    this.form.markAllAsTouched();
    if (this.form.valid) this.dismiss(this.form.getRawValue());
  }

  protected dismiss(value?: LeadGenFormValue): void {
    void this.host.nativeElement.closest('ion-modal')?.dismiss(value);
  }

  /** The form begins anew each time that it is reached. */
  private reset(): void {
    this.hasSubmitted.set(false);
    // Also makes the controls pristine and untouched, so that the state of an earlier visit does
    // not carry over. The keys of the value have to match the names of the controls.
    this.form.reset(this.initialValue());
  }

  private trackStep(): void {
    this.leadGenAdModalService.trackStepOpen(this.ad(), this.steps()[this.stepIndex()]!);
  }
}
