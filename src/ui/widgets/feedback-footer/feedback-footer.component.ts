/*
 * Shows a row of rating buttons between two slots for other content. The list of ratings is built
 * once when the component starts, and each button takes its colour, text and icon from its item. A
 * tap only emits the state of that item; which button looks selected follows from the input, so
 * the mark moves when the parent passes the new rating back.
 */
import { Component, OnInit, booleanAttribute, input, output } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { FeedbackState } from '@/models/feedback-state';
import { FeedbackStateItem, getFeedbackStateItems } from '../feedback-states/feedback-state-items';
import { RatingButtonComponent } from './rating-button.component';

/** The row in which a learner rates what is on screen. The screen keeps the rating. */
@Component({
  selector: 'app-feedback-footer',
  imports: [RatingButtonComponent, TranslatePipe],
  template: `
    <ng-content select="[before-feedback]" />
    <div class="rating-buttons" data-cy="feedback-footer-rating-buttons">
      @for (item of items; track item.state) {
        <app-rating-button
          data-cy="feedback-footer-rating-option"
          [style]="item.color"
          [label]="item.translationKey | translate"
          [icon]="item.iconName"
          [isSelected]="item.state === currentFeedbackState()"
          [disabled]="disabled()"
          (buttonClick)="feedback.emit(item.state)"
        />
      }
    </div>
    <ng-content select="[after-feedback]" />
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
    }
    .rating-buttons {
      display: flex;
      flex: 1;
      justify-content: center;
      gap: var(--spacer-sm);
      min-width: 0;
    }
    /* Narrower only where four of them find no room */
    app-rating-button {
      flex: 1 1 80px;
      max-width: 120px;
    }
  `,
})
export class FeedbackFooterComponent implements OnInit {
  /**
   * Null, undefined or a state without a button in the row leaves every button unselected.
   */
  readonly currentFeedbackState = input<FeedbackState | null>();
  /** Read once, at the start, like the text below. */
  readonly showTrashButton = input(true, { transform: booleanAttribute });
  /** Another text for the best rating. */
  readonly feedbackGoodTranslationKey = input<string>();
  /**
   * Reaches the rating buttons only; what stands in the two slots has to be disabled by the
   * parent.
   */
  readonly disabled = input(false, { transform: booleanAttribute });
  /**
   * Also emits when the rating that is already selected is tapped again.
   */
  readonly feedback = output<FeedbackState>();

  /**
   * Empty until `ngOnInit` has run, which is before the template first reads it.
   */
  protected items: readonly FeedbackStateItem[] = [];

  /**
   * Not in the constructor, where the inputs do not have the parent's values yet.
   */
  ngOnInit(): void {
    this.items = getFeedbackStateItems({
      excludedItems: [FeedbackState.UNRATED, ...(this.showTrashButton() ? [] : [FeedbackState.HIDDEN])],
      useFooterTexts: true,
      feedbackGoodTranslationKey: this.feedbackGoodTranslationKey(),
    });
  }
}
