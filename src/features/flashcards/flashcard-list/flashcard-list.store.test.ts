/*
 * Tests the list store against a fake data service whose streams the tests drive by hand. A
 * changed filter is passed straight back into the settings stream, so the store sees its own
 * changes as it would see those of others. Each test calls open first, which builds fresh streams
 * and a new store, and then pushes settings, pages or failures and checks what the store shows or
 * asks for.
 */
import { TestBed } from '@angular/core/testing';
import { BehaviorSubject, Subject, of } from 'rxjs';
import { MessageService } from '@/core/bus/message.service';
import { FlashcardDataService, FlashcardPage } from '@/features/learning/public/flashcard-data/flashcard-data.service';
import { FlashcardsLoading } from '@/features/learning/public/flashcard-data/flashcards-loading';
import { FlashcardFilterSettings, getDefaultFilterSettings } from '@/models/flashcard-filter-settings';
import { FlashcardOrderMode } from '@/models/flashcard-order-mode';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { UtilsService } from '@/ui/overlays/utils.service';
import { FlashcardListSelectionStore } from '../public/flashcard-selection/flashcard-list-selection.store';
import { FlashcardListStore } from './flashcard-list.store';

describe('FlashcardListStore', () => {
  // Default settings without a location. The first test relies on their order being SMART.
  const practice = getDefaultFilterSettings();
  let settings$: BehaviorSubject<FlashcardFilterSettings>;
  let flashcards$: Subject<FlashcardPage>;
  let loading$: Subject<FlashcardsLoading>;
  // Closes the loop from the store to the settings and back. It looks up settings$ when called, so
  // it reaches the stream of the current test.
  const onFlashcardFilterChanged = vi.fn((settings: FlashcardFilterSettings) => settings$.next(settings));
  // Completes at once and brings no cards, so pages arrive only when a test sends them through
  // flashcards$.
  const fetchNextFlashcards = vi.fn(() => of(undefined));
  const forceReload = vi.fn(() => of(undefined));

  function open({ fixedFlashcardOrder }: { readonly fixedFlashcardOrder?: string } = {}): FlashcardListStore {
    // The mocks are shared by all tests. Clearing removes their recorded calls and keeps their
    // implementations.
    vi.clearAllMocks();
    settings$ = new BehaviorSubject(practice);
    flashcards$ = new Subject();
    loading$ = new Subject();
    const dataService = { flashcards$, loading$, onFlashcardFilterChanged, fetchNextFlashcards, forceReload };
    TestBed.configureTestingModule({
      providers: [
        FlashcardListStore,
        { provide: CustomDialogService, useValue: { showAlertMessage: vi.fn() } },
        { provide: FlashcardDataService, useValue: { ...dataService, filterSettings$: settings$ } },
        { provide: FlashcardListSelectionStore, useValue: { studyset: () => ({ fixedFlashcardOrder }) } },
        { provide: UtilsService, useValue: { handlePotentialOfflineError: () => false } },
      ],
    });
    // Injecting creates the store, and its constructor already sends the list's default settings.
    // One filter change is thus recorded before a test does anything.
    return TestBed.inject(FlashcardListStore);
  }

  it.each([
    ['shows the newest first again', {}, FlashcardOrderMode.NEWEST_FIRST],
    ['leaves the order to a studyset that has its own', { fixedFlashcardOrder: 'smart' }, FlashcardOrderMode.SMART],
  ])('after practice it %s', (_, studyset, orderMode) => {
    open(studyset);
    const messageService = TestBed.inject(MessageService);
    messageService.sendLearnFlashcardsPageOpenChange(true);
    // Practice puts its own order into the shared settings. While its page is open the store must
    // leave that alone.
    settings$.next(practice);
    expect(settings$.value.orderMode).toBe(FlashcardOrderMode.SMART);
    // Closing practice is the moment at which the store may replace the order, unless the studyset
    // has a fixed one.
    messageService.sendLearnFlashcardsPageOpenChange(false);
    expect(settings$.value.orderMode).toBe(orderMode);
  });

  it('searches for what has rested, and takes over what others search for', () => {
    vi.useFakeTimers();
    const store = open();
    // The first recorded call comes from the constructor and is no search, so it is cut off.
    const searched = () => onFlashcardFilterChanged.mock.calls.slice(1).map(([{ searchString }]) => searchString);
    const type = (text: string, pause: number) => {
      store.searchText.set(text);
      // The text reaches the debounce through an effect, and effects run only with a tick. Without
      // it the clock would advance before the store had heard of the text.
      TestBed.tick();
      vi.advanceTimersByTime(pause);
    };
    // After 300 ms the pause of 500 is not over, so 'a' is replaced by 'ab' and never searched
    // for.
    type('a', 300);
    type('ab', 500);
    expect([searched(), store.isSearching()]).toEqual([['ab'], true]);
    // The text is back at 'ab' before 'abc' has rested. As 'ab' is already applied, no second
    // search goes out.
    type('abc', 300);
    type('ab', 500);
    expect(searched()).toEqual(['ab']);
    // The arrival of a page ends the search, which the error further down must do as well.
    flashcards$.next({ flashcardIds: [1], totalCount: 1 });

    // Somebody else empties the search. The typed text equals the applied one at this point, so it
    // follows.
    settings$.next({ ...settings$.value, searchString: '' });
    expect(store.searchText()).toBe('');
    // The same text counts as new, because the applied search has been empty in between.
    type('ab', 500);
    expect(searched()).toEqual(['ab', 'ab']);
    loading$.next({ loading: false, loaded: false, error: new Error('500') });
    expect(store.isSearching()).toBe(false);
    vi.useRealTimers();
  });

  it('asks again for the page that has failed, and for everything when nothing has come yet', () => {
    const store = open();
    const fail = () => loading$.next({ loading: false, loaded: false, error: new Error('500') });
    fail();
    expect([store.isLoading(), store.hasFailed()]).toEqual([false, true]);
    // Page 1 has never arrived, so there is no next page to ask for, and everything is loaded
    // again.
    store.loadMore();
    expect(forceReload).toHaveBeenCalledOnce();
    flashcards$.next({ flashcardIds: [1, 2], totalCount: 9, pageNumber: 2 });
    // Page 2 was the last to arrive. A failure does not move the page number, so both rounds ask
    // for page 3.
    for (let i = 0; i < 2; i++) {
      store.loadMore();
      fail();
    }
    const page = { pageNumber: 3, isSubsequentCall: true, appendChunk: true };
    expect(fetchNextFlashcards.mock.calls).toEqual([[page], [page]]);
    expect(forceReload).toHaveBeenCalledOnce();
  });

  it('leaves neither search nor tags behind', () => {
    open();
    settings$.next({ ...settings$.value, searchString: 'ab', filterTagIds: [1] });
    // Destroys the injector and with it the store, whose cleanup writes to the settings one last
    // time.
    TestBed.resetTestingModule();
    expect(settings$.value).toMatchObject({ searchString: '', filterTagIds: undefined });
  });
});
