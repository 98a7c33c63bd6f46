import { inject } from '@angular/core';
import { ComponentStore } from '@ngrx/component-store';
import { tapResponse } from '@ngrx/operators';
import {
  EMPTY,
  Observable,
  Subject,
  distinctUntilChanged,
  exhaustMap,
  filter,
  of,
  startWith,
  switchMap,
  throwIfEmpty,
  timeout,
} from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { LoggerService } from '@/core/errors/logger.service';
import { haveSameElements } from '@/core/util/lists';
import { getMaintopicEventName } from '@/models/maintopic';
import { SearchFiltersStore } from '../search-filters/search-filters.store';
import {
  DefaultSearchFilters,
  SEARCH_DEFAULT_SORTING,
  SEARCH_FIRST_PAGE,
  SEARCH_PAGE_SIZE,
  SearchFilters,
  SearchParams,
  SearchSorting,
  areLanguageFiltersEqual,
  areSearchFiltersEqual,
  areSearchParamsEqual,
} from './search-filters';
import { SearchPageStore } from './search-page.store';
import { SearchDurations } from './search-results';
import { SearchEventLocation, SearchTrackingService } from './search-tracking.service';

/** In milliseconds: then the search no longer waits for what was to be there before the user. */
const PATIENCE = 10_000;

export interface ResultPage<Result> extends SearchDurations {
  readonly results: readonly Result[];
  /** Of all pages; 0 also when the server does not say. */
  readonly count: number;
}

interface SearchResultsState<Result> {
  /** What the results are for. */
  readonly params: SearchParams;
  /** Those that the user begins with. */
  readonly defaultFilters: SearchFilters;
  /** How many pages of results there are in the list. */
  readonly page: number;
  readonly results: readonly Result[];
  /** On all pages; undefined while it is not known. */
  readonly resultCount: number | undefined;
  readonly hasMore: boolean;
  readonly isLoading: boolean;
  readonly hasFailed: boolean;
}

type Search = Pick<SearchResultsState<unknown>, 'params' | 'defaultFilters'>;

const initialState: SearchResultsState<never> = {
  params: { searchText: '', searchFilters: DefaultSearchFilters },
  defaultFilters: DefaultSearchFilters,
  page: 0,
  results: [],
  resultCount: undefined,
  hasMore: false,
  isLoading: false,
  hasFailed: false,
};

/**
 * What a tab of the search has found so far, page by page. It outlives the page that shows it, so that the user comes
 * back to the same place.
 */
export abstract class SearchResultsStore<Result extends { readonly id: number }> extends ComponentStore<
  SearchResultsState<Result>
> {
  protected readonly loggerService = inject(LoggerService);
  private readonly searchFiltersStore = inject(SearchFiltersStore);
  private readonly searchPageStore = inject(SearchPageStore);
  private readonly searchTrackingService = inject(SearchTrackingService);
  private readonly nextPageRequests$ = new Subject<void>();

  readonly params = this.selectSignal((state) => state.params);
  readonly results = this.selectSignal((state) => state.results);
  readonly resultCount = this.selectSignal((state) => state.resultCount);
  readonly hasMore = this.selectSignal((state) => state.hasMore);
  readonly isLoading = this.selectSignal((state) => state.isLoading);
  readonly hasFailed = this.selectSignal((state) => state.hasFailed);
  /** Whether there is nothing to show yet. */
  readonly isSearching = this.selectSignal(({ page, hasFailed }) => !page && !hasFailed);

  protected abstract readonly location: SearchEventLocation;
  /** What was fetched before the user came, and again when it changes. Undefined when that has failed. */
  protected abstract readonly recommendations$: Observable<ResultPage<Result> | undefined>;
  /** Nothing where results have no order. */
  protected abstract readonly sorting$: Observable<SearchSorting | undefined>;
  /** Fails, or ends without a page, when there is no answer. */
  protected abstract fetchPage(params: SearchParams): Observable<ResultPage<Result>>;
  protected abstract trackNextPage(page: number, searchText: string): void;

  /** While the user sees the tab, it searches for what the page asks for, and anew whenever that changes. */
  readonly setIsActive = this.effect<boolean>((isActive$) =>
    isActive$.pipe(
      distinctUntilChanged(),
      switchMap((isActive) =>
        (isActive ? this.getSearches() : EMPTY).pipe(
          // The answer to an older search must not come after that to a newer one
          switchMap((search) => this.search(search)),
        ),
      ),
    ),
  );

  constructor() {
    super(initialState);
    inject(AuthStore)
      .isUserLoggedIn$.pipe(filter((isLoggedIn) => !isLoggedIn))
      .subscribe(() => this.setState(initialState));
  }

  /** Does nothing while a page is on its way, or after the last one. One that did not come is asked for again. */
  loadNextPage(): void {
    if (this.get().hasMore || this.get().hasFailed) this.nextPageRequests$.next();
  }

  private getSearches(): Observable<Search> {
    const { defaultFilters$, searchFilters$ } = this.searchFiltersStore;
    return this.select(
      this.searchPageStore.searchText$,
      searchFilters$,
      this.sorting$,
      defaultFilters$,
      (searchText, searchFilters, sorting, defaultFilters) => ({
        params: { searchText, searchFilters, sorting, quantity: SEARCH_PAGE_SIZE },
        defaultFilters,
      }),
      // A subject that is chosen among the suggestions changes text and filters at once
      { debounce: true },
    ).pipe(distinctUntilChanged((a, b) => areSearchParamsEqual(a.params, b.params)));
  }

  private search(search: Search): Observable<unknown> {
    const { page, params } = this.get();
    if (!page || !areSearchParamsEqual(params, search.params)) this.setState({ ...initialState, ...search });
    return this.findRecommendations().pipe(
      switchMap((recommendations) =>
        this.nextPageRequests$.pipe(
          startWith(undefined),
          exhaustMap((_, index) => {
            const { page } = this.get();
            // Who comes back finds the list as it was, while its last page is brought up to date
            return this.loadPage(index || !page ? page + 1 : page, recommendations);
          }),
        ),
      ),
    );
  }

  /** With those of later there is a new first page, unless the user has gone on from there. */
  private findRecommendations(): Observable<ResultPage<Result> | undefined> {
    const { defaultFilters, page, params } = this.get();
    const isFirstSight =
      page <= SEARCH_FIRST_PAGE &&
      !params.searchText &&
      (params.sorting ?? SEARCH_DEFAULT_SORTING) === SEARCH_DEFAULT_SORTING &&
      areSearchFiltersEqual(params.searchFilters, defaultFilters);
    return isFirstSight
      ? this.recommendations$.pipe(
          timeout({ first: PATIENCE, with: () => of(undefined) }),
          filter(() => this.get().page <= SEARCH_FIRST_PAGE),
        )
      : of(undefined);
  }

  private loadPage(page: number, recommendations: ResultPage<Result> | undefined): Observable<unknown> {
    const start = Date.now();
    const { params, page: lastPage } = this.get();
    this.patchState({ isLoading: true, hasFailed: false });
    if (page > Math.max(lastPage, SEARCH_FIRST_PAGE)) this.trackNextPage(page, params.searchText);
    const page$ =
      page === SEARCH_FIRST_PAGE && recommendations ? of(recommendations) : this.fetchPage({ ...params, page });
    return page$.pipe(
      throwIfEmpty(),
      tapResponse({
        next: (found) => {
          this.addPage(page, found);
          this.trackFetch(page, start, found);
        },
        error: (error) => {
          this.loggerService.error(error);
          // What is in the list already was only to be brought up to date
          this.patchState({ hasFailed: page > lastPage });
          this.trackFetch(page, start);
        },
        finalize: () => this.patchState({ isLoading: false }),
      }),
    );
  }

  private addPage(page: number, { count, results: found }: ResultPage<Result>): void {
    this.patchState(({ results }) => {
      const former = page === SEARCH_FIRST_PAGE ? [] : results;
      // What is new on the server moves results to the next page, where they come once more
      const ids = new Set(former.map(({ id }) => id));
      return {
        page,
        results: [...former, ...found.filter(({ id }) => !ids.has(id))],
        resultCount: count,
        hasMore: !!found.length && (!count || page * SEARCH_PAGE_SIZE < count),
      };
    });
  }

  private trackFetch(page: number, start: number, found?: ResultPage<Result>): void {
    if (page > SEARCH_FIRST_PAGE) return;
    const { defaultFilters, params } = this.get();
    const { searchFilters, searchText, sorting } = params;
    this.searchTrackingService.trackResultsFetchedSearch({
      location: this.location,
      resultCount: found?.count ?? 0,
      totalDurationInSeconds: (Date.now() - start) / 1000,
      requestDurationInSeconds: found?.requestDuration,
      recaptchaDurationInSeconds: found?.recaptchaDuration,
      searchText,
      languageKeys: searchFilters.languages.map(({ value }) => value),
      maintopicNames: searchFilters.maintopics.map(getMaintopicEventName),
      maintopicIds: searchFilters.maintopics.map(({ id }) => id),
      isDefaultFilter: areSearchFiltersEqual(defaultFilters, searchFilters),
      isDefaultLanguageFilter: areLanguageFiltersEqual(defaultFilters.languages, searchFilters.languages),
      isDefaultBooleanFilter: haveSameElements(defaultFilters.booleanFilters, searchFilters.booleanFilters),
      sorting,
      isDefaultSorting: sorting && sorting === SEARCH_DEFAULT_SORTING,
    });
  }
}
