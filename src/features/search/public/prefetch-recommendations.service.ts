/*
 * Asks for studyset recommendations once a logged-in user's data are there, and keeps the newest
 * result for whoever subscribes later. Nothing is fetched before init(), which leads login state,
 * user and criteria through nested switchMaps into fetch() and writes the outcome to
 * recommendations$. A change further out drops the request under way, so a late answer for former
 * criteria or a former user does not get in. A request that fails or ends without an answer still
 * yields a value, which spares subscribers of recommendedSetsDto$ an endless wait.
 */
import { Injectable, inject } from '@angular/core';
import {
  BehaviorSubject,
  Observable,
  catchError,
  concat,
  defaultIfEmpty,
  filter,
  map,
  of,
  switchMap,
  take,
  tap,
} from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { LoggerService } from '@/core/errors/logger.service';
import { LocalizedPropertyName } from '@/core/i18n/localized-property';
import { TranslationService } from '@/core/i18n/translation.service';
import { MaintopicsStoreFacade } from '@/data/store/maintopics/maintopics-store.facade';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { ALL_SUBJECTS_MAINTOPIC } from '@/models/pseudo-maintopics';
import { AnalyticsService } from '@/session/analytics.service';
import { injectPrefetchCriteria, toPrefetchParams } from './prefetch-criteria';
import { SEARCH_DEFAULT_SORTING } from './search-filters';
import { EMPTY_STUDYSET_SEARCH_RESULTS, StudysetSearchResponse } from './search-results';
import { DefaultSearchCriteria, SearchService } from './search.service';

export interface PrefetchedRecommendations extends StudysetSearchResponse {
  /**
   * True after a failure too; a requestDuration of FAILED_PREFETCH_DURATION then tells it from a
   * search without results.
   */
  readonly hasLoaded: boolean;
}

/** Of recommendations that did not load: nobody knows whether there are any. */
export const FAILED_PREFETCH_DURATION = -1;

/**
 * Held before the first answer, during a new fetch and after a logout. Its duration is -1 as in
 * FAILED, so only hasLoaded tells waiting from failure.
 */
const NOT_LOADED: PrefetchedRecommendations = {
  studysetDto: EMPTY_STUDYSET_SEARCH_RESULTS,
  requestDuration: FAILED_PREFETCH_DURATION,
  recaptchaDuration: 0,
  hasLoaded: false,
};
const FAILED: PrefetchedRecommendations = { ...NOT_LOADED, hasLoaded: true };

/** Has studysets ready when the user opens the search. */
@Injectable({ providedIn: 'root' })
export class PrefetchRecommendationsService {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly authStore = inject(AuthStore);
  private readonly loggerService = inject(LoggerService);
  private readonly maintopicsStoreFacade = inject(MaintopicsStoreFacade);
  private readonly searchService = inject(SearchService);
  private readonly translationService = inject(TranslationService);
  private readonly userStoreFacade = inject(UserStoreFacade);
  private readonly criteria$ = injectPrefetchCriteria();

  private readonly recommendations$ = new BehaviorSubject(NOT_LOADED);
  /** Silent while they are on their way. */
  readonly recommendedSetsDto$ = this.recommendations$.pipe(filter(({ hasLoaded }) => hasLoaded));

  /**
   * To be called once: nothing here ends the subscription, and a second call would add another
   * that sends its own requests.
   */
  init(): void {
    // NOT_LOADED goes first, so that someone who subscribes during a new fetch waits for it
    // instead of getting the result for the old criteria.
    const fetched$ = this.userStoreFacade.userAvailable$.pipe(
      switchMap(() => this.criteria$),
      switchMap((criteria) => concat(of(NOT_LOADED), this.fetch(criteria))),
    );
    this.authStore.isUserLoggedIn$
      .pipe(switchMap((isLoggedIn) => (isLoggedIn ? fetched$ : of(NOT_LOADED))))
      .subscribe((recommendations) => this.recommendations$.next(recommendations));
  }

  /**
   * Turns an error into FAILED within the inner stream: if it reached init(), it would end the
   * subscription there, and later criteria would fetch nothing. The tracking stands before
   * catchError, so a failed request sends no event.
   */
  private fetch(criteria: DefaultSearchCriteria): Observable<PrefetchedRecommendations> {
    return this.searchService.searchForStudysets(toPrefetchParams(criteria)).pipe(
      tap((response) => this.trackFetch(criteria, response)),
      map((response) => ({ ...response, hasLoaded: true })),
      catchError((error: unknown) => {
        this.loggerService.error('Prefetching search recommendations failed', error);
        return of(FAILED);
      }),
      // A request that was held back in a maintenance
      defaultIfEmpty(FAILED),
    );
  }

  private trackFetch(
    { languages, userMaintopicIds }: DefaultSearchCriteria,
    { studysetDto, requestDuration, recaptchaDuration }: StudysetSearchResponse,
  ): void {
    // take(1) keeps later changes in the store from sending the event again. The ids reported are
    // those of the maintopics found: with userMaintopicIds [2, 5] and only 2 in the store, the
    // event holds [2].
    this.maintopicsStoreFacade
      .maintopics({ filter: ({ id }) => userMaintopicIds.includes(id) })
      .pipe(take(1))
      .subscribe((maintopics) =>
        this.analyticsService.trackEvent({
          action: 'search_results_auto_prefetch',
          properties: {
            languages: languages.map(({ value }) => value),
            sorting: SEARCH_DEFAULT_SORTING,
            onlyMyState: false,
            onlyMyUniversity: false,
            onlyMyCourseOfStudies: false,
            onlyMySubjects: false,
            results: studysetDto.count,
            maintopics: ALL_SUBJECTS_MAINTOPIC.defaultNameForEvents,
            maintopicIds: ALL_SUBJECTS_MAINTOPIC.id,
            userMaintopics: maintopics.map((maintopic) =>
              this.translationService.getLocalizedProperty(maintopic, LocalizedPropertyName.NAME),
            ),
            userMaintopicIds: maintopics.map(({ id }) => id),
            requestDuration,
            recaptchaDuration,
          },
        }),
      );
  }
}
