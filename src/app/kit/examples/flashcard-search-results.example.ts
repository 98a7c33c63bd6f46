/*
 * Runs a flashcard search on a click and opens the details of the third result. The search goes to
 * a shared store, whose result stream is then watched until a list is long enough.
 */
import { Component, inject } from '@angular/core';
import { first } from 'rxjs';
import { FlashcardSearchStore } from '@/features/search/public/flashcard-search.store';
import { NavigationService } from '@/session/navigation.service';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { ExampleComponent } from '../example.component';

@Component({
  selector: 'app-flashcard-search-results-example',
  imports: [ButtonComponent, ExampleComponent],
  template: `
    <app-example name="Flashcards found" usage="navigationService.navigateToFlashcardSearchDetails({ … })">
      <button uiButton secondary type="button" data-cy="search-flashcards" (click)="search()">Open the third</button>
    </app-example>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class FlashcardSearchResultsExample {
  private readonly flashcardSearchStore = inject(FlashcardSearchStore);
  private readonly navigationService = inject(NavigationService);

  protected search(): void {
    this.flashcardSearchStore.search('');
    // Lists with up to two cards are passed over, so the click has no visible effect until three
    // or more arrive. After that first match the subscription ends, and later results don't
    // navigate again.
    this.flashcardSearchStore.flashcards$.pipe(first((flashcards) => flashcards.length > 2)).subscribe((flashcards) => {
      const [flashcardIndex, listIndex] = [2, 2];
      // The predicate above guarantees more than two entries, so index 2 exists and the assertion
      // holds.
      const flashcard = flashcards[flashcardIndex]!;
      void this.navigationService.navigateToFlashcardSearchDetails({
        flashcard,
        flashcardIndex,
        listIndex,
        searchText: '',
      });
    });
  }
}
