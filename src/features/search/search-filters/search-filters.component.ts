/*
 * Derives what the bar shows from two sources: the inputs of the tab around it, and the filters
 * and sorting that the tabs share through SearchFiltersStore. It changes nothing itself; the store
 * is open to the template.
 */
import { Component, booleanAttribute, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { LinkButtonComponent } from '@/ui/kit/button/link-button.component';
import { SEARCH_DEFAULT_SORTING } from '../public/search-filters';
import { SearchTab } from '../public/search-tab';
import { SearchFiltersStore } from './search-filters.store';

/** The bar above the results of a tab: how many there are, and what decides about them. */
@Component({
  selector: 'app-search-filters',
  imports: [IconButtonComponent, LinkButtonComponent, TranslatePipe],
  templateUrl: './search-filters.component.html',
  styleUrl: './search-filters.component.css',
})
export class SearchFiltersComponent {
  /** That of the tab around it. */
  readonly tab = input.required<SearchTab>();
  /**
   * May be undefined, as in the data of a tab, when the number is not known; that is not the same
   * as 0.
   */
  readonly resultCount = input<number | undefined>(0);
  /**
   * With booleanAttribute, the bare attribute in a template counts as true and the text "false" as
   * false.
   */
  readonly showResultCount = input(true, { transform: booleanAttribute });
  readonly isSortButtonEnabled = input(true, { transform: booleanAttribute });
  /** Both of them. */
  readonly areFiltersDisabled = input(false, { transform: booleanAttribute });
  /** Then there is nothing to sort. */
  readonly showNoResults = input(false, { transform: booleanAttribute });
  readonly visibleButtons = input<'all' | 'filter' | 'sort' | 'none'>('all');

  protected readonly searchFiltersStore = inject(SearchFiltersStore);
  /**
   * The store holds this count back until default languages are there, so 0 stands in for it until
   * then.
   */
  private readonly changedFilterCount = toSignal(this.searchFiltersStore.activeFilterCount$, { initialValue: 0 });
  private readonly sorting = toSignal(this.searchFiltersStore.sorting$);

  /** Textbooks have none. */
  protected readonly activeFilterCount = computed(() =>
    this.tab() === SearchTab.TEXTBOOKS ? 0 : this.changedFilterCount(),
  );
  protected readonly hasOwnSorting = computed(() => this.sorting() !== SEARCH_DEFAULT_SORTING);
  /**
   * One reason is enough: with 0 results the button is off even if sorting is enabled and the
   * filters are not disabled.
   */
  protected readonly isSortingDisabled = computed(
    () => this.areFiltersDisabled() || this.showNoResults() || !this.isSortButtonEnabled(),
  );
}
