/*
 * Shows the feedback footer in three forms and a single rating button. The first footer writes the
 * chosen rating to a signal and reads it back, and the disabled footer reads the same signal, so a
 * choice in the first also changes what the disabled one displays.
 */
import { Component, signal } from '@angular/core';
import { FeedbackState } from '@/models/feedback-state';
import { FeedbackFooterComponent } from '@/ui/widgets/feedback-footer/feedback-footer.component';
import { RatingButtonComponent } from '@/ui/widgets/feedback-footer/rating-button.component';
import { ExampleComponent } from '../example.component';

/**
 * The second footer is bound to no rating; it shows a different text for the good rating, no trash
 * button, and projected buttons before and after the feedback.
 */
@Component({
  selector: 'app-feedback-footer-example',
  imports: [ExampleComponent, FeedbackFooterComponent, RatingButtonComponent],
  template: `
    <app-example
      name="Feedback footer"
      usage='<app-feedback-footer [currentFeedbackState]="rating()" (feedback)="rating.set($event)" />'
    >
      <app-feedback-footer
        data-cy="feedback-footer"
        [currentFeedbackState]="rating()"
        (feedback)="rating.set($event)"
      />
      <app-feedback-footer feedbackGoodTranslationKey="EXERCISE.SOLVED" [showTrashButton]="false">
        <button before-feedback class="ui-icon-button" type="button" aria-label="Back">
          <i class="app-icon-chevron-back" aria-hidden="true"></i>
        </button>
        <button after-feedback class="ui-icon-button" type="button" aria-label="Forward">
          <i class="app-icon-chevron-forward" aria-hidden="true"></i>
        </button>
      </app-feedback-footer>
      <app-feedback-footer disabled [currentFeedbackState]="rating()" />
      <app-rating-button isSelected [style]="'blue'" icon="app-icon-smiley-very-well" label="Perfect" />
    </app-example>
  `,
  styles: `
    app-feedback-footer {
      justify-self: stretch;
    }
  `,
})
export class FeedbackFooterExample {
  /**
   * Starts with GOOD, so both bound footers have a selection from the beginning. The explicit type
   * keeps the signal open to the other states that the footer may emit.
   */
  protected readonly rating = signal<FeedbackState>(FeedbackState.GOOD);
}
