/*
 * Checks the textbook search store against a simulated HTTP backend: which requests it sends and
 * cancels, and what state an answer, a failure or a change of tab leaves behind. The tests switch
 * the store on, set texts through the real SearchPageStore and answer the requests by hand. They
 * share one fake analytics object, which is reset before each test so that the reported counts
 * belong to that test alone.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { FakeAnalytics } from '@/core/analytics/analytics.testing';
import { AuthStore } from '@/core/auth/auth.store';
import { NetworkService } from '@/core/platform/network.service';
import { AnalyticsService } from '@/session/analytics.service';
import { textbooksFeature } from '@/data/store/textbooks/textbooks.slice';
import { SearchPageStore } from '../public/search-page.store';
import { TextbookSearchStore } from './textbook-search.store';

describe('TextbookSearchStore', () => {
  const analytics = new FakeAnalytics();
  let http: HttpTestingController;
  let searchPageStore: SearchPageStore;
  let store: TextbookSearchStore;

  beforeEach(() => {
    analytics.trackEvent.mockReset();
    TestBed.configureTestingModule({
      providers: [
        TextbookSearchStore,
        provideHttpClient(),
        provideHttpClientTesting(),
        provideStore({ [textbooksFeature.name]: textbooksFeature.reducer }),
        { provide: AnalyticsService, useValue: analytics },
        { provide: NetworkService, useValue: {} },
      ],
    });
    http = TestBed.inject(HttpTestingController);
    searchPageStore = TestBed.inject(SearchPageStore);
    store = TestBed.inject(TextbookSearchStore);
  });

  // expectOne throws unless exactly one request matches, so a call is an assertion even where its
  // result is not used.
  const expectSearch = (text: string) => http.expectOne(`/api/textbooks/?search=${text}`);
  const reportedResults = () => analytics.trackEvent.mock.calls.map(([{ properties }]) => properties?.['results']);

  it('shows the books with exercises and the count of the server, for the newest text only', () => {
    searchPageStore.setSearchText('ana');
    store.setActive(true);
    const outdated = expectSearch('ana');
    // Has to come before the first request is answered, as only a running one can be cancelled.
    searchPageStore.setSearchText('analysis');
    expect(outdated.cancelled).toBe(true);
    expect(store.isSearching()).toBe(true);
    // The second book has no exercise count and is left out, while the total stays 2. Tracking
    // reports the 1 book that is shown.
    expectSearch('analysis').flush({ results: [{ id: 1, exercise_count: 3 }, { id: 2 }], count: 2 });
    expect(store.isSearching()).toBe(false);
    expect(store.textbooks().map(({ id }) => id)).toEqual([1]);
    expect(store.resultCount()).toBe(2);
    // A single entry also proves that the cancelled search reported nothing.
    expect(reportedResults()).toEqual([1]);
  });

  it('abandons a search when its tab is left, and repeats it on return', () => {
    store.setActive(true);
    const abandoned = expectSearch('');
    store.setActive(false);
    // Changed while the tab is inactive, so the request for it may go out only after the return.
    searchPageStore.setSearchText('physik');
    expect(abandoned.cancelled).toBe(true);
    expect(store.isSearching()).toBe(false);
    store.setActive(true);
    expectSearch('physik');
  });

  it('keeps what it has found while the same search is repeated, also when that fails', () => {
    vi.spyOn(console, 'error').mockReturnValue();
    store.setActive(true);
    expectSearch('').flush({ results: [{ id: 1, exercise_count: 3 }], count: 1 });
    store.setActive(false);
    store.setActive(true);
    // The text has been answered before, so the repeated search shows no loading state.
    expect(store.isSearching()).toBe(false);
    expectSearch('').flush(null, { status: 500, statusText: 'Error' });
    expect(store.hasFailed()).toBe(false);
    expect(store.textbooks()).toHaveLength(1);
  });

  it('says that a search has failed, and repeats it when asked', () => {
    vi.spyOn(console, 'error').mockReturnValue();
    store.setActive(true);
    expectSearch('').flush(null, { status: 500, statusText: 'Error' });
    // The count is undefined rather than 0, because hasFailed is derived from it and must tell a
    // failure from an empty result.
    expect(store.state()).toMatchObject({ isSearching: false, resultCount: undefined, textbooks: [] });
    expect(store.hasFailed()).toBe(true);
    // A failed search is reported too, with 0 results.
    expect(reportedResults()).toEqual([0]);
    store.retry();
    expectSearch('').flush({ results: [], count: 0 });
    expect(store.hasFailed()).toBe(false);
    // Shows that neither the failure nor the retry has ended the stream of texts.
    searchPageStore.setSearchText('physik');
    expectSearch('physik');
  });

  it('does not show the next user what the last one has searched for', () => {
    TestBed.inject(AuthStore).setAuthData({ id: 1, token: 'token' });
    searchPageStore.setSearchText('liebeskummer');
    // The logout between the two logins comes after the text was set, so the text belongs to the
    // first session.
    TestBed.inject(AuthStore).setAuthData(undefined);
    TestBed.inject(AuthStore).setAuthData({ id: 2, token: 'token' });
    store.setActive(true);
    // The request must no longer carry the text of the first user.
    expectSearch('');
  });
});
