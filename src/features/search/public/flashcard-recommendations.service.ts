import { Injectable } from '@angular/core';

/** Has flashcards ready when the user opens the search. */
@Injectable({ providedIn: 'root' })
export class FlashcardRecommendationsService {
  init(): void {
    // Nothing is fetched yet
  }
}
