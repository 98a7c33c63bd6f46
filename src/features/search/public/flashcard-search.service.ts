import { Injectable, inject } from '@angular/core';
import { Observable, catchError, defaultIfEmpty, of, retry } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { retriesUnlessSilent } from '@/core/http/retries';
import { SearchParams } from './search-filters';
import { FlashcardSearchResponse } from './search-results';
import { SearchService } from './search.service';

/** The answer when there is none: nobody knows whether something would have been found. */
export const FAILED_FLASHCARD_SEARCH: FlashcardSearchResponse = {
  flashcards: [],
  totalCount: 0,
  next: -1,
  requestDuration: 0,
  recaptchaDuration: 0,
};

@Injectable({ providedIn: 'root' })
export class FlashcardSearchService {
  private readonly loggerService = inject(LoggerService);
  private readonly searchService = inject(SearchService);

  /** Tries several times, and never fails. */
  searchFlashcards(params: SearchParams): Observable<FlashcardSearchResponse> {
    return this.searchService.searchForFlashcards(params, '2.2').pipe(
      retry(retriesUnlessSilent(3, 2000)),
      catchError((error: unknown) => {
        this.loggerService.error(error);
        return of(FAILED_FLASHCARD_SEARCH);
      }),
      // A request that was held back in a maintenance
      defaultIfEmpty(FAILED_FLASHCARD_SEARCH),
    );
  }
}
