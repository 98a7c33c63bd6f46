import { Component, booleanAttribute, computed, inject, input, linkedSignal } from '@angular/core';
import { outputFromObservable, toObservable } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { map } from 'rxjs';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { TextbookCardComponent } from '@/features/summaries/public/textbook-card.component';
import { TextbookCardLocation } from '@/features/summaries/public/textbook-card-location';
import { ListEndComponent } from '@/ui/widgets/list-end/list-end.component';
import { ListStateComponent } from '@/ui/widgets/list-state/list-state.component';
import { SearchPageStore } from '../public/search-page.store';
import { SearchTab } from '../public/search-tab';
import { NoSearchResultsComponent } from '../no-search-results/no-search-results.component';
import { TextbookSearchStore } from './textbook-search.store';

const tab = SearchTab.TEXTBOOKS;
/** All cards of a long answer at once would block the screen; the list grows when the user nears its end. */
const PORTION = 5;

@Component({
  selector: 'app-textbook-search',
  imports: [
    IonContent,
    ListEndComponent,
    ListStateComponent,
    NoSearchResultsComponent,
    TextbookCardComponent,
    TranslatePipe,
  ],
  providers: [TextbookSearchStore],
  templateUrl: './textbook-search.component.html',
  styleUrl: './textbook-search.component.css',
})
export class TextbookSearchComponent {
  protected readonly textbookSearchStore = inject(TextbookSearchStore);
  protected readonly searchText = inject(SearchPageStore).searchText;
  protected readonly TextbookCardLocation = TextbookCardLocation;

  /** Whether the user sees the tab. */
  readonly active = input(false, { transform: booleanAttribute });
  readonly resultCountChange = outputFromObservable(
    toObservable(this.textbookSearchStore.resultCount).pipe(map((count) => ({ tab, count }))),
  );
  readonly isLoading = outputFromObservable(
    toObservable(this.textbookSearchStore.isSearching).pipe(map((isLoading) => ({ tab, isLoading }))),
  );

  protected readonly shownTextbooks = computed(() => this.textbookSearchStore.textbooks().slice(0, this.shownCount()));
  protected readonly hasMore = computed(() => this.shownCount() < this.textbookSearchStore.textbooks().length);
  private readonly shownCount = linkedSignal({
    source: this.textbookSearchStore.textbooks,
    computation: () => PORTION,
  });

  constructor() {
    this.textbookSearchStore.setActive(toObservable(this.active));
  }

  protected showMore(): void {
    this.shownCount.update((count) => count + PORTION);
  }
}
