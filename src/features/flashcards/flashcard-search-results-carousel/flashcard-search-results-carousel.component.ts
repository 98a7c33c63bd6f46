/*
 * Shows search results side by side in a scrolling row and derives the current card from the
 * scroll position. The page takes its start index from the navigation state and its cards from the
 * search store, and without either it goes back to the search. After the first render it scrolls
 * to the start card. From then on each change of card checks whether the next page of results is
 * due, so the row grows while it is being looked through.
 */
import { Component, ElementRef, afterNextRender, computed, inject, signal, viewChild } from '@angular/core';
import { Router } from '@angular/router';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { FlashcardSearchStore } from '@/features/search/public/flashcard-search.store';
import { SearchTab } from '@/features/search/public/search-tab';
import { SearchEventLocation, SearchTrackingService } from '@/features/search/public/search-tracking.service';
import { FlashcardSearchDetailsState, NavigationService } from '@/session/navigation.service';
import { ProgressBarComponent } from '@/ui/kit/progress-bar/progress-bar.component';
import { FlashcardMode } from '../public/flashcard-view/flashcard-mode';
import { FlashcardDetailsActionsComponent } from './flashcard-details-actions.component';
import { FlippableFlashcardComponent } from './flippable-flashcard.component';

/** With fewer cards after the current one, more are loaded. */
const FlashcardSearchNextPageThreshold = 5;

/** The flashcards that a search has found, one at a time. */
@Component({
  selector: 'app-flashcard-search-results-carousel',
  imports: [
    FlashcardDetailsActionsComponent,
    FlippableFlashcardComponent,
    IonBackButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonToolbar,
    ProgressBarComponent,
    TranslatePipe,
  ],
  templateUrl: './flashcard-search-results-carousel.component.html',
  styleUrl: './flashcard-search-results-carousel.component.css',
})
export class FlashcardSearchResultsCarouselComponent {
  protected readonly searchTrackingService = inject(SearchTrackingService);
  private readonly flashcardSearchStore = inject(FlashcardSearchStore);
  private readonly carousel = viewChild.required<ElementRef<HTMLElement>>('carousel');
  /**
   * Must be read while the component is being created, because the router forgets the current
   * navigation once it has ended.
   */
  private readonly openedWith = inject(Router).currentNavigation()?.extras.state as
    FlashcardSearchDetailsState | undefined;

  protected readonly FlashcardMode = FlashcardMode;
  protected readonly flashcards = this.flashcardSearchStore.flashcards;
  protected readonly currentFlashcardIndex = signal(this.openedWith?.flashcardIndex ?? 0);
  /**
   * Undefined when the index has no card, as with an empty result.
   */
  protected readonly currentFlashcard = computed(() => this.flashcards()[this.currentFlashcardIndex()]);
  /** Only who has come to the last card waits for the next ones. */
  protected readonly showLoadingAnimation = computed(
    () => this.flashcardSearchStore.isLoading() && this.currentFlashcardIndex() === this.flashcards().length - 1,
  );

  constructor() {
    // The browser remembers after a reload what the page was opened with, but the results are gone
    if (!this.openedWith || !this.flashcards().length) {
      inject(LoggerService).error('No navigation options found. Redirect back to Search.');
      void inject(NavigationService).navigateToSearch();
      // Leaves before the render callback is registered, which would otherwise scroll and load on
      // a page about to be left.
      return;
    }
    // Distances can be measured only once the cards are in the DOM. With a distance of 320 px,
    // index 3 scrolls to 960.
    afterNextRender(() => {
      this.carousel().nativeElement.scrollLeft = this.currentFlashcardIndex() * this.slideDistance();
      this.loadMoreIfNecessary();
    });
  }

  /** Others are drawn when they come closer. */
  protected isNear(index: number): boolean {
    // At index 4 this holds for cards 3, 4 and 5, so both neighbours are ready before a swipe
    // reaches them.
    return Math.abs(index - this.currentFlashcardIndex()) <= 1;
  }

  protected onScroll(): void {
    // Rounding picks the nearer card: with 320 px between cards, 400 px gives 1.25 and card 1, and
    // 500 px gives 1.56 and card 2.
    const index = Math.round(this.carousel().nativeElement.scrollLeft / this.slideDistance());
    // A single swipe fires many scroll events, and only those that reach another card go on.
    if (index === this.currentFlashcardIndex()) return;
    this.currentFlashcardIndex.set(index);
    this.loadMoreIfNecessary();
  }

  protected onGoToSet(): void {
    this.searchTrackingService.trackSearchResultClick({
      searchTab: SearchTab.FLASHCARDS,
      location: SearchEventLocation.FLASHCARD_SEARCH_RESULTS,
      searchText: this.openedWith?.searchText,
    });
  }

  /** In px, from one card to the next. */
  private slideDistance(): number {
    const [first, second] = this.carousel().nativeElement.children as unknown as HTMLElement[];
    // The difference of the offsets includes the gap between cards, which a card's width would
    // leave out. With fewer than two cards there is nothing to measure, and 1 keeps the division
    // in onScroll valid.
    return first && second ? second.offsetLeft - first.offsetLeft : 1;
  }

  private loadMoreIfNecessary(): void {
    // Of 20 cards, index 14 leaves 5 and loads nothing, while index 15 leaves 4 and asks for more.
    const remaining = this.flashcards().length - (this.currentFlashcardIndex() + 1);
    // The loading check keeps quick swiping from asking for a page while one is still on its way.
    if (remaining < FlashcardSearchNextPageThreshold && !this.flashcardSearchStore.isLoading())
      this.flashcardSearchStore.loadNextPage();
  }
}
