/*
 * Sets up the celebration after learning: it turns on the progress number, keeps the inherited
 * LEARN as next action and leaves all behaviour to the base class.
 */
import { Component, computed } from '@angular/core';
import { EmoteGif } from '@/ui/kit/emotes/emote-gif';
import { CelebrationScreenBaseComponent, CelebrationScreenParts } from './celebration-screen-base.component';

/** After a session with new cards. */
@Component({
  selector: 'app-celebration-screen-learn-modal',
  imports: [CelebrationScreenParts],
  templateUrl: './celebration-screen.component.html',
})
export class CelebrationScreenLearnComponent extends CelebrationScreenBaseComponent {
  protected readonly headingKey = 'CELEBRATION_SCREEN.INTRO_MESSAGE';
  protected readonly imageSrc = EmoteGif.CLAPPING_HANDS;
  protected readonly source = 'celebration_screen_learn_session';
  protected override readonly showsProgressNumber = true;
  /**
   * Exactly 0 unlearned cards bring more confetti. A missing studyset gives undefined, which does
   * not count as 0.
   */
  protected override readonly hasMoreConfetti = computed(() => this.studyset()?.unlearnedCount === 0);
}
