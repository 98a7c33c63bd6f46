/*
 * Sets up the celebration that getScreen picks after a review when repetitionCount is not above 0.
 * It keeps the inherited LEARN as next action, so going on from here starts learning, not another
 * review.
 */
import { Component, computed } from '@angular/core';
import { CelebrationScreenBaseComponent, CelebrationScreenParts } from './celebration-screen-base.component';

/** After a review that has left no card due. */
@Component({
  selector: 'app-celebration-screen-learn-modal',
  imports: [CelebrationScreenParts],
  templateUrl: './celebration-screen.component.html',
})
export class CelebrationScreenReviewCompleteComponent extends CelebrationScreenBaseComponent {
  protected readonly headingKey = 'CELEBRATION_SCREEN.REVIEW_COMPLETE';
  protected readonly imageSrc = 'assets/illustrations/svgs/sr-success.svg';
  protected readonly source = 'celebration_screen_review_complete';
  /**
   * Constant, unlike in the learn screen, where it depends on the studyset.
   */
  protected override readonly hasMoreConfetti = computed(() => true);
}
