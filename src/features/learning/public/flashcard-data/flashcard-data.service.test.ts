/*
 * Runs the flashcard data service against a real store and replaces the HTTP layer by one function
 * that answers by path. The server has 25 cards at first; a test changes count, or puts an
 * observable of its own into held, to add cards, delay an answer or let it fail. open subscribes
 * to the list, fetches the first page and returns helpers to scroll and to read the latest ids.
 * Comparing whole lists of ids brings out both skipped and repeated cards.
 */
import { EnvironmentInjector, createEnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { NEVER, Observable, Subject, firstValueFrom, of, throwError } from 'rxjs';
import { environment } from '@/core/config/environment';
import { EnvironmentBase } from '@/core/config/environment.base';
import { SentryService } from '@/core/errors/sentry.service';
import { BaseService } from '@/core/http/base.service';
import { NetworkService } from '@/core/platform/network.service';
import { MessageService } from '@/core/bus/message.service';
import { UserService } from '@/data/api/user/user.service';
import { flashcardsFeature } from '@/data/store/flashcards/flashcards.slice';
import { FlashcardsStoreFacade } from '@/data/store/flashcards/flashcards-store.facade';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { studysetsFeature } from '@/data/store/studysets/studysets.slice';
import { tagsFeature } from '@/data/store/tags/tags.slice';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { userFeature } from '@/data/store/user/user.slice';
import { FeedbackState } from '@/models/feedback-state';
import { Flashcard } from '@/models/flashcard';
import { FlashcardLocation, getDefaultFilterSettings } from '@/models/flashcard-filter-settings';
import { FlashcardOrderMode } from '@/models/flashcard-order-mode';
import { Studyset } from '@/models/studyset';
import { User } from '@/models/user';
import { SpacedRepetitionService } from '../spaced-repetition.service';
import { FlashcardDataProviders, FlashcardDataService } from './flashcard-data.service';
import { FlashcardDataServiceDirectory } from './flashcard-data-service.directory';

const { BAD, GOOD, UNRATED } = FeedbackState;
/**
 * The tests pass these settings explicitly and expect the highest id first.
 */
const newestFirst = getDefaultFilterSettings(FlashcardLocation.CONSUMER_STUDYSET);
/**
 * In the form the server sends. The number in the question lets a search pick out single cards.
 */
const card = (id: number) => ({
  id,
  state: UNRATED,
  studysets: [5],
  tags: [],
  question_html: [{ text: `Question ${id}`, is_correct: true }],
  answer_html: [{ text: 'Answer', is_correct: true }],
});
/**
 * The creation date lies as many seconds after the epoch as the id says, so a higher id is a newer
 * card.
 */
const skeleton = (id: number) => ({
  id,
  state: UNRATED,
  creation_date: new Date(id * 1000).toISOString(),
  tag_ids: [],
  studysets: [5],
  answer_question_text: `Question ${id} Answer`,
});
/**
 * idsDownFrom(25, 3) gives 25, 24, 23.
 */
const idsDownFrom = (first: number, count: number) => Array.from({ length: count }, (_, i) => first - i);
/** Requests leave one turn after the settings have changed. */
const nextTurn = () => new Promise((resolve) => setTimeout(resolve, 5));

describe('FlashcardDataService', () => {
  let count: number;
  // Records each path that is asked for, including those whose answer is held back.
  let requests: string[];
  /** Answers to the paths that a test wants to hold back, or to fail. */
  let held: Record<string, Observable<unknown>>;

  /** Cards 1 to `count`, the newest first. */
  const answer = (path: string, body?: { ids?: number[]; flashcard_ids?: number[] }): Observable<unknown> => {
    // Recorded before the answer is chosen, so that a held request counts too.
    requests.push(path);
    const ids = idsDownFrom(count, count);
    // Built anew for each request, so a test that changes count sees the new cards in the next
    // answer. Copies get the id of their original plus 1000.
    const answers: Record<string, unknown> = {
      'studysets/5/flashcards/': { results: ids.slice(0, 10).map(card), count },
      'studysets/5/flashcard-skeletons/': ids.map(skeleton),
      'studysets/5/flashcards/by-ids/': body?.ids?.map(card),
      'studysets/5/flashcards/add-by-copy/': body?.flashcard_ids?.map((id) => card(id + 1000)),
      'studysets/5/tags/': { all_parent_tags: [], studyset_tags: [] },
    };
    // An entry in held wins over the usual answer. For a path without an entry, the second segment
    // from the end is taken as a card id: 'studysets/5/flashcards/24/' gives card 24.
    return held[path] ?? of(answers[path] ?? card(Number(path.split('/').at(-2))));
  };

  // Only the outer edges are replaced, so store, proxies and paging work together as they do in
  // the app.
  beforeEach(() => {
    count = 25;
    requests = [];
    held = {};
    TestBed.configureTestingModule({
      providers: [
        provideStore({
          [flashcardsFeature.name]: flashcardsFeature.reducer,
          [studysetsFeature.name]: studysetsFeature.reducer,
          [tagsFeature.name]: tagsFeature.reducer,
          [userFeature.name]: userFeature.reducer,
        }),
        { provide: EnvironmentBase, useValue: environment },
        { provide: SentryService, useValue: { reportToSentry: () => undefined } },
        { provide: NetworkService, useValue: { isConnected: () => true } },
        { provide: SpacedRepetitionService, useValue: {} },
        { provide: UserService, useValue: {} },
        { provide: BaseService, useValue: { get: answer, post: answer, patch: answer, delete: answer } },
        FlashcardDataProviders,
      ],
    });
    TestBed.inject(UserStoreFacade).setUser({ id: 7, settings: {} } as User);
    // The count agrees with the 25 cards that the server starts with.
    TestBed.inject(StudysetsStoreFacade).setStudyset(Studyset.fromJson({ id: 5, name: 'Cells', flashcard_count: 25 }));
  });

  async function open(dataService = TestBed.inject(FlashcardDataService)) {
    const pages: (readonly number[])[] = [];
    // Subscribes before fetching, so that no list is missed.
    dataService.flashcards$.subscribe(({ flashcardIds }) => pages.push(flashcardIds));
    dataService.fetchFlashcards(5, { withInitialFilterSettings: newestFirst });
    await nextTurn();
    // Resolves when the page has been dealt with, which lets a test scroll step by step.
    const scroll = (pageNumber: number) =>
      firstValueFrom(dataService.fetchNextFlashcards({ pageNumber, appendChunk: true }));
    // A function, because the last list has to be looked up at the moment of the check.
    return { dataService, pages, scroll, shown: () => pages.at(-1) };
  }
  // Fails to resolve as long as the store has no such card, so a test may ask for cards that have
  // been loaded.
  const inStore = (id: number) => firstValueFrom(TestBed.inject(FlashcardsStoreFacade).flashcardById(5, id));
  const studyset = () => firstValueFrom(TestBed.inject(StudysetsStoreFacade).studysetById(5));

  it('shows cards that were added from elsewhere', async () => {
    const { shown } = await open();
    // The server has a new card 26 before the message is sent, as the reload reads the count at
    // once.
    count = 26;
    // Studyset 5 is not the first in the list, so the check has to cover the whole list.
    TestBed.inject(MessageService).sendOnAddedFlashcards({ studysetIds: [6, 5] });
    await nextTurn();
    expect(shown()).toEqual(idsDownFrom(26, 10));
  });

  it('shows the first page of the server until the skeletons are there, then every card once', async () => {
    const skeletons = new Subject<unknown>();
    // The skeletons stay away until the test emits them, so the first page can only come from the
    // server.
    held['studysets/5/flashcard-skeletons/'] = skeletons;
    const { shown, scroll } = await open();
    expect(shown()).toEqual(idsDownFrom(25, 10));

    // From here on pages are chosen on the device. Page 2 has to follow the server's page without
    // a gap, and page 3 brings the last five cards.
    skeletons.next(idsDownFrom(25, 25).map(skeleton));
    skeletons.complete();
    await scroll(2);
    await scroll(3);
    expect(shown()).toEqual(idsDownFrom(25, 25));
  });

  it('leaves a list as it is when the first page of the server fails after the skeletons have come', async () => {
    const firstPage = new Subject<unknown>();
    held['studysets/5/flashcards/'] = firstPage;
    const { shown, scroll } = await open();
    // The skeletons have answered, so scrolling works although the first page of the server is
    // still open.
    await scroll(2);
    // The late failure concerns a page that is no longer needed; the 20 cards on show must survive
    // it.
    firstPage.error('broken');
    await nextTurn();
    expect(shown()).toEqual(idsDownFrom(25, 20));
  });

  it('loads the skeletons once, however much is typed into the search meanwhile', async () => {
    // Never answers, so the request is still running while the search changes.
    held['studysets/5/flashcard-skeletons/'] = new Subject();
    const { dataService } = await open();
    for (const searchString of ['1', '12']) {
      dataService.onFlashcardFilterChanged({ ...newestFirst, searchString });
      // Gives each search a turn of its own, in which it could send a second request.
      await nextTurn();
    }
    expect(requests.filter((path) => path.includes('skeletons'))).toHaveLength(1);
  });

  it('skips no card after one was deleted or rated out of the filter', async () => {
    const { dataService, scroll, shown } = await open();
    dataService.onFlashcardFilterChanged({ ...newestFirst, feedbackStateFilter: { [UNRATED]: true } });
    await nextTurn();
    // Tells the paging that 23 is gone, while the next line takes it from the list on show.
    TestBed.inject(MessageService).sendOnDeletedFlashcards({ studysetId: 5, flashcardIds: [23] });
    await dataService.removeFlashcard(23, UNRATED);
    // Card 24 leaves the filter by its rating but stays on show, as it had been given already.
    await firstValueFrom(dataService.updateFlashcardState(await studyset(), await inStore(24), GOOD));

    // Two of the first ten cards have left the selection, so page 2 starts at 10 - 2 = 8, which is
    // card 15, and page 3 at 20 - 2 = 18.
    await scroll(2);
    await scroll(3);
    expect(shown()).toEqual(idsDownFrom(25, 25).filter((id) => id !== 23));
  });

  it('counts a rating once that was given before the counts are known', async () => {
    const skeletons = new Subject<unknown>();
    held['studysets/5/flashcard-skeletons/'] = skeletons;
    const { dataService } = await open();
    // The skeletons are not there yet, so the rating is queued and has to be applied when they
    // arrive.
    await firstValueFrom(dataService.updateFlashcardState(await studyset(), await inStore(25), BAD));
    // These skeletons still call card 25 unrated. Without the queued rating there would be 25
    // unseen cards; counted twice, badCount would be 2.
    skeletons.next(idsDownFrom(25, 25).map(skeleton));
    skeletons.complete();
    expect(await firstValueFrom(dataService.flashcardStats$)).toMatchObject({ badCount: 1, unseenCount: 24 });
  });

  it('no longer counts cards that were deleted together', async () => {
    const { dataService } = await open();
    const before = await firstValueFrom(dataService.flashcardStats$);
    // One state per deleted card, so the same state three times means three cards.
    dataService.onFlashcardsDeleted([UNRATED, UNRATED, UNRATED]);
    const after = await firstValueFrom(dataService.flashcardStats$);
    // Adds up all counts, so the check holds whichever of them the cards were taken from.
    const total = (stats: typeof before) => Object.values(stats).reduce((sum, count) => sum + count, 0);
    expect(total(after)).toBe(total(before) - 3);
  });

  it('drops a page that was asked for under another filter', async () => {
    const { dataService, scroll, shown } = await open();
    const page = new Subject<unknown>();
    held['studysets/5/flashcards/by-ids/'] = page;
    // Started but not awaited, since its answer is held back until after the filter has changed.
    const scrolled = scroll(2);
    // The request of page 2 has its observable already. Removing the entry lets the page for the
    // new filter be answered as usual.
    delete held['studysets/5/flashcards/by-ids/'];
    dataService.onFlashcardFilterChanged({ ...newestFirst, searchString: 'question 7' });
    await nextTurn();
    // The late answer to the old filter. Card 15 does not match the search and must not be
    // appended.
    page.next([card(15)]);
    page.complete();
    // Even a dropped page has to emit, because firstValueFrom would otherwise reject or wait for
    // good.
    await scrolled;
    expect(shown()).toEqual([7]);
  });

  it('shows cards that have been loaded before without asking for them again', async () => {
    // Fewer than a page, so the first fetch puts all cards into the store.
    count = 8;
    const { dataService, shown } = await open();
    // A request for cards by their ids would fail from now on, so the new order can only be shown
    // from the store.
    held['studysets/5/flashcards/by-ids/'] = throwError(() => 'broken');
    dataService.onFlashcardFilterChanged(
      { ...newestFirst, orderMode: FlashcardOrderMode.OLDEST_FIRST },
      { shouldResetFlashcards: true },
    );
    await nextTurn();
    expect(shown()).toEqual([1, 2, 3, 4, 5, 6, 7, 8]);
  });

  // The first request fails and the second never answers. The text before the observable completes
  // the name of the test.
  it.each([
    ['', throwError(() => 'broken')],
    [' in time', NEVER],
  ])('goes on with the cards that are there when a practice gets no further page%s', async (_, page$) => {
    const { dataService, shown } = await open();
    held['studysets/5/flashcards/by-ids/'] = page$;
    // Somebody waits from the start, so a failure is not tried again.
    const options = { pageNumber: 2, appendChunk: true, isMissed$: of(true) };
    // Has to come before the fetch, as timers started earlier would run on the real clock.
    vi.useFakeTimers();
    const fetched = firstValueFrom(dataService.fetchNextFlashcards(options));
    // Longer than the eight seconds after which an unanswered page gives way to known cards.
    await vi.advanceTimersByTimeAsync(10_000);
    vi.useRealTimers();
    await fetched;
    // The ten cards of the first page come once more, appended to themselves. This is the one
    // place where a repetition is wanted.
    expect(shown()).toEqual([...idsDownFrom(25, 10), ...idsDownFrom(25, 10)]);
    expect(await firstValueFrom(dataService.loading$)).toMatchObject({ loaded: true });
  });

  it('shows the copy in place of a card that was linked', async () => {
    const { dataService, shown, scroll } = await open();
    await firstValueFrom(dataService.unlinkFlashcard(await studyset(), await inStore(24)));
    // Card 24 was copied as 1024, which stands in the same place although its id is the highest.
    expect(shown()?.slice(0, 3)).toEqual([25, 1024, 23]);
    // Loading another page must not bring back the linked card or move the copy.
    await scroll(2);
    expect(shown()?.slice(0, 3)).toEqual([25, 1024, 23]);
  });

  it('names what failed, and starts again with the next reload', async () => {
    // Both ways to a first page are blocked, as one of them alone would be enough to show cards.
    held['studysets/5/flashcard-skeletons/'] = throwError(() => 'broken');
    held['studysets/5/flashcards/'] = throwError(() => 'broken');
    const { dataService, shown } = await open();
    expect(await firstValueFrom(dataService.loading$)).toEqual({ loading: false, loaded: false, error: 'broken' });
    // The requests are answered again, and the reload has to clear the error as well as fetch the
    // cards.
    held = {};
    await firstValueFrom(dataService.forceReload());
    expect(shown()).toEqual(idsDownFrom(25, 10));
    expect(await firstValueFrom(dataService.loading$)).toMatchObject({ loading: false, loaded: true });
  });

  it('follows the fixed order of a studyset, whatever the user has chosen', async () => {
    // Replaces the studyset from the set-up by one that prescribes its order.
    TestBed.inject(StudysetsStoreFacade).setStudyset(
      Studyset.fromJson({ id: 5, name: 'Cells', fixed_flashcard_order: 'chronological' }),
    );
    // With the server's first page failing, the cards have to come by way of the skeletons.
    held['studysets/5/flashcards/'] = throwError(() => 'broken');
    const { shown } = await open();
    // open still asks for the newest first. The studyset's own order has to win, so the list
    // begins with card 1.
    await vi.waitFor(() => expect(shown()).toEqual([1, 2, 3, 4, 5, 6, 7, 8, 9, 10]));
  });

  it('leaves the studyset to its newest page when an older one closes', async () => {
    const directory = TestBed.inject(FlashcardDataServiceDirectory);
    // Each injector stands for one open page and makes a data service of its own, while directory
    // and store are shared.
    const pages = [0, 1].map(() =>
      createEnvironmentInjector([FlashcardDataProviders], TestBed.inject(EnvironmentInjector)),
    );
    const [first, second] = pages.map((page) => page.get(FlashcardDataService));
    for (const dataService of [first!, second!]) {
      await open(dataService);
      directory.registerDataService(5, dataService);
    }
    // Destroying the injector ends its data service, as closing the page would.
    pages[0]?.destroy();
    expect(directory.getDataServiceForStudysetId(5)).toBe(second);
    // The cards must stay in the store, because the second page still shows them.
    expect((await inStore(25)) satisfies Flashcard).toMatchObject({ id: 25 });
    pages[1]?.destroy();
    // With the last page gone, the directory has nobody left to name for the studyset.
    expect(directory.getDataServiceForStudysetId(5)).toBeUndefined();
  });
});
