/*
 * Gathers the progress displays: rings, bars and a stepper. One signal feeds the first ring, the
 * ring of one value and two of the bars, so a click on Learn moves them together. The other
 * displays have fixed values that show special cases. The stepper stands apart, driven straight
 * from the template through its reference variable.
 */
import { Component, signal } from '@angular/core';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { CircleMultipleProgressbarComponent } from '@/ui/kit/circle-multiple-progressbar/circle-multiple-progressbar.component';
import { CircleProgressbarComponent } from '@/ui/kit/circle-progressbar/circle-progressbar.component';
import { ProgressBarComponent } from '@/ui/kit/progress-bar/progress-bar.component';
import { ProgressbarMobileComponent } from '@/ui/kit/progressbar-mobile/progressbar-mobile.component';
import { StepComponent, StepperComponent } from '@/ui/kit/stepper/stepper.component';
import { ColorVariable } from '@/ui/kit/color/colors';
import { ExampleComponent } from '../example.component';

/**
 * The bar labelled Full gets the text "150", so it covers both a value past 100 and a string in
 * place of a number. The small ring writes its colour as a literal because a template sees the
 * members of the class, not the imported ColorVariable.
 */
@Component({
  selector: 'app-progress-example',
  imports: [
    ButtonComponent,
    CircleMultipleProgressbarComponent,
    CircleProgressbarComponent,
    ExampleComponent,
    ProgressBarComponent,
    ProgressbarMobileComponent,
    StepComponent,
    StepperComponent,
  ],
  template: `
    <app-example
      name="Progress ring"
      usage='<ui-circle-multiple-progressbar [progressSections]="[{ color: ColorVariable.FEEDBACK_GOOD, progress: 40 }]" />'
    >
      <ui-circle-multiple-progressbar class="large" aria-label="Learned" [progressSections]="sections()">
        <span class="progress-number">{{ good() }} %</span>
        known
      </ui-circle-multiple-progressbar>
      <button uiButton secondaryAccent type="button" (click)="learn()">Learn</button>
      <ui-circle-multiple-progressbar
        class="small mirel-color"
        data-color="orange"
        aria-label="In a study colour"
        strokeWidth="16"
        [progressSections]="[{ color: 'mirel-color', progress: 65 }]"
        >65</ui-circle-multiple-progressbar
      >
    </app-example>
    <app-example name="Ring of one value" usage='<ui-circle-progressbar aria-label="Learned" [progress]="good()" />'>
      <ui-circle-progressbar class="large" aria-label="Learned" [progress]="good()">learned</ui-circle-progressbar>
      <ui-circle-progressbar
        hideProgressPercentage
        class="small"
        aria-label="From the bottom"
        progressStart="bottom"
        [progress]="25"
      />
    </app-example>
    <app-example name="Progress bar" usage='<ui-progress-bar aria-label="Upload" [progress]="uploaded()" />'>
      <ui-progress-bar aria-label="Learned" [progress]="good()" />
      <ui-progress-bar aria-label="Full" progress="150" />
      <ui-progress-bar aria-label="Upload" indeterminate />
      <app-progressbar-mobile [progress]="good()" />
      <app-progressbar-mobile class="thick" [progress]="0" />
    </app-example>
    <app-example
      name="Stepper"
      usage="<ui-stepper #stepper><ui-step><ng-template>…</ng-template></ui-step></ui-stepper>"
    >
      <ui-stepper #stepper>
        <ui-step><ng-template>What is offered</ng-template></ui-step>
        <ui-step><ng-template>Who is interested</ng-template></ui-step>
      </ui-stepper>
      <button secondary type="button" uiButton (click)="stepper.previous()">Back</button>
      <button type="button" uiButton (click)="stepper.next()">Next</button>
    </app-example>
  `,
  styles: `
    :host {
      display: contents;
    }
    .large {
      width: 180px;
    }
    .small {
      width: 52px;
      font-weight: var(--font-weight-heavy);
    }
    app-progressbar-mobile {
      width: 100%;
    }
    ui-stepper {
      width: 100%;
    }
    .thick {
      --bar-color: var(--clr-background-attention);
      height: 10px;
    }
  `,
})
export class ProgressExample {
  /**
   * Percentage that learn moves in steps of 10 between 0 and 70.
   */
  protected readonly good = signal(40);
  /**
   * A plain function rather than a computed signal: each call builds a new array. The template
   * calls it, so the read of good() inside it counts as a read by the template, and the ring
   * follows the signal. With good at 40 the sections add up to 40 + 20 + 10 = 70.
   */
  protected readonly sections = () => [
    { color: ColorVariable.FEEDBACK_GOOD, progress: this.good() },
    { color: ColorVariable.FEEDBACK_MEDIUM, progress: 20 },
    { color: ColorVariable.FEEDBACK_BAD, progress: 10 },
  ];

  /**
   * Stops at 70 because the two fixed sections take 20 and 10, so the ring is then exactly full at
   * 100. If those numbers change, this limit has to change with them. From 40 the clicks give 50,
   * 60, 70, then 0, and the climb starts again.
   */
  protected learn(): void {
    this.good.update((good) => (good < 70 ? good + 10 : 0));
  }
}
