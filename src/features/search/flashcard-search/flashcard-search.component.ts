/*
 * Connects the flashcard results of the search with the user's actions on them. The store does the
 * searching, is told whether this tab is active, and its result count and loading state go out to
 * the parent as events. A selected card leads to its details, unless the multi-selection is on,
 * which a long press starts and the back button or a cancel ends. The store and the selection
 * service are provided in root and outlive this component, so what is set on them here has to be
 * reset here, too.
 */
import {
  Component,
  DestroyRef,
  booleanAttribute,
  computed,
  effect,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { outputFromObservable, toObservable } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { map } from 'rxjs';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { Flashcard } from '@/models/flashcard';
import { NavigationService } from '@/session/navigation.service';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { goBackWithBackButton } from '@/ui/overlays/overlay-back-button';
import { ListEndComponent } from '@/ui/widgets/list-end/list-end.component';
import { ListStateComponent } from '@/ui/widgets/list-state/list-state.component';
import { LongListItemDirective } from '@/ui/widgets/long-list/long-list-item.directive';
import { LongListComponent } from '@/ui/widgets/long-list/long-list.component';
import { NoSearchResultsComponent } from '../no-search-results/no-search-results.component';
import { FlashcardSearchStore } from '../public/flashcard-search.store';
import { SearchTab } from '../public/search-tab';
import { SearchEventLocation, SearchTrackingService } from '../public/search-tracking.service';
import { SearchFiltersComponent } from '../search-filters/search-filters.component';
import { FlashcardSearchMultiselectInfoComponent } from './flashcard-search-multiselect-info.component';
import { FlashcardSearchResultCardComponent } from './flashcard-search-result-card.component';
import { FlashcardSearchSelectionService } from './flashcard-search-selection.service';
import { LongPressDirective } from './long-press.directive';

/**
 * Goes out with each event, so that a parent listening to several tabs can tell them apart.
 */
const tab = SearchTab.FLASHCARDS;

@Component({
  selector: 'app-flashcard-search',
  imports: [
    ButtonComponent,
    FlashcardSearchMultiselectInfoComponent,
    FlashcardSearchResultCardComponent,
    IconButtonComponent,
    IonContent,
    ListEndComponent,
    ListStateComponent,
    LongListComponent,
    LongListItemDirective,
    LongPressDirective,
    NoSearchResultsComponent,
    SearchFiltersComponent,
    TranslatePipe,
  ],
  templateUrl: './flashcard-search.component.html',
  styleUrl: './flashcard-search.component.css',
})
export class FlashcardSearchComponent {
  protected readonly store = inject(FlashcardSearchStore);
  protected readonly selection = inject(FlashcardSearchSelectionService);
  private readonly browserStorageService = inject(BrowserStorageService);
  private readonly navigationService = inject(NavigationService);
  private readonly searchTrackingService = inject(SearchTrackingService);
  private readonly content = viewChild.required(IonContent);

  /** Whether the user sees the tab. */
  readonly active = input(false, { transform: booleanAttribute });
  /**
   * The signal is watched by an effect, so the present count is sent at the start, and of several
   * changes in a row only the last one goes out.
   */
  readonly resultCountChange = outputFromObservable(
    toObservable(this.store.resultCount).pipe(map((count) => ({ tab, count }))),
  );
  readonly isLoading = outputFromObservable(
    toObservable(this.store.isSearching).pipe(map((isLoading) => ({ tab, isLoading }))),
  );

  protected readonly SearchTab = SearchTab;
  protected readonly searchText = computed(() => this.store.params().searchText);
  protected readonly ids = computed(() => this.store.flashcards().map(({ id }) => id));
  /**
   * Storage is read once, when the component is created. Later changes have to go through the
   * signal, which does not watch the storage.
   */
  protected readonly isHintDue = signal(
    !this.browserStorageService.getItemLocalStorage(AppStorageKey.FLASHCARD_SEARCH_LONG_PRESS),
  );

  constructor() {
    // Runs at the start as well, so the store learns of an inactive tab, too.
    effect(() => this.store.setIsActive(this.active()));
    // When the connection is back, the view is built anew and searches again
    inject(DestroyRef).onDestroy(() => this.store.setIsActive(false));
    // Reacts to the end of a search: the new results are to be read from the top, not from where
    // the old list was left. The 0 makes it a jump without animation.
    effect(() => {
      if (!this.store.isSearching()) void this.content().scrollToTop(0);
    });
    goBackWithBackButton(() => {
      // Has to be read before cancelling, which turns the mode off: read afterwards, it would be
      // false each time. The handler thus returns true exactly when it has ended a selection, and
      // false when there was none to end.
      const isSelecting = this.selection.isInMultiSelectionMode();
      if (isSelecting) this.onCancelMultiselect();
      return isSelecting;
    });
  }

  protected onFlashcardSelected(flashcard: Flashcard, index: number): void {
    // In this mode a tap changes the selection, which the card reports separately, so it must
    // neither navigate nor count as a click on a result.
    if (this.selection.isInMultiSelectionMode()) return;
    const searchText = this.searchText();
    this.searchTrackingService.trackSearchResultClick({
      listIndex: index,
      searchText,
      searchTab: tab,
      location: SearchEventLocation.FLASHCARDS,
    });
    void this.navigationService.navigateToFlashcardSearchDetails({
      flashcard,
      flashcardIndex: index,
      listIndex: index,
      searchText,
    });
  }

  /**
   * Only turns the mode on. The pressed card itself is not selected here.
   */
  protected onLongPress(): void {
    this.selection.setIsInMultiSelectionMode(true);
    this.searchTrackingService.trackFlashcardMultiselectOpen();
    // Who has done it need not be told
    this.onCloseMultiselectInfo();
  }
  /**
   * Turning the mode off also empties the selection. The event is tracked here and not in the
   * service, so a selection that ends by logout or after adding the cards does not count as closed
   * by the user.
   */
  protected onCancelMultiselect(): void {
    this.selection.setIsInMultiSelectionMode(false);
    this.searchTrackingService.trackFlashcardMultiselectClose();
  }
  protected onCloseMultiselectInfo(): void {
    // The storage keeps the hint away on later visits, the signal takes it away now. Both are
    // needed.
    this.browserStorageService.setItemLocalStorage(AppStorageKey.FLASHCARD_SEARCH_LONG_PRESS, true);
    this.isHintDue.set(false);
  }
}
