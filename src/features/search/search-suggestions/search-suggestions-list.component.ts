/*
 * Lists the options of a SearchSuggestionsStore that is created with this component and destroyed
 * with it. The text comes from the shared SearchPageStore, so this list and the search field need
 * no binding between them. A choice is tracked here and then passed to the parent, which does the
 * searching; removing an earlier search stays within the list's own store.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { LocalizedPropertyPipe } from '@/core/i18n/localized-property.pipe';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { AnalyticsService } from '@/session/analytics.service';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { ColoredIconLabelComponent } from '@/ui/kit/colored-icon-label/colored-icon-label.component';
import { MaintopicBadgeComponent } from '@/ui/widgets/studyset-badges/maintopic-badge.component';
import { SearchBarOption, SearchBarOptionType } from '../public/search-bar-option';
import { SearchPageStore } from '../public/search-page.store';
import { SearchTab, SearchTabTrackingNames } from '../public/search-tab';
import { HighlightedTextComponent } from './highlighted-text.component';
import { SearchSuggestionsStore } from './search-suggestions.store';

/** What the user may want to search for, while the text is not finished. */
@Component({
  selector: 'app-search-suggestions-list',
  imports: [
    ColoredIconLabelComponent,
    HighlightedTextComponent,
    IconButtonComponent,
    IonContent,
    LocalizedPropertyPipe,
    MaintopicBadgeComponent,
    TranslatePipe,
  ],
  providers: [SearchSuggestionsStore],
  templateUrl: './search-suggestions-list.component.html',
  styleUrl: './search-suggestions-list.component.css',
})
export class SearchSuggestionsListComponent {
  readonly currentTab = input<SearchTab>();
  readonly itemSelected = output<SearchBarOption>();

  private readonly analyticsService = inject(AnalyticsService);
  private readonly searchSuggestionsStore = inject(SearchSuggestionsStore);

  protected readonly SearchBarOptionType = SearchBarOptionType;
  protected readonly searchText = inject(SearchPageStore).suggestionSearchText;
  protected readonly options = this.searchSuggestionsStore.searchBarOptions;
  /**
   * Tracking wants a string, so an unknown tab becomes an empty one. Comparing with undefined
   * keeps a tab with a falsy value from being taken for unknown.
   */
  private readonly tabName = computed(() => {
    const tab = this.currentTab();
    return tab === undefined ? '' : SearchTabTrackingNames[tab];
  });

  /**
   * Tracking comes first because it counts the options on offer at this moment. Listeners to the
   * output run at once and may change them.
   */
  protected onSelectItem(option: SearchBarOption, index: number): void {
    this.searchSuggestionsStore.trackSelectItem(option, this.tabName(), index);
    this.itemSelected.emit(option);
  }
  /**
   * Takes the text just as it was typed and goes the same way as a listed option, with index 0.
   */
  protected selectFallback(): void {
    this.onSelectItem({ type: SearchBarOptionType.FALLBACK, value: this.searchText() }, 0);
  }

  protected onRemoveHistoryItem({ type, value }: SearchBarOption): void {
    this.searchSuggestionsStore.removeHistoryItem({ type, value });
    this.analyticsService.trackEvent({
      action: 'search_history_remove',
      properties: { historyItem: { type, value }, searchTab: this.tabName() },
    });
  }
}
