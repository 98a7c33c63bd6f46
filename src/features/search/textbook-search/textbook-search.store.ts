import { Injectable, computed, inject } from '@angular/core';
import { ComponentStore } from '@ngrx/component-store';
import { tapResponse } from '@ngrx/operators';
import { EMPTY, Observable, Subject, map, merge, switchMap, throwIfEmpty } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { TextbooksService } from '@/data/api/textbooks/textbooks.service';
import { Textbook } from '@/models/textbook';
import { SearchPageStore } from '../public/search-page.store';
import { SearchEventLocation, SearchTrackingService } from '../public/search-tracking.service';

interface TextbookSearchState {
  readonly isSearching: boolean;
  /** What the server has found, which can be more than is shown; undefined after a failure. */
  readonly resultCount: number | undefined;
  readonly textbooks: readonly Textbook[];
  /** What they were found for; undefined while there are none. */
  readonly foundText: string | undefined;
}

@Injectable()
export class TextbookSearchStore extends ComponentStore<TextbookSearchState> {
  private readonly searchPageStore = inject(SearchPageStore);
  private readonly textbooksService = inject(TextbooksService);
  private readonly searchTrackingService = inject(SearchTrackingService);
  private readonly loggerService = inject(LoggerService);

  private readonly retries$ = new Subject<void>();

  readonly isSearching = this.selectSignal((state) => state.isSearching);
  readonly resultCount = this.selectSignal((state) => state.resultCount);
  readonly textbooks = this.selectSignal((state) => state.textbooks);
  readonly hasFailed = computed(() => this.resultCount() === undefined);

  private readonly searchTexts$ = merge(
    this.searchPageStore.searchText$,
    this.retries$.pipe(map(() => this.searchPageStore.searchText())),
  );

  /** While active, searches for the confirmed text, and again whenever it changes. */
  readonly setActive = this.effect<boolean>((isActive$) =>
    isActive$.pipe(
      switchMap((isActive) =>
        (isActive ? this.searchTexts$ : EMPTY).pipe(
          // The answer to an older text must not come after that to a newer one
          switchMap((searchText) => this.search(searchText)),
        ),
      ),
    ),
  );

  constructor() {
    super({ isSearching: false, resultCount: 0, textbooks: [], foundText: undefined });
  }

  retry(): void {
    this.retries$.next();
  }

  private search(searchText: string): Observable<unknown> {
    const start = Date.now();
    // Who comes back finds the list as it was, while it is brought up to date
    const isKnown = searchText === this.get().foundText;
    this.patchState({ isSearching: !isKnown });
    return this.textbooksService.searchTextbooks(searchText).pipe(
      // A request that was held back in a maintenance says nothing
      throwIfEmpty(),
      tapResponse({
        next: ({ textbooks, totalCount, requestDuration }) => {
          this.patchState({ textbooks, resultCount: totalCount, foundText: searchText });
          this.trackFetch(searchText, start, textbooks.length, requestDuration);
        },
        error: (error) => {
          this.loggerService.error(error);
          if (!isKnown) this.patchState({ textbooks: [], resultCount: undefined, foundText: undefined });
          this.trackFetch(searchText, start, 0);
        },
        // Also runs for a search that was abandoned, or has ended without an answer
        finalize: () => this.patchState({ isSearching: false }),
      }),
    );
  }

  private trackFetch(searchText: string, start: number, resultCount: number, requestDurationInSeconds?: number): void {
    this.searchTrackingService.trackResultsFetchedSearch({
      location: SearchEventLocation.TEXTBOOKS,
      searchText,
      resultCount,
      requestDurationInSeconds,
      totalDurationInSeconds: (Date.now() - start) / 1000,
    });
  }
}
