/*
 * Checks which tab is current as country and language change, what a chosen suggestion does to the
 * search, and when a visit is reported. The tests push values into subjects that stand in for
 * user, language and URL, and read the newest view model from vm right after, without waiting. The
 * subjects for user and language are made once and keep their last value from test to test, while
 * the URL starts anew on the feed.
 */
import { TestBed } from '@angular/core/testing';
import { BehaviorSubject, of } from 'rxjs';
import { FakeAnalytics } from '@/core/analytics/analytics.testing';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { AuthStore } from '@/core/auth/auth.store';
import { provideTexts } from '@/core/i18n/texts.testing';
import { RouterStoreFacade } from '@/core/router-state/router-store.facade';
import { MaintopicsProxyService } from '@/data/api/maintopics/maintopics-proxy.service';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { CountryId } from '@/models/country';
import { Maintopic } from '@/models/maintopic';
import { User } from '@/models/user';
import { AnalyticsService } from '@/session/analytics.service';
import { SearchBarOptionType } from './search-bar-option';
import { SearchBreadcrumbsStore } from './search-breadcrumbs.store';
import { SearchPageStore, SearchPageViewModel } from './search-page.store';
import { SearchTab } from './search-tab';
import { SearchTrackingService } from './search-tracking.service';

const { EXPLAIN_AI, STUDYSETS, TEXTBOOKS } = SearchTab;

describe('SearchPageStore', () => {
  const analytics = new FakeAnalytics();
  const openedTabs: SearchTab[] = [];
  const language$ = new BehaviorSubject<{ value: 'de' | 'es' | 'fr'; isPupil: boolean }>({
    value: 'fr',
    isPupil: false,
  });
  const user$ = new BehaviorSubject({ countryId: CountryId.FRANCE } as User);
  let url$: BehaviorSubject<string>;
  const patchSearchFilters = vi.fn();
  let store: SearchPageStore;
  let vm: SearchPageViewModel;

  beforeEach(() => {
    // Emptied in place, because the fake tracking service pushes into this very array.
    openedTabs.length = 0;
    analytics.trackEvent.mockClear();
    url$ = new BehaviorSubject('/tabs/feed');
    TestBed.configureTestingModule({
      providers: [
        provideTexts({ language$ }),
        { provide: AnalyticsService, useValue: analytics },
        { provide: AppStoreFacade, useValue: { showOfflineDisclaimer$: of(false) } },
        { provide: MaintopicsProxyService, useValue: { fetchMaintopicsIfNecessary: () => of(undefined) } },
        { provide: RouterStoreFacade, useValue: { url$ } },
        { provide: SearchTrackingService, useValue: { trackTabOpen: (tab: SearchTab) => openedTabs.push(tab) } },
        { provide: UserStoreFacade, useValue: { user$ } },
      ],
    });
    // The constructor already subscribes to URL, language and user, so the fakes and url$ have to
    // be there before this.
    store = TestBed.inject(SearchPageStore);
    store.setSearchFilterStoreDelegate({ patchSearchFilters });
    store.vm$.subscribe((value) => (vm = value));
  });

  // French has all tabs and France has textbooks. Germany takes the textbooks away, so the tab
  // falls back to studysets; Spanish then leaves no strip of tabs at all. German brings the
  // explanations back and selects them, because the step from Spanish changes whether all tabs
  // exist; a step from French to German would not move the user.
  it('never leaves the user on a tab that is gone', () => {
    expect([vm.currentTab, vm.showTextbookSearch]).toEqual([EXPLAIN_AI, true]);
    store.setCurrentTab(TEXTBOOKS);
    user$.next({ countryId: CountryId.GERMANY } as User);
    expect([vm.currentTab, vm.showTextbookSearch]).toEqual([STUDYSETS, false]);
    language$.next({ value: 'es', isPupil: false });
    expect([vm.currentTab, vm.showSearchTabs]).toEqual([STUDYSETS, false]);
    language$.next({ value: 'de', isPupil: false });
    expect(vm.currentTab).toBe(EXPLAIN_AI);
  });

  it('searches for what is chosen, and forgets all but the tab when the next user logs in', () => {
    TestBed.inject(AuthStore).setAuthData({ id: 1, token: 'token' });
    store.setCurrentTab(STUDYSETS);
    store.setSearchbarFocusedAndShowSuggestions(true);
    // The right tab is chosen, but open suggestions hold the search back.
    expect(vm.isStudysetSearchActive).toBe(false);
    // Its subject is not one of the user's country
    store.onSuggestionSelected({ type: SearchBarOptionType.SUGGESTION, value: 'Genes' });
    // Has to be checked before a subject is chosen below, since that does call the delegate, and
    // the mock is not cleared between tests.
    expect(patchSearchFilters).not.toHaveBeenCalled();
    expect([vm.searchText, vm.visibleSearchText, vm.isStudysetSearchActive]).toEqual(['Genes', 'Genes', true]);
    store.onSuggestionSelected({
      type: SearchBarOptionType.MAINTOPIC,
      value: 'Art',
      maintopic: Maintopic.fromJson({}),
    });
    expect(vm.searchText).toBe('');
    // A subject searches with an empty text, which is not added as a step; the step for Genes was
    // cleared just before.
    expect(TestBed.inject(SearchBreadcrumbsStore).breadcrumbs()).toEqual([]);
    store.setSearchText('heartbreak');
    TestBed.inject(AuthStore).setAuthData(undefined);
    // Nobody may ask the server for anything else now
    expect(vm.searchText).toBe('heartbreak');
    TestBed.inject(AuthStore).setAuthData({ id: 2, token: 'token' });
    // The reset at the login covers the texts and the state of the search bar, but not currentTab.
    expect([vm.searchText, vm.currentTab]).toEqual(['', STUDYSETS]);
  });

  // The first two URLs differ only in their query and count as one visit; the studyset ends it,
  // and the last URL starts the second. Each visit reports the current tab anew, and the change to
  // studysets adds a third entry without being another visit.
  it('reports the tab again when the user comes back to the page', () => {
    for (const url of ['/tabs/search?subjectId=2', '/tabs/search', '/studyset/3', '/tabs/search']) url$.next(url);
    store.setCurrentTab(STUDYSETS);
    expect(openedTabs).toEqual([EXPLAIN_AI, EXPLAIN_AI, STUDYSETS]);
    expect(analytics.actions.filter((action) => action === 'subject_search_open')).toHaveLength(2);
  });
});
