/*
 * Runs FlashcardSearchStore against a fake search service whose answers the tests give by hand.
 * Each call leaves its parameters and an open subject in requests, and answer() settles the newest
 * of them, so a test can leave an older request hanging. What the store has done is then read from
 * asked(), the requests sent, and ids(), the cards in the list.
 */
import { TestBed } from '@angular/core/testing';
import { BehaviorSubject, Subject, of } from 'rxjs';
import { FakeAnalytics } from '@/core/analytics/analytics.testing';
import { AuthStore } from '@/core/auth/auth.store';
import { AnalyticsService } from '@/session/analytics.service';
import { SearchFiltersStore } from '../search-filters/search-filters.store';
import { FlashcardRecommendationsService } from './flashcard-recommendations.service';
import { FlashcardSearchStore } from './flashcard-search.store';
import { FAILED_FLASHCARD_SEARCH, FlashcardSearchService } from './flashcard-search.service';
import { DefaultSearchFilters } from './search-filters';
import { SearchPageStore } from './search-page.store';
import { SearchTrackingService } from './search-tracking.service';

describe('results of a search', () => {
  // Serves as both the current and the default filters, so that no filter counts as changed.
  const filters = { ...DefaultSearchFilters, languages: [{ value: 'de' }] };
  let requests: { page: number; searchText: string; answer$: Subject<unknown> }[];
  let recommendations$: Subject<unknown>;
  let searchText$: BehaviorSubject<string>;
  let store: FlashcardSearchStore;

  // The total is independent of the cards given: pageOf(12, 1, 2) claims 12 results but brings
  // two.
  const pageOf = (totalCount: number, ...ids: number[]) => ({ totalCount, flashcards: ids.map((id) => ({ id })) });
  // Completes as a finished request does, then lets waiting promise callbacks run before the test
  // looks at the store.
  const answer = async (response: unknown) => {
    const { answer$ } = requests.at(-1)!;
    answer$.next(response);
    answer$.complete();
    await Promise.resolve();
  };
  const ids = () => store.flashcards().map(({ id }) => id);
  const asked = () => requests.map(({ page, searchText }) => `${searchText} ${page}`);

  beforeEach(async () => {
    vi.spyOn(console, 'error').mockReturnValue();
    requests = [];
    recommendations$ = new Subject();
    searchText$ = new BehaviorSubject('cell');
    const searchFlashcards = (params: { page: number; searchText: string }) => {
      const answer$ = new Subject();
      requests.push({ ...params, answer$ });
      return answer$;
    };
    TestBed.configureTestingModule({
      providers: [
        { provide: AnalyticsService, useValue: new FakeAnalytics() },
        { provide: FlashcardRecommendationsService, useValue: { recommendedFlashcardsResponse$: recommendations$ } },
        { provide: FlashcardSearchService, useValue: { searchFlashcards } },
        { provide: SearchFiltersStore, useValue: { searchFilters$: of(filters), defaultFilters$: of(filters) } },
        { provide: SearchPageStore, useValue: { searchText$ } },
        { provide: SearchTrackingService, useValue: { trackResultsFetchedSearch: vi.fn() } },
      ],
    });
    store = TestBed.inject(FlashcardSearchStore);
    store.setIsActive(true);
    // Lets the request for the first page of "cell" go out, as answer() needs an entry in
    // requests.
    await Promise.resolve();
  });

  // Two calls in a row send one request for page 2. Its failure keeps cards 1 and 2, and the next
  // call asks for page 2 again instead of skipping it. Card 2 comes a second time there but is
  // listed once. The last call sends nothing although only 3 of 12 cards are listed, so the end
  // cannot be judged by the length of the list.
  it('come each once, however often more is asked for, and end', async () => {
    await answer(pageOf(12, 1, 2));
    store.loadNextPage();
    store.loadNextPage();
    await answer(FAILED_FLASHCARD_SEARCH);
    expect([store.hasFailed(), ids()]).toEqual([true, [1, 2]]);
    store.loadNextPage();
    await answer(pageOf(12, 2, 3));
    store.loadNextPage();
    expect(asked()).toEqual(['cell 1', 'cell 2', 'cell 2']);
    expect(ids()).toEqual([1, 2, 3]);
  });

  it('are those for the newest text, and stay while the user is elsewhere', async () => {
    await answer(pageOf(30, 1));
    store.loadNextPage();
    searchText$.next('atom');
    await Promise.resolve();
    // The old list goes at once, while page 2 of "cell" is still unanswered.
    expect([store.isSearching(), ids()]).toEqual([true, []]);
    await answer(pageOf(30, 4));
    store.loadNextPage();
    await answer(pageOf(30, 5));
    store.setIsActive(false);
    store.setIsActive(true);
    await Promise.resolve();
    // Coming back has asked for page 2 of "atom" once more. As its cards are already listed, the
    // failure neither removes them nor shows as one.
    await answer(FAILED_FLASHCARD_SEARCH);
    expect(asked()).toEqual(['cell 1', 'cell 2', 'atom 1', 'atom 2', 'atom 2']);
    expect([store.hasFailed(), ids()]).toEqual([false, [4, 5]]);
    // The login comes first so that the logout after it is a change, which empties the list.
    TestBed.inject(AuthStore).setAuthData({ id: 1, token: 'token' });
    TestBed.inject(AuthStore).setAuthData(undefined);
    expect(ids()).toEqual([]);
  });

  it('begin with the recommendations, which the search asks for itself when they have failed', async () => {
    searchText$.next('');
    await Promise.resolve();
    recommendations$.next(FAILED_FLASHCARD_SEARCH);
    // The blank before the 1 follows the empty text. There is one such request, sent for the
    // failed recommendations.
    expect(asked()).toEqual(['cell 1', ' 1']);
    // Recommendations that arrive after all fill the list, though the store's own request is still
    // open.
    recommendations$.next(pageOf(30, 6));
    expect(ids()).toEqual([6]);
    store.loadNextPage();
    await answer(pageOf(30, 7));
    // Others than before must not take the place of a list in which the user has gone on
    recommendations$.next(pageOf(30, 8));
    expect(ids()).toEqual([6, 7]);
  });
});
