import { Component, booleanAttribute, input, output } from '@angular/core';
import { SearchTab } from '../public/search-tab';

@Component({ selector: 'app-studyset-search', template: '' })
export class StudysetSearchComponent {
  /** Whether the user sees the tab. */
  readonly studysetSearchActive = input(false, { transform: booleanAttribute });
  readonly resultCountChange = output<{ readonly tab: SearchTab; readonly count: number }>();
  readonly isLoading = output<{ readonly tab: SearchTab; readonly isLoading: boolean }>();
  readonly resetFilterClick = output();
}
