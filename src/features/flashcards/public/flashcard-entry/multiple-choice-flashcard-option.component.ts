import { Component, computed, input, linkedSignal, output } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { FlashcardEntry } from '@/models/flashcard';
import { FlashcardEntryViewComponent } from './flashcard-entry-view.component';

const Letters = 'ABCDEF';

/** One answer to choose from. It can be chosen once, and then tells at once whether it was right. */
@Component({
  selector: 'app-multiple-choice-flashcard-option',
  imports: [FlashcardEntryViewComponent, TranslatePipe],
  templateUrl: './multiple-choice-flashcard-option.component.html',
  styleUrl: './multiple-choice-flashcard-option.component.css',
})
export class MultipleChoiceFlashcardOptionComponent {
  /** A new object for every time that the card is shown, or the choice stays. */
  readonly answerEntry = input.required<FlashcardEntry>();
  readonly index = input(0);
  readonly showSolution = input(false);
  readonly selected = output();

  protected readonly isSelected = linkedSignal<{ entry: FlashcardEntry; showSolution: boolean }, boolean>({
    source: () => ({ entry: this.answerEntry(), showSolution: this.showSolution() }),
    computation: ({ entry, showSolution }, previous) =>
      showSolution && entry === previous?.source.entry && previous.value,
  });
  protected readonly isRevealed = computed(() => this.showSolution() || this.isSelected());
  protected readonly letter = computed(() => Letters[this.index()]);

  protected select(event: Event): void {
    // Around it a tap would turn the card
    event.stopPropagation();
    if (this.isRevealed()) return;
    this.isSelected.set(true);
    this.selected.emit();
  }
}
