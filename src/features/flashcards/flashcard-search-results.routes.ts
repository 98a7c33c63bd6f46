/*
 * Leads the empty path of this feature to the carousel of search results.
 */
import { Routes } from '@angular/router';
import { FlashcardSearchResultsCarouselComponent } from './flashcard-search-results-carousel/flashcard-search-results-carousel.component';

export const routes: Routes = [{ path: '', component: FlashcardSearchResultsCarouselComponent }];
