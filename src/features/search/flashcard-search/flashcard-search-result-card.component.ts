/*
 * Renders a found flashcard as a preview with badges, the name of its studyset and that studyset's
 * counts, and reports taps that should change its selection. The card never changes its own
 * selection: it emits the flashcard, and the parent answers through the isSelected input. A
 * pointer press is noted when it goes down and judged at the click that follows, so that a press
 * which only just started the selection does not also toggle the card.
 */
import { Component, booleanAttribute, computed, input, output } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { htmlToText } from '@/core/util/html';
import { FlashcardSearchBadgesComponent } from '@/features/flashcards/public/flashcard-badges/flashcard-search-badges.component';
import { FlashcardPreviewCardComponent } from '@/features/flashcards/public/flashcard-preview/flashcard-preview-card.component';
import { Flashcard } from '@/models/flashcard';
import { CardSelectionIndicatorComponent } from '@/ui/kit/card-selection-indicator/card-selection-indicator.component';
import { FlashcardStudysetCountsComponent } from '../public/flashcard-studyset-counts.component';

/** A flashcard that was found, and where it comes from. */
@Component({
  selector: 'app-flashcard-search-result-card',
  imports: [
    CardSelectionIndicatorComponent,
    FlashcardPreviewCardComponent,
    FlashcardSearchBadgesComponent,
    FlashcardStudysetCountsComponent,
    TranslatePipe,
  ],
  template: `
    <app-flashcard-preview-card
      data-cy="search-result-flashcard"
      [flashcard]="flashcard()"
      [searchInput]="searchText()"
    >
      <!-- For those who do not tap. The click reaches the card -->
      <button pre class="visually-hidden" type="button" [attr.aria-pressed]="selectable() ? isSelected() : null">
        {{ name() }}
      </button>
      <app-flashcard-search-badges pre [flashcard]="flashcard()" />
      @if (selectable()) {
        <ui-card-selection-indicator context aria-hidden="true" tabindex="-1" [checked]="isSelected()" />
      }
      <div footer class="origin">
        <span class="one-liner">
          {{ 'FLASHCARD_SEARCH.PREVIEW_CARD.FROM' | translate }} <b>{{ flashcard().originalStudysetName }}</b>
        </span>
        <app-flashcard-studyset-counts [flashcard]="flashcard()" />
      </div>
    </app-flashcard-preview-card>
  `,
  styleUrl: './flashcard-search-result-card.component.css',
  host: { '(pointerdown)': 'wasSelectable = selectable()', '(click)': 'onClick($event)' },
})
export class FlashcardSearchResultCardComponent {
  readonly flashcard = input.required<Flashcard>();
  readonly searchText = input('');
  /** Whether a tap selects the card. */
  readonly selectable = input(false, { transform: booleanAttribute });
  /**
   * Shown only while the card is selectable, by the indicator and by the pressed state of the
   * hidden button.
   */
  readonly isSelected = input(false, { transform: booleanAttribute });
  /** The user wants it to be selected, or no longer. */
  readonly selectionChange = output<Flashcard>();

  /**
   * The question is HTML, while the hidden button needs plain text as its label. A question
   * without text gives an empty one.
   */
  protected readonly name = computed(() => htmlToText(this.flashcard().questionFlashcardEntry.text ?? ''));
  /** When the finger went down: the long press after which cards can be selected ends with a click, too. */
  protected wasSelectable = false;

  protected onClick({ detail }: MouseEvent): void {
    // Browsers count the clicks of a pointer in detail, 1 for a single tap, and leave it at 0 for
    // a click made with a key.
    const hasPointer = detail > 0;
    // A long press that starts the selection goes down with wasSelectable false and clicks with
    // selectable true, so nothing is emitted. The next tap finds both true and emits. A key press
    // sends no pointerdown, so wasSelectable may be out of date and is not asked.
    if (this.selectable() && (this.wasSelectable || !hasPointer)) this.selectionChange.emit(this.flashcard());
  }
}
