import { Component, input } from '@angular/core';
import { Flashcard } from '@/models/flashcard';
import { NumberWithUnitsPipe } from '@/ui/widgets/number-with-units.pipe';

/** How many cards the studyset has that a card was found in, and how many people learn with it. */
@Component({
  selector: 'app-flashcard-studyset-counts',
  imports: [NumberWithUnitsPipe],
  template: `
    @if (flashcard().originalStudysetFlashcardCount; as count) {
      <span><i class="app-icon-flashcards" aria-hidden="true"></i>{{ count | numberWithUnits }}</span>
    }
    @if (flashcard().originalStudysetConsumerCount; as count) {
      <span><i class="app-icon-group" aria-hidden="true"></i>{{ count | numberWithUnits }}</span>
    }
  `,
  styles: `
    :host,
    span {
      display: flex;
      align-items: center;
      gap: var(--spacer-xs);
    }
    :host {
      gap: var(--spacer-md);
    }
  `,
})
export class FlashcardStudysetCountsComponent {
  readonly flashcard = input.required<Flashcard>();
}
