/*
 * Draws one radio button for each rating and emits the number that is chosen. The parent owns the
 * rating and passes it back in. Focus events stop at the host, so elements around it do not hear
 * of them.
 */
import { Component, computed, input, output } from '@angular/core';
import { RadioComponent } from '@/ui/kit/radio/radio.component';

/**
 * Shared by all instances, because radio buttons of the same name in a document exclude each
 * other.
 */
let rowCount = 0;

/** A rating from 1 upwards, as a row of radio buttons. */
@Component({
  selector: 'app-survey-radio-rating',
  imports: [RadioComponent],
  template: `
    @for (value of values(); track value) {
      <input
        uiRadio
        type="radio"
        [name]="group"
        [attr.aria-label]="value"
        [checked]="value === currentRating()"
        (change)="rated.emit(value)"
      />
    }
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      justify-content: space-between;
      min-height: var(--tap-size);
    }
  `,
  host: {
    class: 'mirel-color',
    'data-color': 'teal',
    role: 'radiogroup',
    '(focusin)': '$event.stopPropagation()',
    '(focusout)': '$event.stopPropagation()',
  },
})
export class SurveyRadioRatingComponent {
  /**
   * While undefined, no button is checked.
   */
  readonly currentRating = input<number>();
  readonly maxRating = input.required<number>();
  readonly rated = output<number>();

  protected readonly group = `rating-group-${rowCount++}`;
  /**
   * A maxRating of 5 gives 1 to 5.
   */
  protected readonly values = computed(() => Array.from({ length: this.maxRating() }, (_, index) => index + 1));
}
