import { Injectable, signal } from '@angular/core';

/** Which of the cards that were found are to be put into a studyset together. */
@Injectable({ providedIn: 'root' })
export class FlashcardSearchSelectionService {
  private readonly isSelecting = signal(false);
  /** Whether a tap selects a card in place of opening it. The page around the cards waits meanwhile. */
  readonly isInMultiSelectionMode = this.isSelecting.asReadonly();

  setIsInMultiSelectionMode(isSelecting: boolean): void {
    this.isSelecting.set(isSelecting);
  }
}
