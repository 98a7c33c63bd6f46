import { Component, input, output } from '@angular/core';
import { SearchTab } from '@/features/search/public/search-tab';

/** The tab of the search in which the AI explains what is searched for. */
@Component({ selector: 'app-smart-explain-tab-page', template: '' })
export class SmartExplainTabPageComponent {
  readonly searchText = input('');
  /** A topic to search for. */
  readonly searchTextChange = output<string>();
  readonly switchTabTrigger = output<SearchTab>();
}
