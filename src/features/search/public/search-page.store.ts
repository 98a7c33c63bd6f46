import { Injectable, inject } from '@angular/core';
import { ComponentStore } from '@ngrx/component-store';
import { EMPTY, Observable, combineLatest, distinctUntilChanged, filter, map, startWith, switchMap, take } from 'rxjs';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { AuthStore } from '@/core/auth/auth.store';
import { SupportedLanguage } from '@/core/i18n/languages';
import { TranslationService } from '@/core/i18n/translation.service';
import { RouterStoreFacade } from '@/core/router-state/router-store.facade';
import { filterDefined, orElse } from '@/core/util/stream-operators';
import { MaintopicsProxyService } from '@/data/api/maintopics/maintopics-proxy.service';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { isDachUser, isPupil } from '@/models/user-predicates';
import { AnalyticsService } from '@/session/analytics.service';
import { SearchBarOption, SearchBarOptionType } from './search-bar-option';
import { SearchBreadcrumbsStore } from './search-breadcrumbs.store';
import { SearchFilters } from './search-filters';
import { SearchTab } from './search-tab';
import { SearchTrackingService } from './search-tracking.service';

interface SearchPageState {
  /** Follows every key. */
  readonly visibleSearchText: string;
  /** What is searched for: the visible text once the user has confirmed it. */
  readonly searchText: string;
  readonly currentTab: SearchTab | undefined;
  readonly isSearchbarFocused: boolean;
  readonly showSearchSuggestions: boolean;
}

export interface SearchPageViewModel extends SearchPageState {
  readonly showSmartExplainTab: boolean;
  readonly showFlashcardSearch: boolean;
  readonly showTextbookSearch: boolean;
  /** Otherwise there are only studysets, without a strip of tabs. */
  readonly showSearchTabs: boolean;
  /** Key of the text in the empty field. */
  readonly searchPlaceholder: string;
  readonly isStudysetSearchActive: boolean;
  readonly isFlashcardSearchActive: boolean;
  readonly isTextbookSearchActive: boolean;
  readonly showOfflineDisclaimer: boolean;
}

/** What this store needs of `SearchFiltersStore`, which needs this one. */
export interface SearchFiltersDelegate {
  patchSearchFilters(filters: Partial<SearchFilters>): void;
}

/** What the AI explains, and the cards of others, exist in these. */
const LANGUAGES_WITH_ALL_TABS: readonly SupportedLanguage[] = ['de', 'en', 'en-gb', 'fr'];

const noSearch = { visibleSearchText: '', searchText: '', isSearchbarFocused: false, showSearchSuggestions: false };

/** Lives as long as the app, so that a search is still there when the user comes back to the page. */
@Injectable({ providedIn: 'root' })
export class SearchPageStore extends ComponentStore<SearchPageState> {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly searchBreadcrumbsStore = inject(SearchBreadcrumbsStore);
  private readonly searchTrackingService = inject(SearchTrackingService);
  private readonly userStoreFacade = inject(UserStoreFacade);
  private searchFiltersDelegate?: SearchFiltersDelegate;

  readonly visibleSearchText = this.selectSignal((state) => state.visibleSearchText);
  readonly searchText = this.selectSignal((state) => state.searchText);
  readonly searchText$ = this.select((state) => state.searchText);
  /** Without the blank that keyboards put after a word that they have offered. */
  readonly suggestionSearchText = this.selectSignal((state) => state.visibleSearchText.trim());
  readonly suggestionSearchText$ = this.select((state) => state.visibleSearchText.trim());
  readonly currentTab$ = this.select((state) => state.currentTab);
  readonly isSearchbarFocused$ = this.select((state) => state.isSearchbarFocused);

  readonly isPupil$ = this.userStoreFacade.isPupil$;
  readonly isDachUser$ = this.userStoreFacade.user$.pipe(map(isDachUser), distinctUntilChanged());
  readonly shouldShowSmartExplainTab$ = inject(TranslationService).language$.pipe(
    map(({ value }) => LANGUAGES_WITH_ALL_TABS.includes(value)),
  );
  readonly showFlashcardSearch$ = this.shouldShowSmartExplainTab$;

  /** Whether the user is on the page. Ionic tells a tab's page nothing when another one covers it. */
  readonly isPageActive$ = inject(RouterStoreFacade).url$.pipe(
    map((url) => url.split('?')[0]!.endsWith('search')),
    distinctUntilChanged(),
  );

  readonly vm$: Observable<SearchPageViewModel> = combineLatest([
    this.state$,
    this.shouldShowSmartExplainTab$,
    this.userStoreFacade.user$,
    inject(AppStoreFacade).showOfflineDisclaimer$.pipe(startWith(false)),
  ]).pipe(
    map(([state, hasAllTabs, user, showOfflineDisclaimer]) => {
      const showTextbookSearch = !isDachUser(user);
      const isActive = (tab: SearchTab) =>
        state.currentTab === tab && !state.showSearchSuggestions && !showOfflineDisclaimer;
      return {
        ...state,
        showSmartExplainTab: hasAllTabs,
        showFlashcardSearch: hasAllTabs,
        showTextbookSearch,
        showSearchTabs: hasAllTabs || showTextbookSearch,
        searchPlaceholder: isPupil(user) ? 'SEARCH.PLACEHOLDER_PUPIL' : 'SEARCH.PLACEHOLDER_STUDENTS',
        isStudysetSearchActive: isActive(SearchTab.STUDYSETS),
        isFlashcardSearchActive: isActive(SearchTab.FLASHCARDS),
        isTextbookSearchActive: isActive(SearchTab.TEXTBOOKS),
        showOfflineDisclaimer,
      };
    }),
  );

  /** Tells that the subjects of the user's country are there, and each time the user has chosen other ones. */
  readonly maintopicsForStudysetSuggestions$: Observable<void> = inject(MaintopicsProxyService)
    .fetchMaintopicsIfNecessary()
    .pipe(
      orElse<void>(undefined),
      take(1),
      switchMap(() => this.userStoreFacade.userMaintopicIds$),
      map(() => undefined),
    );

  constructor() {
    super({ ...noSearch, currentTab: undefined });
    this.chooseTab();
    this.trackVisits();
    // Not at the logout: the page may still be there then, and would ask for what belongs to the empty text
    inject(AuthStore)
      .isUserLoggedIn$.pipe(filter(Boolean))
      .subscribe(() => this.patchState(noSearch));
  }

  setVisibleSearchText(visibleSearchText: string): void {
    this.patchState({ visibleSearchText });
  }
  setSearchText(searchText: string): void {
    this.patchState({ searchText });
  }
  setCurrentTab(currentTab: SearchTab): void {
    this.patchState({ currentTab });
  }
  setSearchbarFocusedAndShowSuggestions(isSearchbarFocused: boolean): void {
    this.patchState({ isSearchbarFocused, showSearchSuggestions: true });
  }
  setShowSearchSuggestions(showSearchSuggestions: boolean): void {
    this.patchState({ showSearchSuggestions, isSearchbarFocused: showSearchSuggestions });
  }

  /** The suggestions stay open: the tap that took the focus may be on one of them. */
  onSearchbarBlurred(): void {
    setTimeout(() => this.patchState({ isSearchbarFocused: false }));
  }

  onSuggestionSelected({ type, value, maintopic }: SearchBarOption): void {
    const isSubject = type === SearchBarOptionType.MAINTOPIC;
    const text = isSubject ? '' : value;
    this.setShowSearchSuggestions(false);
    this.patchState({ visibleSearchText: text, searchText: text });
    // The subject of a studyset may not be among those that the user's country has
    if (maintopic && (isSubject || type === SearchBarOptionType.SUGGESTION))
      this.searchFiltersDelegate?.patchSearchFilters({ maintopics: [maintopic] });
    this.searchBreadcrumbsStore.clearBreadcrumbsAndSetBreadcrumb(text);
  }

  /** Goes back to what is searched for. */
  onCancelPress(): void {
    this.analyticsService.trackEvent({ action: 'search_suggestions_close' });
    this.patchState(({ searchText }) => ({ showSearchSuggestions: false, visibleSearchText: searchText }));
  }

  setSearchFilterStoreDelegate(delegate: SearchFiltersDelegate): void {
    this.searchFiltersDelegate = delegate;
  }

  /** The first one once for as long as the app runs; later only when a tab comes or goes. */
  private chooseTab(): void {
    this.shouldShowSmartExplainTab$
      .pipe(distinctUntilChanged())
      .subscribe((hasAllTabs) => this.setCurrentTab(hasAllTabs ? SearchTab.EXPLAIN_AI : SearchTab.STUDYSETS));
    this.isDachUser$
      .pipe(filter((isDach) => isDach && this.get().currentTab === SearchTab.TEXTBOOKS))
      .subscribe(() => this.setCurrentTab(SearchTab.STUDYSETS));
  }

  private trackVisits(): void {
    this.isPageActive$
      .pipe(
        switchMap((isActive) => {
          if (!isActive) return EMPTY;
          this.analyticsService.trackEvent({ action: 'subject_search_open' });
          return this.currentTab$.pipe(filterDefined());
        }),
      )
      .subscribe((tab) => {
        this.searchTrackingService.currentSearchTab = tab;
        this.searchTrackingService.trackTabOpen(tab);
      });
  }
}
