/*
 * Shows two pieces of ready-made HTML one below the other, the correct answer and the user's own.
 * It compares nothing itself: the highlighting is already in the HTML it gets, and whether the
 * answers match comes in as a flag. That flag adds a check mark and, together with the animation
 * flag, a picture with praise.
 */
import { Component, input } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { RandomEmoteDirective } from '@/features/flashcards/public/flashcard-entry/random-emote.directive';
import { HtmlViewComponent } from '@/features/flashcards/public/flashcard-view/html-view.component';
import { EmoteSentiment } from '@/ui/kit/emotes/emote-gif';

/** The right answer and the typed one, in which the words that agree are marked. */
@Component({
  selector: 'app-flashcard-answer-compare',
  imports: [HtmlViewComponent, RandomEmoteDirective, TranslatePipe],
  template: `
    <div class="comparison">
      <h3>{{ 'FLASHCARDS.CORRECT_ANSWER' | translate }}</h3>
      <app-html-view [html]="highlightedCorrectAnswer()" />
      <hr />
      <h3>{{ 'FLASHCARDS.YOUR_ANSWER' | translate }}</h3>
      <div class="user-answer">
        <app-html-view [html]="highlightedUserAnswer()" />
        @if (isSuperMatch()) {
          <i class="app-icon-checkmark-circle-fill" aria-hidden="true"></i>
        }
      </div>
      @if (isSuperMatch() && showAnimation()) {
        <div class="praise">
          <img alt="" [appRandomEmote]="EmoteSentiment.POSITIVE" />
          <b>{{ 'FLASHCARDS.WELL_DONE' | translate }}</b>
        </div>
      }
    </div>
  `,
  styleUrl: './flashcard-answer-compare.component.css',
})
export class FlashcardAnswerCompareComponent {
  /** HTML, like the other. */
  readonly highlightedCorrectAnswer = input('');
  readonly highlightedUserAnswer = input('');
  readonly isSuperMatch = input(false);
  /**
   * Matters only for a super match: false takes away the praise but leaves the check mark.
   */
  readonly showAnimation = input(true);

  /**
   * Templates reach only members of the class, so the enum has to be one.
   */
  protected readonly EmoteSentiment = EmoteSentiment;
}
