/*
 * Puts the same card into the front and the back of a flippable card, and a tap on the content of
 * either side turns it. The turned state belongs to the inner card component, which the template
 * reaches by reference, so this class has only inputs. Both sides get the same mode and tags and
 * show no menu, while badges and ad events are switched on for the front alone.
 */
import { Component, input } from '@angular/core';
import { Flashcard } from '@/models/flashcard';
import { Tag } from '@/models/tag';
import { FlashcardContentComponent } from '../public/flashcard-view/flashcard-content.component';
import { FlashcardMode } from '../public/flashcard-view/flashcard-mode';
import {
  FlippableCardBackDirective,
  FlippableCardComponent,
  FlippableCardFrontDirective,
} from '../public/flashcard-view/flippable-card.component';

/** A card that turns with a tap. */
@Component({
  selector: 'app-flippable-flashcard',
  imports: [FlashcardContentComponent, FlippableCardBackDirective, FlippableCardComponent, FlippableCardFrontDirective],
  template: `
    <app-flippable-card #card>
      <app-flashcard-content
        appFlippableCardFront
        sendAdEvents
        showBadges
        [answerTextTranslationKey]="answerTextTranslationKey()"
        [flashcard]="currentFlashcard()"
        [mode]="mode()"
        [showMoreMenu]="false"
        [studysetTags]="subjectTags()"
        (contentClicked)="card.flip()"
      />
      <app-flashcard-content
        appFlippableCardBack
        isFlashcardBackSide
        answerTextTranslationKey=""
        [flashcard]="currentFlashcard()"
        [mode]="mode()"
        [showMoreMenu]="false"
        [studysetTags]="subjectTags()"
        (contentClicked)="card.flip()"
      />
    </app-flippable-card>
  `,
})
export class FlippableFlashcardComponent {
  readonly currentFlashcard = input.required<Flashcard>();
  readonly subjectTags = input<readonly Tag[]>([]);
  readonly mode = input.required<FlashcardMode>();
  /**
   * Reaches the front only; the back is given an empty key.
   */
  readonly answerTextTranslationKey = input.required<string>();
}
