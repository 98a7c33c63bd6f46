/*
 * Shows one step of several at a time and counts the progress through them. The stepper owns the
 * index of the current step; each step injects the stepper, compares itself with the current one
 * and renders its template only if they are the same. Moving on therefore means changing that
 * index, from which the visible step, the text and the bar all follow.
 */
import {
  Component,
  TemplateRef,
  booleanAttribute,
  computed,
  contentChild,
  contentChildren,
  inject,
  input,
  signal,
} from '@angular/core';
import { NgTemplateOutlet } from '@angular/common';
import { ProgressBarComponent } from '../progress-bar/progress-bar.component';

/** One step of a `ui-stepper`: `<ui-step><ng-template>…</ng-template></ui-step>`. In one file, since each needs the other. */
@Component({
  selector: 'ui-step',
  imports: [NgTemplateOutlet],
  template: `
    @if (isCurrent()) {
      <ng-container [ngTemplateOutlet]="content()" />
    }
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class StepComponent {
  /** For one that is no step in the user's eyes, such as a greeting. */
  readonly ignoreStepForCounter = input(false, { transform: booleanAttribute });

  /**
   * Required, so a step outside a stepper fails when it is created.
   */
  private readonly stepper = inject(StepperComponent);
  protected readonly content = contentChild.required(TemplateRef);
  protected readonly isCurrent = computed(() => this.stepper.currentStep() === this);

  /**
   * Jumps straight to this step, which has to be among the stepper's steps for indexOf to find it.
   */
  select(): void {
    this.stepper.currentStepIndex.set(this.stepper.steps().indexOf(this));
  }
}

/**
 * Shared by all steppers, to give each its own text id; with equal ids a progress bar could be
 * named by the text of another.
 */
let stepperCount = 0;

/** Shows one of several steps, and how far it is to the last. A step is built anew each time that it is shown. */
@Component({
  selector: 'ui-stepper',
  imports: [ProgressBarComponent],
  template: `
    @if (!hideProgressBar()) {
      <p [class.visually-hidden]="hideProgressText()" [id]="textId">
        <span>{{ currentProgressStep() }}</span> / {{ progressStepsLength() }}
      </p>
      <ui-progress-bar [attr.aria-labelledby]="textId" [progress]="progress()" />
    }
    <ng-content />
  `,
  styles: `
    :host {
      display: block;
    }
    p {
      margin-bottom: var(--spacer-sm);
      text-align: center;
    }
    span {
      color: var(--clr-text-active);
    }
    ui-progress-bar {
      width: var(--ui-stepper-progress-bar-width, 100%);
      margin: var(--ui-stepper-progress-bar-margin, 0 0 var(--spacer-lg));
    }
  `,
})
export class StepperComponent {
  /**
   * Takes away the text as well as the bar.
   */
  readonly hideProgressBar = input(false, { transform: booleanAttribute });
  /**
   * Hides the text from sight only: it stays in the page because it names the progress bar.
   */
  readonly hideProgressText = input(false, { transform: booleanAttribute });

  protected readonly textId = `stepper-progress-text-${stepperCount++}`;
  /**
   * Only direct children count, as contentChildren looks no deeper by default.
   */
  readonly steps = contentChildren(StepComponent);
  readonly currentStepIndex = signal(0);
  /**
   * Undefined while there are no steps, and then nothing is shown.
   */
  readonly currentStep = computed(() => this.steps()[this.currentStepIndex()]);

  readonly progressStepsLength = computed(() => countSteps(this.steps()));
  /**
   * Counts up to and including the current step. With a greeting that is ignored before 3 steps,
   * index 0 gives 0 / 3 and 0 percent, index 1 gives 1 / 3, and index 3 gives 3 / 3 and 100
   * percent.
   */
  readonly currentProgressStep = computed(() => countSteps(this.steps().slice(0, this.currentStepIndex() + 1)));
  /** In percent. */
  readonly progress = computed(() => (100 * this.currentProgressStep()) / (this.progressStepsLength() || 1));

  /**
   * Stays on the last step when there is no further one: with 3 steps, index 2 remains 2.
   */
  next(): void {
    this.currentStepIndex.update((index) => Math.min(index + 1, this.steps().length - 1));
  }
  previous(): void {
    this.currentStepIndex.update((index) => Math.max(index - 1, 0));
  }
  reset(): void {
    this.currentStepIndex.set(0);
  }
}

function countSteps(steps: readonly StepComponent[]): number {
  return steps.filter((step) => !step.ignoreStepForCounter()).length;
}
