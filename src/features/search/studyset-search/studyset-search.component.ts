import { Component, booleanAttribute, input, output } from '@angular/core';
import { SearchTab } from '../public/search-tab';
import { SearchFiltersComponent } from '../search-filters/search-filters.component';

@Component({
  selector: 'app-studyset-search',
  imports: [SearchFiltersComponent],
  template: '<app-search-filters [showResultCount]="false" [tab]="SearchTab.STUDYSETS" />',
})
export class StudysetSearchComponent {
  protected readonly SearchTab = SearchTab;
  /** Whether the user sees the tab. */
  readonly studysetSearchActive = input(false, { transform: booleanAttribute });
  readonly resultCountChange = output<{ readonly tab: SearchTab; readonly count: number }>();
  readonly isLoading = output<{ readonly tab: SearchTab; readonly isLoading: boolean }>();
  readonly resetFilterClick = output();
}
