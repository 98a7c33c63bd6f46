/*
 * Holds the filters and sorting of the search, and runs the dialogs that change them. Opening the
 * filter dialog copies the effective filters into a draft; while it is open, each change of the
 * draft leads to a count, and the answer is either dropped or written to the real filters and
 * tracked. Languages are stored only as far as they differ from the defaults, and filled in again
 * on reading. A subject in the address is a second way in: it becomes the topic filter and is then
 * removed from the address.
 */
import { Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';
import { ComponentStore } from '@ngrx/component-store';
import {
  EMPTY,
  Observable,
  catchError,
  combineLatest,
  debounceTime,
  defaultIfEmpty,
  distinctUntilChanged,
  filter,
  firstValueFrom,
  map,
  of,
  startWith,
  switchMap,
  take,
} from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { LoggerService } from '@/core/errors/logger.service';
import { RouterStoreFacade } from '@/core/router-state/router-store.facade';
import { orElse } from '@/core/util/stream-operators';
import { MaintopicsProxyService } from '@/data/api/maintopics/maintopics-proxy.service';
import { MaintopicsStoreFacade } from '@/data/store/maintopics/maintopics-store.facade';
import { AnalyticsService } from '@/session/analytics.service';
import { ScreenRecordingService } from '@/session/screen-recording.service';
import {
  DefaultSearchFilters,
  SEARCH_DEFAULT_SORTING,
  SEARCH_FIRST_PAGE,
  SearchFilters,
  SearchSorting,
  areLanguageFiltersEqual,
  areSearchFiltersEqual,
  countChangedFilters,
} from '../public/search-filters';
import { SearchFiltersDelegate, SearchPageStore } from '../public/search-page.store';
import { SearchTab } from '../public/search-tab';
import { SearchTrackingService } from '../public/search-tracking.service';
import { SearchService } from '../public/search.service';
import { SearchFilterModalService } from './search-filter-modal.service';

/** What a tab tells about its search. */
export interface SearchTabData {
  readonly isLoading?: boolean;
  /** Of all pages; undefined when it is not known. */
  readonly resultCount?: number;
}

interface SearchFiltersState {
  /** Without languages while the user has not chosen any: then it is those that the user writes in. */
  readonly searchFilters: SearchFilters;
  readonly sorting: SearchSorting;
  /** What the open dialog shows. */
  readonly temporaryFilters: SearchFilters;
  /** Undefined when it is not known. */
  readonly numberOfResultsForTempFilters: number | undefined;
  readonly isLoadingFilterCount: boolean;
  readonly tabDataMap: Readonly<Partial<Record<SearchTab, SearchTabData>>>;
}

/**
 * Also what each login goes back to, so a value added here is reset for the next user as well.
 */
const initialState: SearchFiltersState = {
  searchFilters: DefaultSearchFilters,
  sorting: SEARCH_DEFAULT_SORTING,
  temporaryFilters: DefaultSearchFilters,
  numberOfResultsForTempFilters: undefined,
  isLoadingFilterCount: false,
  tabDataMap: {},
};

/** The filters and the order that the tabs of the search share. They live as long as the app. */
@Injectable({ providedIn: 'root' })
export class SearchFiltersStore extends ComponentStore<SearchFiltersState> implements SearchFiltersDelegate {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly loggerService = inject(LoggerService);
  private readonly maintopicsProxyService = inject(MaintopicsProxyService);
  private readonly maintopicsStoreFacade = inject(MaintopicsStoreFacade);
  private readonly router = inject(Router);
  private readonly screenRecordingService = inject(ScreenRecordingService);
  private readonly searchFilterModalService = inject(SearchFilterModalService);
  private readonly searchPageStore = inject(SearchPageStore);
  private readonly searchService = inject(SearchService);
  private readonly searchTrackingService = inject(SearchTrackingService);

  /**
   * Defaults without languages are held back. Whatever is combined with them waits too: the
   * effective filters, their count and the opening of the dialog.
   */
  readonly defaultFilters$ = this.searchService.defaultStudysetFilters$.pipe(
    filter(({ languages }) => !!languages.length),
  );
  /**
   * Fills in the default languages on reading: stored [] with the defaults [de] gives [de], while
   * a stored [en] stays. The state keeps its [], so later defaults come through. The projector may
   * build a new object with equal content, hence the comparison by content.
   */
  readonly searchFilters$ = this.select(
    this.select((state) => state.searchFilters),
    this.defaultFilters$,
    (filters, { languages }): SearchFilters => (filters.languages.length ? filters : { ...filters, languages }),
  ).pipe(distinctUntilChanged(areSearchFiltersEqual));
  readonly activeFilterCount$ = this.select(this.defaultFilters$, this.searchFilters$, countChangedFilters);
  readonly sorting$ = this.select((state) => state.sorting);
  readonly temporaryFilters = this.selectSignal((state) => state.temporaryFilters);
  readonly numberOfResultsForTempFilters = this.selectSignal((state) => state.numberOfResultsForTempFilters);
  readonly isLoadingFilterCount$ = this.select((state) => state.isLoadingFilterCount);

  /**
   * The state is set up by super, before the selectors in the fields are created. Registering as
   * delegate comes next, then the two subscriptions, which last as long as the store.
   */
  constructor() {
    super(initialState);
    this.searchPageStore.setSearchFilterStoreDelegate(this);
    this.followAddress(inject(RouterStoreFacade).queryParam('subjectId'));
    // Not at the logout, as in SearchPageStore
    inject(AuthStore)
      .isUserLoggedIn$.pipe(filter(Boolean))
      .subscribe(() => this.setState(initialState));
  }

  /**
   * Merges into what the tab has told before: after a resultCount of 40, a mere isLoading keeps
   * the 40. A resultCount given as undefined does overwrite it.
   */
  setCurrentTabData({ tab, data }: { readonly tab: SearchTab; readonly data: SearchTabData }): void {
    this.patchState(({ tabDataMap }) => ({ tabDataMap: { ...tabDataMap, [tab]: { ...tabDataMap[tab], ...data } } }));
  }
  setTemporaryFilters(temporaryFilters: SearchFilters): void {
    this.patchState({ temporaryFilters });
  }
  patchSearchFilters(filters: Partial<SearchFilters>): void {
    this.patchState(({ searchFilters }) => ({ searchFilters: { ...searchFilters, ...filters } }));
  }
  /**
   * The sorting is kept, and the draft of an open dialog is not touched.
   */
  clearFilters(): void {
    this.patchState({ searchFilters: DefaultSearchFilters });
  }

  /**
   * Runs the dialog from opening to answer. The order matters: draft first, then the counting,
   * then the dialog.
   */
  async openFilterModal(): Promise<void> {
    this.analyticsService.trackEvent({ action: 'subject_search_filter_open' });
    void this.screenRecordingService.startSearchFilterRecording();
    // Waits until both have a value, then takes a snapshot. The comparisons below use it, even if
    // the defaults change while the dialog is open.
    const [defaultFilters, oldFilters] = await firstValueFrom(
      combineLatest([this.defaultFilters$, this.searchFilters$]),
    );
    // Has to come before the counting starts; otherwise leftovers of the last dialog would be
    // counted first.
    this.setTemporaryFilters(oldFilters);
    const counting = this.countResults(oldFilters).subscribe((count) =>
      this.patchState({ numberOfResultsForTempFilters: count, isLoadingFilterCount: false }),
    );
    const newFilters = await this.searchFilterModalService.openSearchFilter({ defaultFilters, oldFilters });
    // Ends a request that is still running, so that a late count is not written once the dialog is
    // gone.
    counting.unsubscribe();
    if (!newFilters || areSearchFiltersEqual(newFilters, oldFilters)) {
      this.analyticsService.trackEvent({ action: 'search_filter_close_unchanged', properties: { page: 'search' } });
      return;
    }
    // Default languages are stored as an empty list, meaning no choice of one's own. With the
    // defaults [de], confirming [de] stores [], and confirming [de, en] stores both.
    const hasDefaultLanguages = areLanguageFiltersEqual(newFilters.languages, defaultFilters.languages);
    this.patchSearchFilters(hasDefaultLanguages ? { ...newFilters, languages: [] } : newFilters);
    const { sorting } = this.get();
    const searchText = this.searchPageStore.searchText();
    this.searchTrackingService.trackFilterChangeEvents({ oldFilters, defaultFilters, newFilters, searchText, sorting });
  }

  async openSearchSortModal(): Promise<void> {
    this.analyticsService.trackEvent({ action: 'search_sort_open' });
    const sorting = await this.searchFilterModalService.openSearchSort(this.get().sorting);
    // Closing without a choice answers with undefined, and the old order stays.
    if (sorting) this.patchState({ sorting });
  }

  /** How many results the dialog's filters would give, anew after each change of them. */
  private countResults(appliedFilters: SearchFilters): Observable<number | undefined> {
    // A change of the draft or of the tab drops the count still under way, so an old reply cannot
    // overwrite a newer one.
    return combineLatest([this.select((state) => state.temporaryFilters), this.searchPageStore.currentTab$]).pipe(
      switchMap(([filters, tab]) => {
        if (tab === undefined) return EMPTY;
        // For filters already applied, the tab knows the count, so no request is sent. It stays
        // subscribed and follows when the tab learns a new number.
        if (areSearchFiltersEqual(filters, appliedFilters))
          return this.select(({ tabDataMap }) => tabDataMap[tab]?.resultCount);
        // The subscriber in openFilterModal clears this flag with the next count, so requestCount
        // has to emit even when it fails.
        this.patchState({ isLoadingFilterCount: true });
        return this.requestCount(filters, tab);
      }),
    );
  }

  private requestCount(searchFilters: SearchFilters, tab: SearchTab): Observable<number | undefined> {
    // Read once for each request; a new search text alone does not start a count.
    const searchText = this.searchPageStore.searchText();
    // The reply carries the total, so a single result on the first page is enough.
    const params = { searchText, searchFilters, page: SEARCH_FIRST_PAGE, quantity: 1 };
    const options = { onlyFilterCount: true };
    const count$ =
      tab === SearchTab.FLASHCARDS
        ? this.searchService.searchForFlashcards(params, '2.2', options).pipe(map(({ totalCount }) => totalCount))
        : this.searchService.searchForStudysets(params, options).pipe(map(({ studysetDto }) => studysetDto.count));
    // A failure becomes an unknown count. Caught here, it ends this request alone; in the outer
    // stream it would end the counting for the rest of the dialog. A request that completes
    // without a value gives undefined too, which clears the loading flag.
    return count$.pipe(
      catchError((error: unknown) => {
        this.loggerService.error('Counting the results of a filter failed:', error);
        return of(undefined);
      }),
      defaultIfEmpty(undefined),
    );
  }

  /** Other parts of the app open the search with a subject, which the address must not bring back later. */
  private followAddress(subjectId$: Observable<string | undefined>): void {
    // Once the parameter is removed below, undefined passes and resets the comparison. The
    // sequence 42, undefined, 42 therefore applies subject 42 twice, though repeats in direct
    // succession are ignored. If fetching the topics fails, the lookup still goes on with what the
    // store has.
    subjectId$
      .pipe(
        distinctUntilChanged(),
        switchMap((subjectId) => (subjectId ? this.whenNavigationIsOver().pipe(map(() => Number(subjectId))) : EMPTY)),
        switchMap((subjectId) =>
          this.maintopicsProxyService.fetchMaintopicsIfNecessary().pipe(
            orElse<void>(undefined),
            switchMap(() => this.maintopicsStoreFacade.maintopicById(subjectId)),
            take(1),
          ),
        ),
      )
      .subscribe((maintopic) => {
        // An unknown subject leaves the filters as they are, but its parameter is removed all the
        // same.
        if (maintopic) this.patchSearchFilters({ maintopics: [maintopic] });
        // Null with merge removes this one parameter and keeps the others. The history entry is
        // replaced, so going back does not meet the subject again.
        void this.router.navigate([], {
          queryParams: { subjectId: null },
          queryParamsHandling: 'merge',
          replaceUrl: true,
        });
      });
  }

  /**
   * Waits for 100 ms without a router event. With events 40 and 90 ms after the subscription it
   * emits at 190 ms. The startWith is needed for the case that no navigation is running: without
   * it, nothing would start the timer.
   */
  private whenNavigationIsOver(): Observable<unknown> {
    return this.router.events.pipe(startWith(undefined), debounceTime(100), take(1));
  }
}
