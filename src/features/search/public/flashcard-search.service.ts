import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Observable, TimeoutError, catchError, defaultIfEmpty, of, retry, throwError, timer } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { SearchParams } from './search-filters';
import { FlashcardSearchResponse } from './search-results';
import { SearchService } from './search.service';

const MAX_RETRIES = 3;
/** In milliseconds. */
const RETRY_DELAY = 2000;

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
      retry({
        count: MAX_RETRIES,
        // Whoever has waited that long for a silent server does not wait three times more
        delay: (error: unknown) => (isSilence(error) ? throwError(() => error) : timer(RETRY_DELAY)),
      }),
      catchError((error: unknown) => {
        this.loggerService.error(error);
        return of(FAILED_FLASHCARD_SEARCH);
      }),
      // A request that was held back in a maintenance
      defaultIfEmpty(FAILED_FLASHCARD_SEARCH),
    );
  }
}

function isSilence(error: unknown): boolean {
  return error instanceof TimeoutError || (error instanceof HttpErrorResponse && error.statusText === 'Timeout');
}
