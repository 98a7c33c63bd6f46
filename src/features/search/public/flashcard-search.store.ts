import { Injectable, inject } from '@angular/core';
import { ComponentStore } from '@ngrx/component-store';
import { tapResponse } from '@ngrx/operators';
import { Observable, Subject, exhaustMap, filter, startWith, switchMap } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { LoggerService } from '@/core/errors/logger.service';
import { Flashcard } from '@/models/flashcard';
import { AnalyticsService } from '@/session/analytics.service';
import { DefaultSearchFilters } from './search-filters';
import { SearchEventLocation } from './search-tracking.service';
import { SearchService } from './search.service';

interface FlashcardSearchState {
  readonly searchText: string;
  /** How many pages of results there are in the list. */
  readonly page: number;
  readonly flashcards: readonly Flashcard[];
  readonly isLoading: boolean;
}

const initialState: FlashcardSearchState = { searchText: '', page: 0, flashcards: [], isLoading: false };

/** The flashcards that a search has found so far. They outlive the pages that show them. */
@Injectable({ providedIn: 'root' })
export class FlashcardSearchStore extends ComponentStore<FlashcardSearchState> {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly loggerService = inject(LoggerService);
  private readonly searchService = inject(SearchService);
  private readonly nextPageRequests$ = new Subject<void>();

  readonly flashcards$ = this.select((state) => state.flashcards);
  readonly flashcards = this.selectSignal((state) => state.flashcards);
  readonly isLoading$ = this.select((state) => state.isLoading);
  readonly isLoading = this.selectSignal((state) => state.isLoading);

  /** The answer to an older text must not come after that to a newer one. */
  readonly search = this.effect<string>((searchText$) =>
    searchText$.pipe(
      switchMap((searchText) => {
        this.patchState({ searchText, page: 0 });
        return this.nextPageRequests$.pipe(
          startWith(undefined),
          exhaustMap(() => this.fetchPage(searchText, this.get().page + 1)),
        );
      }),
    ),
  );

  constructor() {
    super(initialState);
    inject(AuthStore)
      .isUserLoggedIn$.pipe(filter((isLoggedIn) => !isLoggedIn))
      .subscribe(() => this.setState(initialState));
  }

  /** Does nothing while a page is on its way. One that did not come is asked for again. */
  loadNextPage(): void {
    const { searchText, page } = this.get();
    this.analyticsService.trackEvent({
      action: 'load_next_page',
      properties: { page: page + 1, location: SearchEventLocation.FLASHCARDS, search: searchText },
    });
    this.nextPageRequests$.next();
  }

  private fetchPage(searchText: string, page: number): Observable<unknown> {
    this.patchState({ isLoading: true });
    return this.searchService
      .searchForFlashcards({ searchText, searchFilters: DefaultSearchFilters, page }, '2.2')
      .pipe(
        tapResponse({
          next: ({ flashcards: found }) =>
            this.patchState(({ flashcards }) => {
              const former = page === 1 ? [] : flashcards;
              const ids = new Set(former.map(({ id }) => id));
              return { page, flashcards: [...former, ...found.filter(({ id }) => !ids.has(id))] };
            }),
          error: (error) => this.loggerService.error(error),
          finalize: () => this.patchState({ isLoading: false }),
        }),
      );
  }
}
