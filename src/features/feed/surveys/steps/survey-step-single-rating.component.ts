/*
 * Shows a button for each value of a range, with a hint for the lowest and the highest. The range
 * comes from the step. A tap marks the value and sends it to the delegate straight away, so
 * another tap on a different value replaces the answer.
 */
import { Component, computed, input, signal } from '@angular/core';
import { SurveyStep } from '@/core/bus/survey';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { SurveyStepDelegate, createResponse } from '../survey-step-delegate';

@Component({
  selector: 'app-survey-step-single-rating',
  imports: [TranslatePipe],
  template: `
    <small>{{ values()[0] }}&nbsp;–&nbsp;{{ step().lowRatingHint ?? ('SURVEY.UNLIKELY' | translate) }}</small>
    <div role="group" [attr.aria-label]="step().question">
      @for (value of values(); track value) {
        <button type="button" [attr.aria-pressed]="value === rating()" (click)="rate(value)">{{ value }}</button>
      }
    </div>
    <small class="end">
      {{ values().at(-1) }}&nbsp;–&nbsp;{{ step().highRatingHint ?? ('SURVEY.VERY_LIKELY' | translate) }}
    </small>
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--spacer-sm);
      max-width: 40rem;
    }
    small {
      color: var(--clr-text-subtle);
      font-size: var(--font-size-body-small);
    }
    .end {
      text-align: end;
    }
    div {
      display: grid;
      grid-template-columns: repeat(6, minmax(0, 1fr));
      gap: var(--spacer-xs);
    }
    button {
      aspect-ratio: 1;
      padding: 0;
      border: 1px solid var(--clr-border-default);
      border-radius: var(--border-radius-md);
      background: var(--clr-surface-raised);
      color: inherit;
      font: inherit;
      font-weight: var(--font-weight-bold);
      cursor: pointer;
    }
    button:active {
      background: var(--clr-surface-pressed);
    }
    [aria-pressed='true'] {
      border-color: var(--clr-background-active-bold);
      background: var(--clr-background-active-bold);
      color: var(--clr-text-inverse-stable);
    }
  `,
})
export class SurveyStepSingleRatingComponent {
  readonly step = input.required<Extract<SurveyStep, { type: 'SINGLE_RATING' }>>();
  readonly delegate = input.required<SurveyStepDelegate>();

  /**
   * Undefined until the first tap, and not 0, because 0 is a value to choose in the default range.
   */
  protected readonly rating = signal<number | undefined>(undefined);
  protected readonly values = computed(() => {
    // Each bound falls back on its own: a step that only sets max to 5 gets 0 to 5, one without
    // values gets 0 to 10.
    const { min = 0, max = 10 } = this.step().singleRatingValues ?? {};
    // Both ends belong to the range, hence the + 1: min 1 and max 5 give a length of 5 and the
    // values 1 to 5. If max lies below min, the list is empty.
    return Array.from({ length: max - min + 1 }, (_, index) => min + index);
  });

  protected rate(singleRatingResponse: number): void {
    this.rating.set(singleRatingResponse);
    this.delegate().onSurveyStepResponse(createResponse(this.step(), { singleRatingResponse }));
  }
}
