/*
 * Draws one page: the question as a heading, and below it the component for the type of the step,
 * which gets the delegate to report its answers to. Without a step the default branch shows one of
 * two closing pages. Once rendered, the page takes the focus.
 */
import { Component, ElementRef, afterNextRender, inject, input } from '@angular/core';
import { SurveyStep, SurveyStepType } from '@/core/bus/survey';
import { SurveyFinishComponent } from './closing/survey-finish.component';
import { SurveyRecruitmentFinishComponent } from './closing/survey-recruitment-finish.component';
import { SurveyStepFreeTextComponent } from './steps/survey-step-free-text.component';
import { SurveyStepMultipleChoiceComponent } from './steps/survey-step-multiple-choice.component';
import { SurveyStepMultipleRatingsComponent } from './steps/survey-step-multiple-ratings.component';
import { SurveyStepSingleRatingComponent } from './steps/survey-step-single-rating.component';
import { SurveyStepDelegate } from './survey-step-delegate';

/** A page of a survey: a question, or without one the end. */
@Component({
  selector: 'app-survey-step-container',
  imports: [
    SurveyFinishComponent,
    SurveyRecruitmentFinishComponent,
    SurveyStepFreeTextComponent,
    SurveyStepMultipleChoiceComponent,
    SurveyStepMultipleRatingsComponent,
    SurveyStepSingleRatingComponent,
  ],
  template: `
    @let current = step();
    @if (current) {
      <h2>{{ current.question }}</h2>
    }
    @switch (current?.type) {
      @case (SurveyStepType.MULTIPLE_CHOICE) {
        <app-survey-step-multiple-choice [step]="current" [delegate]="delegate()" />
      }
      @case (SurveyStepType.SINGLE_RATING) {
        <app-survey-step-single-rating [step]="current" [delegate]="delegate()" />
      }
      @case (SurveyStepType.MULTIPLE_RATINGS) {
        <app-survey-step-multiple-ratings [step]="current" [delegate]="delegate()" />
      }
      @case (SurveyStepType.FREE_TEXT) {
        <app-survey-step-free-text [step]="current" [delegate]="delegate()" />
      }
      @default {
        @if (hasRecruitmentPrompt()) {
          <app-survey-recruitment-finish />
        } @else {
          <app-survey-finish />
        }
      }
    }
  `,
  styles: `
    :host {
      display: block;
      padding: var(--spacer-lg) max(var(--spacer-lg), 50% - 30rem);
      outline: none;
    }
    h2 {
      margin-bottom: var(--spacer-lg);
      font-size: var(--font-size-xl);
      text-wrap: balance;
    }
  `,
  host: { tabindex: '-1' },
})
export class SurveyStepContainerComponent {
  /**
   * Undefined selects the closing page and leaves out the heading. The modal's openPages has such
   * an entry right after the last step.
   */
  readonly step = input<SurveyStep>();
  /**
   * Matters only without a question, where it chooses between the two closing pages.
   */
  readonly hasRecruitmentPrompt = input(false);
  readonly delegate = input.required<SurveyStepDelegate>();

  /**
   * Templates see only the members of their class, so the imported constant needs a field for the
   * cases to compare with.
   */
  protected readonly SurveyStepType = SurveyStepType;

  /**
   * Focus is set once per instance, after its first render. A new step put into the same instance
   * would not move it, so each page needs a container of its own. The tabindex of -1 lets a script
   * focus the element but keeps it out of the tab order, and preventScroll keeps the page from
   * jumping.
   */
  constructor() {
    // Fetched here because inject needs the injection context of the constructor, and the callback
    // runs later.
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // Screen readers go on with the new question
    afterNextRender(() => host.focus({ preventScroll: true }));
  }
}
