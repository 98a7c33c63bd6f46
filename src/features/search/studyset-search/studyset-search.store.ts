/*
 * Supplies the studyset search with its data: it adds the request for a page, the recommendations
 * and the tracking to the general results store. From parameters, results and user it derives what
 * the page shows besides the list, such as the offer to create a studyset, the prompt for the
 * university or the empty state. When a filtered search finds little, a second request looks for
 * the same text with the default filters. Being provided in root, the store keeps its state,
 * including the impressions already counted, beyond the life of a component.
 */
import { Injectable, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Observable, catchError, concat, defaultIfEmpty, distinctUntilChanged, filter, map, of, switchMap } from 'rxjs';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { getMaintopicEventName } from '@/models/maintopic';
import { isAllSubjectsSelection, isSinglePseudoMaintopic } from '@/models/pseudo-maintopics';
import { Studyset } from '@/models/studyset';
import { isOriginalStudyset } from '@/models/studyset-predicates';
import { UserGroup } from '@/models/user-group';
import { RecordingTrigger } from '@/models/user-recording';
import { AnalyticsService } from '@/session/analytics.service';
import { ScreenRecordingService } from '@/session/screen-recording.service';
import { FAILED_PREFETCH_DURATION, PrefetchRecommendationsService } from '../public/prefetch-recommendations.service';
import {
  SEARCH_FIRST_PAGE,
  SearchFilters,
  SearchParams,
  SearchSorting,
  areMaintopicFiltersEqual,
} from '../public/search-filters';
import { EMPTY_STUDYSET_SEARCH_RESULTS, StudysetSearchResponse, StudysetSearchResults } from '../public/search-results';
import { ResultPage, SearchResultsStore } from '../public/search-results.store';
import { SearchEventLocation } from '../public/search-tracking.service';
import { SearchService } from '../public/search.service';
import { SearchFiltersStore } from '../search-filters/search-filters.store';

/** With fewer results the user also sees what there is without filters. */
const ENOUGH_RESULTS = 10;
const RESULTS_WITHOUT_FILTERS = 8;
/** In milliseconds: so long a studyset that comes into sight again does not count again. */
const IMPRESSION_INTERVAL = 10_000;
/** In characters: a shorter text is no name for a studyset. */
const MIN_NAME_LENGTH = 3;

interface OtherStudysets {
  readonly isLoading: boolean;
  readonly studysets: readonly Studyset[];
}
/**
 * One shared object: when neither the last search nor the next needs others, the signal keeps an
 * identical value and notifies nobody.
 */
const NO_OTHERS: OtherStudysets = { isLoading: false, studysets: [] };

/** The studysets that a search has found so far. */
@Injectable({ providedIn: 'root' })
export class StudysetSearchStore extends SearchResultsStore<Studyset> {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly screenRecordingService = inject(ScreenRecordingService);
  private readonly searchService = inject(SearchService);
  private readonly user = toSignal(inject(UserStoreFacade).user$);
  /**
   * Ids counted within the last ten seconds. A plain set is enough, as no computed signal reads
   * it.
   */
  private readonly recentImpressions = new Set<number>();

  protected readonly location = SearchEventLocation.STUDYSETS;
  protected readonly sorting$: Observable<SearchSorting> = inject(SearchFiltersStore).sorting$;
  /**
   * A failed prefetch arrives as an ordinary response marked by its duration. Turned into
   * undefined, it can be told from a real page without results.
   */
  protected readonly recommendations$ = inject(PrefetchRecommendationsService).recommendedSetsDto$.pipe(
    map((response) => (response.requestDuration === FAILED_PREFETCH_DURATION ? undefined : toPage(response))),
  );

  readonly studysets = this.results;
  /**
   * Spaces around the text do not count: three letters are enough, two letters with a space on
   * either side are not.
   */
  readonly showCreateStudysetButton = computed(() => this.params().searchText.trim().length >= MIN_NAME_LENGTH);
  /** Recommendations for students depend on where they study. */
  readonly showUniSelection = computed(() => {
    // Undefined until the user is known; the comparison below then fails, and no prompt is shown.
    const user = this.user();
    const isUniMissing = user?.userGroup === UserGroup.STUDENT && !user.universityName;
    // Without a text the prompt also stands above an empty list. A text that found nothing leaves
    // the place to showNoResults instead.
    return isUniMissing && !this.hasFailed() && (!!this.results().length || !this.params().searchText);
  });
  /**
   * An empty list alone does not mean that nothing was found: it is also empty while the first
   * answer is awaited or after a failure.
   */
  readonly showNoResults = computed(
    () => !this.results().length && !this.isSearching() && !this.hasFailed() && !this.showUniSelection(),
  );
  /** The first one of the makers' own. */
  readonly firstQloId = computed(() => this.results().find(isOriginalStudyset)?.id);
  /** With a single subject all results are of the same. */
  readonly showMaintopicBadge = computed(() => {
    const { maintopics } = this.params().searchFilters;
    // Two subjects give true, one real subject gives false. A single pseudo subject gives true,
    // since its results need not share one.
    return isSinglePseudoMaintopic(maintopics) || maintopics.length > 1;
  });
  /**
   * Params mean that the second request is wanted, undefined that it is not. With own filters it
   * goes out for 1 to 9 results, but not for 0 or 10. The loading entry comes first, so that the
   * others of the previous search vanish at once, and switchMap drops an answer that has been
   * overtaken.
   */
  readonly studysetsWithoutFilters = toSignal(
    this.select(({ params, results }) =>
      results.length && results.length < ENOUGH_RESULTS && hasOwnFilters(params.searchFilters) ? params : undefined,
    ).pipe(
      switchMap((params) =>
        params
          ? concat(
              of({ isLoading: true, studysets: [] }),
              this.searchWithoutFilters(params.searchText).pipe(
                map(({ results }) => ({ isLoading: false, studysets: results })),
              ),
            )
          : of(NO_OTHERS),
      ),
    ),
    { initialValue: NO_OTHERS },
  );

  /**
   * The subscriptions need no end of their own, as the root injector keeps this one instance while
   * the app runs.
   */
  constructor() {
    super();
    const params$ = this.select((state) => state.params);
    params$
      .pipe(filter(({ searchText }) => !!searchText))
      .subscribe(() => void this.screenRecordingService.handleScreenRecording(RecordingTrigger.SEARCH));
    // The comparison must stand before the filter, so that clearing the subjects counts as a
    // change. Choosing one subject, then none, then the same one again gives two events; in the
    // other order the second would be swallowed. A new text with the same subjects gives none.
    params$
      .pipe(
        map(({ searchFilters }) => searchFilters.maintopics),
        distinctUntilChanged(areMaintopicFiltersEqual),
        filter((maintopics) => !!maintopics.length && !isAllSubjectsSelection(maintopics)),
      )
      .subscribe((maintopics) =>
        this.analyticsService.trackEvent({
          action: 'search_filter_maintopic',
          properties: { maintopics: maintopics.map(getMaintopicEventName).join() },
        }),
      );
  }

  /** What there would be for everybody. Nothing when that does not load. */
  searchWithoutFilters(searchText: string): Observable<StudysetSearchResults> {
    const { defaultFilters } = this.get();
    const params = { searchText, searchFilters: defaultFilters, page: SEARCH_FIRST_PAGE };
    // A failed request and one that completes without an answer both yield an empty result.
    // Without that, isLoading in studysetsWithoutFilters would stay true.
    return this.searchService.searchForStudysets({ ...params, quantity: RESULTS_WITHOUT_FILTERS }).pipe(
      map(({ studysetDto }) => studysetDto),
      catchError((error: unknown) => {
        this.loggerService.error('Error loading study sets:', error);
        return of(EMPTY_STUDYSET_SEARCH_RESULTS);
      }),
      defaultIfEmpty(EMPTY_STUDYSET_SEARCH_RESULTS),
    );
  }

  trackStudysetImpression({ studyset, index }: { readonly studyset: Studyset; readonly index: number }): void {
    const { id } = studyset;
    if (this.recentImpressions.has(id)) return;
    this.recentImpressions.add(id);
    // Seen at 0 s and again at 6 s, a studyset counts once; at 11 s it counts anew. A sighting in
    // between does not prolong the interval. Removing the id also keeps the set from growing with
    // all that was ever seen.
    setTimeout(() => this.recentImpressions.delete(id), IMPRESSION_INTERVAL);
    const { defaultFilters, params } = this.get();
    const { searchFilters, searchText, sorting } = params;
    // listIndex starts at 0. Without a sorting the last spread gets undefined, which adds no
    // properties.
    this.analyticsService.trackEvent({
      action: 'search_result_impression',
      properties: {
        studysetId: id,
        flashcardCount: studyset.flashcardCount,
        isPartnerSubject: studyset.isPartnerStudyset,
        listIndex: index,
        searchText,
        searchTextLength: searchText.length,
        studysetLanguage: studyset.language,
        userId: this.user()?.id,
        userGroup: this.user()?.userGroup,
        ...this.searchService.getEventPropertiesForSearchFilters(searchFilters, defaultFilters),
        ...(sorting && this.searchService.getEventPropertiesForSearchSorting(sorting)),
      },
    });
  }

  protected fetchPage(params: SearchParams): Observable<ResultPage<Studyset>> {
    return this.searchService.searchForStudysets(params).pipe(map(toPage));
  }

  protected trackNextPage(requestedPage: number): void {
    this.analyticsService.trackEvent({
      action: 'studyset_search_page_request',
      properties: { requestedPage, location: this.location },
    });
  }
}

/** Languages alone do not count. */
export function hasOwnFilters({ booleanFilters, maintopics }: SearchFilters): boolean {
  // The languages are not read here, so a search narrowed by them alone does not set off the
  // request without filters.
  return !!booleanFilters.length || !isAllSubjectsSelection(maintopics);
}

function toPage({ studysetDto, requestDuration, recaptchaDuration }: StudysetSearchResponse): ResultPage<Studyset> {
  // Lifts the fields of studysetDto to the top level, beside the two durations, which would win
  // over fields of the same name.
  return { ...studysetDto, requestDuration, recaptchaDuration };
}
