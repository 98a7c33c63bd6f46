/*
 * Fits the flashcard search into the general results store: it supplies the location, sorting,
 * recommendations and page requests that the base class asks for, and translates answers into the
 * base class's page format. The search service reports a failure as one particular constant, which
 * is recognised here by identity, so it must be passed on as it is and never copied.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, filter, map, of } from 'rxjs';
import { Flashcard } from '@/models/flashcard';
import { AnalyticsService } from '@/session/analytics.service';
import { FlashcardRecommendationsService } from './flashcard-recommendations.service';
import { FAILED_FLASHCARD_SEARCH, FlashcardSearchService } from './flashcard-search.service';
import { SearchParams } from './search-filters';
import { FlashcardSearchResponse } from './search-results';
import { ResultPage, SearchResultsStore } from './search-results.store';
import { SearchEventLocation } from './search-tracking.service';

/** The flashcards that a search has found so far. */
@Injectable({ providedIn: 'root' })
export class FlashcardSearchStore extends SearchResultsStore<Flashcard> {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly flashcardSearchService = inject(FlashcardSearchService);

  protected readonly location = SearchEventLocation.FLASHCARDS;
  /**
   * Flashcards offer no choice of sorting, so a single undefined stands for it.
   */
  protected readonly sorting$ = of(undefined);
  protected readonly recommendations$ = inject(FlashcardRecommendationsService).recommendedFlashcardsResponse$.pipe(
    map((response) => (response === FAILED_FLASHCARD_SEARCH ? undefined : toPage(response))),
  );
  readonly flashcards = this.results;

  protected fetchPage(params: SearchParams): Observable<ResultPage<Flashcard>> {
    // After a failure the stream completes without a page, so that an empty result is not mistaken
    // for an answer.
    return this.flashcardSearchService.searchFlashcards(params).pipe(
      filter((response) => response !== FAILED_FLASHCARD_SEARCH),
      map(toPage),
    );
  }

  protected trackNextPage(page: number, search: string): void {
    this.analyticsService.trackEvent({
      action: 'load_next_page',
      properties: { page, location: this.location, search },
    });
  }
}

/**
 * Renames two fields and passes the others through: 2 flashcards with a totalCount of 40 become 2
 * results with a count of 40, while next and both durations stay the same.
 */
function toPage({ flashcards, totalCount, ...durations }: FlashcardSearchResponse): ResultPage<Flashcard> {
  return { ...durations, results: flashcards, count: totalCount };
}
