import { Injectable, computed, inject, signal } from '@angular/core';
import { filter } from 'rxjs';
import { ContentDestinationSelectionMode } from '@/core/analytics/tracking-source';
import { AuthStore } from '@/core/auth/auth.store';
import { FlashcardsDestinationSelectionModalService } from '@/features/studyset-creation/public/flashcards-destination-selection-modal.service';
import { Flashcard } from '@/models/flashcard';
import { FlashcardSelectionInfo } from '@/models/flashcard-selection-info';
import { SearchEventLocation, SearchTrackingService } from '../public/search-tracking.service';

/** Which of the cards that were found are to be put into a studyset together. */
@Injectable({ providedIn: 'root' })
export class FlashcardSearchSelectionService {
  private readonly flashcardsDestinationSelectionModalService = inject(FlashcardsDestinationSelectionModalService);
  private readonly searchTrackingService = inject(SearchTrackingService);

  private readonly isSelecting = signal(false);
  private readonly selection = signal<readonly FlashcardSelectionInfo[]>([]);
  /** Whether a tap selects a card in place of opening it. The page around the cards waits meanwhile. */
  readonly isInMultiSelectionMode = this.isSelecting.asReadonly();
  readonly numberOfSelectedFlashcards = computed(() => this.selection().length);
  private readonly selectedIds = computed(() => new Set(this.selection().map(({ flashcardId }) => flashcardId)));

  constructor() {
    inject(AuthStore)
      .isUserLoggedIn$.pipe(filter((isLoggedIn) => !isLoggedIn))
      .subscribe(() => this.setIsInMultiSelectionMode(false));
  }

  isFlashcardSelected(id: number): boolean {
    return this.selectedIds().has(id);
  }

  /** Without the mode nothing stays selected. */
  setIsInMultiSelectionMode(isSelecting: boolean): void {
    this.isSelecting.set(isSelecting);
    if (!isSelecting) this.selection.set([]);
  }

  /** Selects the card, or no longer. */
  onSelectionChange(flashcard: Flashcard): void {
    const isSelected = this.isFlashcardSelected(flashcard.id);
    this.selection.update((infos) =>
      isSelected
        ? infos.filter(({ flashcardId }) => flashcardId !== flashcard.id)
        : [...infos, FlashcardSelectionInfo.fromFlashcard(flashcard)],
    );
  }

  /** Lets the user choose where the selected cards go. */
  onAddFlashcardsClick(): void {
    const selectionInfos = this.selection();
    this.searchTrackingService.trackAddFlashcardToMySetClick(selectionInfos.length);
    this.flashcardsDestinationSelectionModalService
      .showModal({ mode: ContentDestinationSelectionMode.ADD, selectionInfos })
      .subscribe((result) => {
        this.setIsInMultiSelectionMode(false);
        // A studyset that was made for them reports itself
        if (result.wasMovedSuccessfully)
          this.searchTrackingService.trackAddToSetConfirmEvent(result, { location: SearchEventLocation.FLASHCARDS });
      });
  }
}
