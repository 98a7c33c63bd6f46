/*
 * Builds the queries for studysets, flashcards, suggestions and recommended originals, and reads
 * their answers. A search for studysets or flashcards first turns its params into a query, then
 * passes through the private search method, which gets a captcha token, sends the request with it
 * and measures both steps. Whether there is a text decides between the search and the
 * recommendations. The service also offers the filters a user starts with and describes filters
 * and sorting for analytics; it keeps no results itself.
 */
import { Injectable, inject } from '@angular/core';
import equal from 'fast-deep-equal';
import { Observable, combineLatest, defer, distinctUntilChanged, map, switchMap } from 'rxjs';
import { EventProperties } from '@/core/analytics/analytics-event';
import { AuthStore } from '@/core/auth/auth.store';
import { BaseService } from '@/core/http/base.service';
import { RecaptchaAction, RecaptchaService } from '@/core/recaptcha/recaptcha.service';
import { Json } from '@/core/util/key-mapping';
import { haveSameElements } from '@/core/util/lists';
import { orElse, switchToVoidOnce } from '@/core/util/stream-operators';
import { StudysetLanguage, StudysetLanguagesService } from '@/data/api/studysets/studyset-languages.service';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { Maintopic, getMaintopicEventName } from '@/models/maintopic';
import { PseudoMaintopicId, isAllSubjectsSelection, isMySubjectsSelection } from '@/models/pseudo-maintopics';
import { RecommendedOriginal } from './recommended-original';
import {
  BooleanSearchFilter,
  DefaultSearchFilters,
  SEARCH_DEFAULT_SORTING,
  SEARCH_FIRST_PAGE,
  SEARCH_PAGE_SIZE,
  SearchFilters,
  SearchParams,
  SearchSorting,
  areLanguageFiltersEqual,
  areSearchFiltersEqual,
} from './search-filters';
import {
  FlashcardSearchResponse,
  SearchDurations,
  SearchSuggestions,
  StudysetSearchResponse,
  StudysetSearchResults,
} from './search-results';

/** What the recommendations for a user depend on. */
export interface DefaultSearchCriteria {
  readonly userMaintopicIds: readonly number[];
  readonly languages: readonly StudysetLanguage[];
}

export interface SearchOptions {
  /** For how many results there would be, without the results. */
  readonly onlyFilterCount?: boolean;
}

/**
 * Pairs each filter with its query parameter. The order here is the order in the studyset query,
 * whatever the order of the user's choice.
 */
const STUDYSET_FILTERS = [
  [BooleanSearchFilter.BY_UNIVERSITY, 'filter_by_university'],
  [BooleanSearchFilter.BY_STUDYFIELD, 'filter_by_studyfield'],
  [BooleanSearchFilter.BY_COURSE_OF_STUDIES, 'filter_by_course'],
  [BooleanSearchFilter.BY_STATE, 'filter_by_state'],
] as const;

/** The one client of the backend's search. Each search takes a captcha token of its own. */
@Injectable({ providedIn: 'root' })
export class SearchService {
  private readonly authStore = inject(AuthStore);
  private readonly baseService = inject(BaseService);
  private readonly recaptchaService = inject(RecaptchaService);

  /**
   * Emits once both the user's subjects and the languages are known, and then when either really
   * changes: each source is compared by content, so a new but equal list causes no new
   * recommendations.
   */
  readonly defaultSearchCriteria$: Observable<DefaultSearchCriteria> = combineLatest({
    userMaintopicIds: inject(UserStoreFacade).user$.pipe(
      map(({ maintopicIds = [] }) => maintopicIds),
      distinctUntilChanged<readonly number[]>(equal),
    ),
    languages: inject(StudysetLanguagesService).defaultStudysetLanguages$.pipe(
      distinctUntilChanged<readonly StudysetLanguage[]>(areLanguageFiltersEqual),
    ),
  });
  /**
   * Must stay below defaultSearchCriteria$, since fields are initialised in order. It also emits
   * when just the user's subjects have changed, with the same languages as before.
   */
  readonly defaultStudysetFilters$: Observable<SearchFilters> = this.defaultSearchCriteria$.pipe(
    map(({ languages }) => ({ ...DefaultSearchFilters, languages })),
  );

  /** For an unfinished text, also an empty one. Answers with nothing after a failure. */
  getSearchSuggestions(search: string): Observable<SearchSuggestions> {
    return this.baseService
      .get<Json>(`studysets/completion-suggestions/?search=${encodeURIComponent(search)}`)
      .pipe(map(SearchSuggestions.fromJson), orElse<SearchSuggestions>({ autocompletions: [], searchHistory: [] }));
  }

  deleteUserSearchHistoryItem(keyword: string): Observable<void> {
    // A failure is replaced by undefined before the value is dropped, so the caller gets the same
    // signal whether or not the entry was deleted.
    return this.baseService
      .delete(`studysets/search-history/?keyword=${encodeURIComponent(keyword)}`)
      .pipe(orElse<unknown>(undefined), switchToVoidOnce());
  }

  /** Those that suit the given subjects, or the user. */
  getRecommendedOriginals(maintopicIds: readonly number[] = []): Observable<RecommendedOriginal[]> {
    return this.baseService
      .get('studysets/recommended-originals/', { params: { subjects: maintopicIds } })
      .pipe(map(RecommendedOriginal.listFromJson));
  }

  /** Without a text these are recommendations. */
  searchForStudysets(params: SearchParams, options: SearchOptions = {}): Observable<StudysetSearchResponse> {
    // The same action goes into the token request and the query, so that the two agree.
    const action = RecaptchaAction.SUBJECT_SEARCH;
    // Built once, at the call. A later subscription sends the same path, but with a new token.
    const path = buildStudysetSearchPath(params, options);
    return this.search(
      action,
      (token) =>
        this.baseService.get<Json>(`${path}&recaptcha_action=${action}&recaptcha=${encodeURIComponent(token)}`),
      (answer, durations) => ({ ...durations, studysetDto: StudysetSearchResults.fromJson(answer) }),
    );
  }

  /** Cards that others share. Without a text these are recommendations. */
  searchForFlashcards(
    params: SearchParams,
    version = '2.1',
    { onlyFilterCount }: SearchOptions = {},
  ): Observable<FlashcardSearchResponse> {
    const action = RecaptchaAction.FLASHCARD_SEARCH;
    // The sorting is not passed on: flashcard queries have no parameter for it.
    const searchParams = buildFlashcardSearchParams(params, onlyFilterCount);
    return this.search(
      action,
      (recaptcha) => {
        // The token goes in as a parameter value here, so it is not encoded by hand as in the
        // studyset path.
        const query = { ...searchParams, recaptcha, recaptcha_action: action };
        // An empty text leads to the recommendations, a blank one of spaces to the search. The
        // version applies to the search alone, and the user id is read when the token has come,
        // not at the call.
        return params.searchText
          ? this.baseService.get(`users/${this.authStore.userId}/search-flashcards/`, { params: query, version })
          : this.baseService.get('flashcards/flashcard_recommendations/', { params: query });
      },
      FlashcardSearchResponse.fromJson,
    );
  }

  /**
   * Compares the filters as a whole and, separately, languages and boolean filters with the
   * defaults, so that analytics can tell which kind was changed.
   */
  getEventPropertiesForSearchFilters(filters: SearchFilters, defaults: SearchFilters): EventProperties {
    const { languages, maintopics, booleanFilters } = filters;
    return {
      languages: languages.map(({ value }) => value),
      languageCount: languages.length,
      maintopics: maintopics.map(getMaintopicEventName),
      maintopicCount: maintopics.length,
      maintopicIds: maintopics.map(({ id }) => id),
      isDefaultFilter: areSearchFiltersEqual(defaults, filters),
      isDefaultLanguageFilter: areLanguageFiltersEqual(defaults.languages, languages),
      isDefaultBooleanFilter: haveSameElements(defaults.booleanFilters, booleanFilters),
    };
  }
  getEventPropertiesForSearchSorting(sorting: SearchSorting): EventProperties {
    return { sorting, isDefaultSorting: sorting === SEARCH_DEFAULT_SORTING };
  }
  /**
   * The keys are maintopicsIds and maintopicsCount here, but maintopicIds and maintopicCount for
   * the search filters, so the two events can't be read by the same names. Without old subjects
   * their three keys are absent; an empty old list still gives them, with a count of 0.
   */
  getEventPropertiesForMaintopicsFilter(
    maintopics: readonly Maintopic[],
    oldMaintopics?: readonly Maintopic[],
  ): EventProperties {
    return {
      maintopics: maintopics.map(getMaintopicEventName),
      maintopicsIds: maintopics.map(({ id }) => id),
      maintopicsCount: maintopics.length,
      ...(oldMaintopics && {
        oldMaintopics: oldMaintopics.map(getMaintopicEventName),
        oldMaintopicsIds: oldMaintopics.map(({ id }) => id),
        oldMaintopicsCount: oldMaintopics.length,
      }),
    };
  }

  private search<Answer, Result>(
    action: RecaptchaAction,
    send: (token: string) => Observable<Answer>,
    read: (answer: Answer, durations: SearchDurations) => Result,
  ): Observable<Result> {
    // Deferred so that the clock starts and a token is fetched at each subscription; a retry thus
    // never reuses a token from the attempt before.
    return defer(() => {
      const start = Date.now();
      return this.recaptchaService.getToken(action).pipe(
        switchMap((token) => {
          // Splits the time at the moment the token arrives. With a start at 0 ms, a token at 400
          // ms and an answer at 1000 ms, the captcha took 0.4 s and the request 0.6 s. The time is
          // taken before read is called, so reading the answer doesn't count.
          const sentAt = Date.now();
          const recaptchaDuration = (sentAt - start) / 1000;
          return send(token).pipe(
            map((answer) => read(answer, { recaptchaDuration, requestDuration: (Date.now() - sentAt) / 1000 })),
          );
        }),
      );
    });
  }
}

/**
 * Joins the parts with an ampersand, starting from a path that already has its question mark;
 * callers can therefore append more parameters in the same way. Without a page neither page nor
 * quantity is sent, even if a quantity was given.
 */
function buildStudysetSearchPath(
  { searchText, searchFilters, sorting = SEARCH_DEFAULT_SORTING, page, quantity = SEARCH_PAGE_SIZE }: SearchParams,
  { onlyFilterCount }: SearchOptions,
): string {
  const { booleanFilters, languages, maintopics } = searchFilters;
  return [
    searchText ? `studysets/search/?search=${encodeURIComponent(searchText)}` : 'studysets/recommendations/?',
    ...STUDYSET_FILTERS.filter(([filter]) => booleanFilters.includes(filter)).map(([, key]) => `${key}=true`),
    ...(languages.length ? [`languages=${languages.map(({ value }) => value).join()}`] : []),
    ...buildSubjectParams(maintopics),
    `order_by=${sorting}`,
    ...(page === undefined ? [] : [`page=${page}`, `quantity=${quantity}`]),
    ...(onlyFilterCount ? ['only_filter_count=true'] : []),
  ].join('&');
}

/**
 * No parameter means no limit by subject. The choice of all subjects or of the user's own is
 * recognised first; any other list is sent with its ids as they are, so all subjects together with
 * subject 5 gives subjects=-2,5.
 */
function buildSubjectParams(maintopics: readonly Maintopic[]): string[] {
  if (!maintopics.length || isAllSubjectsSelection(maintopics)) return [];
  return isMySubjectsSelection(maintopics)
    ? ['filter_by_subjects=true']
    : [`subjects=${maintopics.map(({ id }) => id).join()}`];
}

/**
 * Unlike the studyset query this one has a page and a quantity in each case, and sends boolean
 * filters also when they are false. A false onlyFilterCount becomes undefined, so that it is left
 * out instead.
 */
function buildFlashcardSearchParams(
  { searchText, searchFilters, page = SEARCH_FIRST_PAGE, quantity = SEARCH_PAGE_SIZE }: SearchParams,
  onlyFilterCount: boolean | undefined,
): Json {
  const { booleanFilters, languages, maintopics } = searchFilters;
  // Read twice below: the user's own subjects become a flag, and only positive ids go into the
  // list. Own subjects together with subject 5 thus give filter_by_subjects=true and subjects=5.
  const ids = maintopics.map(({ id }) => id);
  // Without a value, or with an empty list, a parameter is not sent
  return {
    search: searchText,
    filter_by_course: booleanFilters.includes(BooleanSearchFilter.BY_COURSE_OF_STUDIES),
    filter_by_university: booleanFilters.includes(BooleanSearchFilter.BY_UNIVERSITY),
    filter_by_studyfield: booleanFilters.includes(BooleanSearchFilter.BY_STUDYFIELD),
    filter_by_state: booleanFilters.includes(BooleanSearchFilter.BY_STATE),
    filter_by_subjects: ids.includes(PseudoMaintopicId.MY_SUBJECTS),
    quantity,
    page,
    subjects: ids.filter((id) => id > 0),
    languages: languages.map(({ value }) => value),
    only_filter_count: onlyFilterCount || undefined,
  };
}
