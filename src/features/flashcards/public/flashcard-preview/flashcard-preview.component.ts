/*
 * Shows one card of a list with the searched words marked, and lets a long one be opened to full
 * length. Question and answers are derived from the card and the search text, so a change of
 * either marks them anew. Whether the card is expanded is kept in a local signal and, where an
 * `ExpandedFlashcards` is provided, also there under the card's id. A toggle writes to both and
 * then reports to analytics.
 */
import { Component, computed, inject, input, linkedSignal, output, signal } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { Flashcard, FlashcardEntry } from '@/models/flashcard';
import { FlashcardType, getFlashcardType } from '@/models/flashcard-type';
import { AnalyticsService } from '@/session/analytics.service';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { SizeObserverDirective } from '@/ui/widgets/size-observer.directive';
import { FlashcardEntryViewComponent } from '../flashcard-entry/flashcard-entry-view.component';
import { MultipleChoiceFlashcardOptionComponent } from '../flashcard-entry/multiple-choice-flashcard-option.component';
import { ExpandedFlashcards } from './expanded-flashcards';
import { highlightWords } from './highlight-words';

/** Question and answer of a card in a list. What is longer than `--flashcard-preview-max-height` fades out. */
@Component({
  selector: 'app-flashcard-preview',
  imports: [
    ButtonComponent,
    FlashcardEntryViewComponent,
    MultipleChoiceFlashcardOptionComponent,
    SizeObserverDirective,
    TranslatePipe,
  ],
  templateUrl: './flashcard-preview.component.html',
  styleUrl: './flashcard-preview.component.css',
  host: { '[class.expanded]': 'isExpanded()' },
})
export class FlashcardPreviewComponent {
  readonly flashcard = input<Flashcard>();
  /** Words that were searched for. */
  readonly highlight = input('');
  /** Offers to show all of a long card. */
  readonly showOverflowRevealer = input(false);
  readonly togglePreviewClick = output();

  private readonly analyticsService = inject(AnalyticsService);

  protected readonly isMultipleChoice = computed(
    () => getFlashcardType(this.flashcard()) === FlashcardType.MULTIPLE_CHOICE,
  );
  protected readonly question = computed(() => this.highlightEntry(this.flashcard()?.questionFlashcardEntry));
  /**
   * A multiple choice card shows all its options, any other card just its first answer. Without a
   * card the list is empty.
   */
  protected readonly answers = computed(() => {
    const answers = this.flashcard()?.answerFlashcardEntries ?? [];
    return (this.isMultipleChoice() ? answers : answers.slice(0, 1)).map((entry) => this.highlightEntry(entry)!);
  });

  private readonly expandedFlashcards = inject(ExpandedFlashcards, { optional: true });
  /**
   * Starts from what is remembered for the card and can still be written by `toggle()`. Another
   * card in the same component discards the local value and looks up its own. Without a card the
   * id counts as 0.
   */
  protected readonly isExpanded = linkedSignal(() => !!this.expandedFlashcards?.has(this.flashcard()?.id ?? 0));
  protected readonly isQuestionOverflown = signal(false);
  protected readonly isAnswerOverflown = signal(false);
  /**
   * An expanded card keeps the button even if nothing overflows any more, or it could not be
   * collapsed again.
   */
  protected readonly isRevealerVisible = computed(
    () => this.showOverflowRevealer() && (this.isExpanded() || this.isQuestionOverflown() || this.isAnswerOverflown()),
  );

  protected toggle(event: Event): void {
    // Around it a tap would open the card
    event.stopPropagation();
    this.togglePreviewClick.emit();
    // Flipped before the lines below, which read the new state: a card that was closed is added
    // and reported as expanded.
    this.isExpanded.update((isExpanded) => !isExpanded);
    const { id = 0 } = this.flashcard() ?? {};
    if (this.isExpanded()) this.expandedFlashcards?.add(id);
    else this.expandedFlashcards?.delete(id);
    const action = this.isExpanded() ? 'flashcard_preview_expand_card' : 'flashcard_preview_collapse_card';
    this.analyticsService.trackEvent({ action });
  }

  private highlightEntry(entry: FlashcardEntry | undefined): FlashcardEntry | undefined {
    // A copy, so that the marks do not get into the card itself.
    return entry && { ...entry, text: highlightWords(entry.text, this.highlight()) };
  }
}
