/*
 * Shows a numbered heading and a rating from one to five for each statement of the step, and keeps
 * the ratings in one signal. A tap goes through rate, which stores it and hands the delegate a
 * response once no statement is left without a rating. Later changes send the whole set again.
 */
import { Component, input, signal } from '@angular/core';
import { SurveyStep } from '@/core/bus/survey';
import { SurveyStepDelegate, createResponse } from '../survey-step-delegate';
import { SurveyRadioRatingComponent } from './survey-radio-rating.component';

/** Statements that the user agrees with, or not. */
@Component({
  selector: 'app-survey-step-multiple-ratings',
  imports: [SurveyRadioRatingComponent],
  template: `
    @for (name of step().scaleNames; track name) {
      <section>
        <h3>{{ $index + 1 }}. {{ name }}</h3>
        <app-survey-radio-rating
          [attr.aria-label]="name"
          [currentRating]="ratings()[name]"
          [maxRating]="5"
          (rated)="rate(name, $event)"
        />
        @if (step().lowRatingHint && step().highRatingHint) {
          <p>
            <small>{{ step().lowRatingHint }}</small>
            <small>{{ step().highRatingHint }}</small>
          </p>
        }
      </section>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--spacer-xl);
      max-width: 48rem;
    }
    h3 {
      margin-bottom: var(--spacer-sm);
      font-size: var(--font-size-body-normal);
    }
    p {
      display: flex;
      justify-content: space-between;
      gap: var(--spacer-md);
    }
    small {
      color: var(--clr-text-subtle);
      font-size: var(--font-size-caption);
    }
  `,
})
export class SurveyStepMultipleRatingsComponent {
  readonly step = input.required<Extract<SurveyStep, { type: 'MULTIPLE_RATINGS' }>>();
  readonly delegate = input.required<SurveyStepDelegate>();

  /** By statement. */
  protected readonly ratings = signal<Readonly<Record<string, number>>>({});

  protected rate(statement: string, rating: number): void {
    // A new object each time: a signal compares by identity, so a changed old object would not
    // update the view.
    this.ratings.update((ratings) => ({ ...ratings, [statement]: rating }));
    const ratings = this.ratings();
    const { scaleNames } = this.step();
    // The modal takes a response of this type as complete, so nothing may be sent before. With
    // three statements, ratings for two of them send nothing, and the third sends all.
    if (!scaleNames.every((name) => ratings[name])) return;
    // Follows the order of the statements, not that of the taps.
    const multipleRatingsResponse = scaleNames.map((name) => ({ name, value: ratings[name]! }));
    this.delegate().onSurveyStepResponse(createResponse(this.step(), { multipleRatingsResponse }));
  }
}
