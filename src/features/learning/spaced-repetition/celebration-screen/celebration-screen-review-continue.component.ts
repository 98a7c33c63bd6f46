/*
 * Sets up the celebration that getScreen picks after a review while repetitionCount is above 0,
 * for example 5. Going on starts another review.
 */
import { Component } from '@angular/core';
import { EmoteGif } from '@/ui/kit/emotes/emote-gif';
import { CelebrationAction } from '../../public/learning.types';
import { CelebrationScreenBaseComponent, CelebrationScreenParts } from './celebration-screen-base.component';

/** After a review while more cards are due. */
@Component({
  selector: 'app-celebration-screen-learn-modal',
  imports: [CelebrationScreenParts],
  templateUrl: './celebration-screen.component.html',
})
export class CelebrationScreenReviewContinueComponent extends CelebrationScreenBaseComponent {
  protected readonly headingKey = 'CELEBRATION_SCREEN.CHUNK_COMPLETE';
  protected readonly imageSrc = EmoteGif.FLEXED_BICEPS;
  protected readonly source = 'celebration_screen_review_session';
  /**
   * Goes both into the result of the modal and into the tracked mode, so it must fit the label in
   * actionKey.
   */
  protected override readonly nextAction = CelebrationAction.REVIEW;
  protected override readonly actionKey = 'CELEBRATION_SCREEN.CONTINUE';
}
