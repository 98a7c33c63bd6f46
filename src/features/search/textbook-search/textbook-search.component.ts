/*
 * Connects the textbooks tab with its store: visibility goes in, result count and loading state
 * come out, labelled with the tab. The component provides the store itself, so a new instance of
 * the tab begins with an empty one. The search text is read from the page's store.
 */
import { Component, booleanAttribute, computed, inject, input } from '@angular/core';
import { outputFromObservable, toObservable } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { map } from 'rxjs';
import { TextbookCardComponent } from '@/features/summaries/public/textbook-card.component';
import { TextbookCardLocation } from '@/features/summaries/public/textbook-card-location';
import { ListStateComponent } from '@/ui/widgets/list-state/list-state.component';
import { LongListItemDirective } from '@/ui/widgets/long-list/long-list-item.directive';
import { LongListComponent } from '@/ui/widgets/long-list/long-list.component';
import { SearchPageStore } from '../public/search-page.store';
import { SearchTab } from '../public/search-tab';
import { NoSearchResultsComponent } from '../no-search-results/no-search-results.component';
import { SearchFiltersComponent } from '../search-filters/search-filters.component';
import { TextbookSearchStore } from './textbook-search.store';

const tab = SearchTab.TEXTBOOKS;

@Component({
  selector: 'app-textbook-search',
  imports: [
    IonContent,
    ListStateComponent,
    LongListComponent,
    LongListItemDirective,
    NoSearchResultsComponent,
    SearchFiltersComponent,
    TextbookCardComponent,
  ],
  providers: [TextbookSearchStore],
  templateUrl: './textbook-search.component.html',
  styleUrl: './textbook-search.component.css',
})
export class TextbookSearchComponent {
  protected readonly textbookSearchStore = inject(TextbookSearchStore);
  protected readonly searchText = inject(SearchPageStore).searchText;
  /**
   * Templates see only members of the component, so the enum has to be one.
   */
  protected readonly TextbookCardLocation = TextbookCardLocation;

  /** Whether the user sees the tab. */
  readonly active = input(false, { transform: booleanAttribute });
  /**
   * The count is the server's total, which can exceed the number of ids, and it is undefined after
   * a failure.
   */
  readonly resultCountChange = outputFromObservable(
    toObservable(this.textbookSearchStore.resultCount).pipe(map((count) => ({ tab, count }))),
  );
  /**
   * Stays false while a search that already has its results is repeated.
   */
  readonly isLoading = outputFromObservable(
    toObservable(this.textbookSearchStore.isSearching).pipe(map((isLoading) => ({ tab, isLoading }))),
  );

  protected readonly SearchTab = SearchTab;
  protected readonly ids = computed(() => this.textbookSearchStore.textbooks().map(({ id }) => id));

  constructor() {
    // Handed over as a stream, so one call covers all later changes: true starts searching, false
    // cancels what is running. toObservable needs the injection context that the constructor
    // offers.
    this.textbookSearchStore.setActive(toObservable(this.active));
  }
}
