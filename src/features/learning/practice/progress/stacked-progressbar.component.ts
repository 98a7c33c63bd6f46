/*
 * Draws one coloured strip per rating inside a bar whose uncovered remainder shows the background.
 */
import { Component, computed, input } from '@angular/core';
import { FeedbackStateColorVariables } from '@/models/feedback-state';
import { FeedbackStateProgressItem, toPercent } from './learning-progress';

/** How many cards have which rating. What stays free has none. */
@Component({
  selector: 'app-stacked-progressbar',
  template: `
    @for (part of parts(); track part.feedbackState) {
      <div [style.background]="part.color" [style.width.%]="part.percentValue"></div>
    }
  `,
  styles: `
    :host {
      display: flex;
      overflow: hidden;
      height: 8px;
      border-radius: var(--border-radius-max);
      background: var(--clr-background-neutral-subtler);
    }
    div {
      transition: width 0.5s;
    }
  `,
  host: { 'aria-hidden': 'true' },
})
export class StackedProgressbarComponent {
  /**
   * Each feedback state may occur once, because the template tracks the strips by it. The order
   * here is the order of the strips.
   */
  readonly values = input<readonly FeedbackStateProgressItem[]>([]);
  /**
   * While it is missing, the shares are worked out with a total of 0.
   */
  readonly overallCount = input<number>();

  /**
   * Recomputed when either input changes. A tracked strip keeps its element, so a new width slides
   * in by the transition.
   */
  protected readonly parts = computed(() =>
    this.values().map(({ feedbackState, count }) => ({
      feedbackState,
      color: `var(${FeedbackStateColorVariables[feedbackState]})`,
      percentValue: toPercent(count, this.overallCount() ?? 0),
    })),
  );
}
