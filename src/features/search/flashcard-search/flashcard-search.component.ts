import { Component, booleanAttribute, input, output } from '@angular/core';
import { SearchTab } from '../public/search-tab';

@Component({ selector: 'app-flashcard-search', template: '' })
export class FlashcardSearchComponent {
  /** Whether the user sees the tab. */
  readonly active = input(false, { transform: booleanAttribute });
  readonly resultCountChange = output<{ readonly tab: SearchTab; readonly count: number }>();
  readonly isLoading = output<{ readonly tab: SearchTab; readonly isLoading: boolean }>();
}
