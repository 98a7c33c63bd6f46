/*
 * Checks which card ids a page holds after cards were rated, retagged, edited or deleted between
 * two pages. The selection runs for real over small sets of skeletons, while network, store and
 * device are stubs that answer at once. getPage asks the service for a page and reduces it to ids
 * and total. The two groups load their skeletons and ask for a first page before each test, since
 * the service compares later calls with the settings and the order of that one.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of } from 'rxjs';
import { MessageService } from '@/core/bus/message.service';
import { SentryService } from '@/core/errors/sentry.service';
import { FlashcardSkeletonsProxy } from '@/data/api/flashcards/flashcard-skeletons-proxy.service';
import { FlashcardsProxyService } from '@/data/api/flashcards/flashcards-proxy.service';
import { FlashcardsStoreFacade } from '@/data/store/flashcards/flashcards-store.facade';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { FeedbackState } from '@/models/feedback-state';
import { FlashcardEditData } from '@/models/flashcard-edit';
import { FlashcardFilterSettings, getDefaultFilterSettings } from '@/models/flashcard-filter-settings';
import { FlashcardOrderMode } from '@/models/flashcard-order-mode';
import { FlashcardFactory } from '@/models/flashcard.factory';
import { StudysetFactory } from '@/models/studyset.factory';
import { UnsavedRatingsService } from '../../ratings/unsaved-ratings.service';
import { FlashcardAlgorithmService, PagingOptions } from './flashcard-algorithm.service';
import { cells, rated, user } from './flashcard-skeletons.testing';

const { BAD, GOOD, HIDDEN } = FeedbackState;
const { NEWEST_FIRST, OLDEST_FIRST, RANDOM, SMART } = FlashcardOrderMode;
const studysetWith = (flashcardRatingsCounter: number) => StudysetFactory.create({ id: 5, flashcardRatingsCounter });
/**
 * State and tags come from the skeleton sets, so the card agrees with what the service holds
 * before the change. An id that is in neither set throws.
 */
const card = (flashcardId: number, { state, tagIds } = cells.get(flashcardId) ?? rated.get(flashcardId)!) =>
  FlashcardFactory.create({ id: flashcardId, state, tagIds });

describe('FlashcardAlgorithmService', () => {
  let service: FlashcardAlgorithmService;

  beforeEach(() => {
    // A fixed number makes whatever draws from Math.random come out the same in each run.
    vi.spyOn(Math, 'random').mockReturnValue(0.5);
    const saved = () => of({});
    // The server's answer to an edit: its text is 'Plant', whatever was sent.
    const edited = FlashcardFactory.create({ questionFlashcardEntry: { text: 'Plant', isCorrect: true } });
    TestBed.configureTestingModule({
      providers: [
        FlashcardAlgorithmService,
        { provide: FlashcardSkeletonsProxy, useValue: { updateSkeleton: async () => undefined } },
        {
          provide: FlashcardsProxyService,
          useValue: {
            // Echoes the ids in the order asked for, so the expected lists below show the order
            // that the service chose.
            getFlashcardsByIds: (_: unknown, ids: readonly number[]) => of(ids.map((id) => ({ id }))),
            updateFlashcard: () => of(edited),
            updateFlashcardTags: saved,
          },
        },
        { provide: FlashcardsStoreFacade, useValue: { setFlashcard: saved, updateFlashcard: saved } },
        { provide: SentryService, useValue: { reportToSentry: () => undefined } },
        { provide: UnsavedRatingsService, useValue: { save: saved } },
        { provide: UserStoreFacade, useValue: { user$: of(user) } },
      ],
    });
    service = TestBed.inject(FlashcardAlgorithmService);
  });
  afterEach(() => void vi.restoreAllMocks());

  // Paging without isSubsequentCall acts like a new session, which filters and sorts anew.
  async function getPage(settings: Partial<FlashcardFilterSettings>, paging: PagingOptions, ratingsCounter = 20) {
    const page$ = service.getFlashcards(
      studysetWith(ratingsCounter),
      { ...getDefaultFilterSettings(), ...settings },
      paging,
    );
    const { flashcards, totalCount } = await firstValueFrom(page$);
    return [flashcards.map(({ id }) => id), totalCount];
  }

  describe('in the order of creation', () => {
    const settings = { filterTagIds: [4, -1], searchString: 'cell', orderMode: NEWEST_FIRST };
    const next = (pageNumber: number) => getPage(settings, { pageNumber, quantity: 3, isSubsequentCall: true });

    beforeEach(async () => {
      service.setAllSkeletons(5, [...cells.values()]);
      // As much a preparation as a check: it leaves the selection -1, 8, 5, 1, 3 behind, from
      // which the changes below take card 8.
      expect(await getPage(settings, { pageNumber: 1, quantity: 3 })).toEqual([[-1, 8, 5], 5]);
    });

    it.each<[string, () => unknown]>([
      ['was hidden', () => firstValueFrom(service.updateFlashcardState(studysetWith(20), card(8), HIDDEN))],
      ['lost its tag', () => firstValueFrom(service.updateFlashcardTags(studysetWith(20), card(8), [6]))],
      [
        'was deleted',
        () => TestBed.inject(MessageService).sendOnDeletedFlashcards({ studysetId: 5, flashcardIds: [8] }),
      ],
    ])('the next page skips no card when one %s', async (_case, change) => {
      await change();
      // Four cards are left: -1, 5, 1, 3. Page 2 would start at 3, but one card has left the
      // selection, so it starts at 3 - 1 = 2 and gives 1 and 3.
      expect(await next(2)).toEqual([[1, 3], 4]);
      // Page 3 starts at 2 * 3 - 1 = 5, which is beyond the 4 cards that are left.
      await expect(next(3)).rejects.toThrow('No more Flashcards: number of flashcards: 4 -- offset: 5');
      expect(await getPage({ ...settings, orderMode: OLDEST_FIRST }, { pageNumber: 1, quantity: 3 })).toEqual([
        [3, 1, 5],
        4,
      ]);
    });

    it('finds an edited card by its new text only', async () => {
      const edit = { tagIds: [4] } as Partial<FlashcardEditData> as FlashcardEditData;
      await firstValueFrom(service.updateFlashcard(studysetWith(20), card(1), edit));
      const search = (searchString: string) => getPage({ ...settings, searchString }, { pageNumber: 1 });
      // The new text has replaced the old one in the skeleton: 'plant' now finds card 1 as well,
      // and 'core' no longer does.
      expect(await search('plant')).toEqual([[8, 1], 2]);
      expect(await search('core')).toEqual([[8], 1]);
    });
  });

  it('in random order brings every card once', async () => {
    service.setAllSkeletons(5, [...rated.values()]);
    // Random order shuffles again for page 2, so an offset of 3 could skip cards. With exceptIds
    // the page starts at the top and leaves out the three cards given before.
    const paging = { pageNumber: 2, quantity: 3, isSubsequentCall: true, exceptIds: [14, 11, 12] };
    const [ids] = await getPage({ orderMode: RANDOM }, paging);
    expect(new Set(ids as number[])).toEqual(new Set([13, 15]));
  });

  describe('in smart order', () => {
    const settings = { orderMode: SMART };

    beforeEach(async () => {
      service.setAllSkeletons(5, [...rated.values()]);
      // Page 3 is asked for, but a new session in smart order starts with the most urgent cards.
      // Card 13 is now the last one shown, which matters below.
      expect(await getPage(settings, { pageNumber: 3, quantity: 2 })).toEqual([[15, 13], 5]);
    });

    it('goes on where it was while nothing is rated', async () => {
      // The order still stands, so page 2 starts at offset 2.
      expect(await getPage(settings, { pageNumber: 2, quantity: 2, isSubsequentCall: true })).toEqual([[12, 11], 5]);
    });

    it.each([
      ['but not with the card just shown', true, [12]],
      ['whichever they are in a new session', false, [13, 12]],
    ])('begins with the most urgent cards after a rating, %s', async (_case, isSubsequentCall, ids) => {
      await firstValueFrom(service.updateFlashcardState(studysetWith(20), card(15), GOOD));
      await firstValueFrom(service.updateFlashcardState(studysetWith(21), card(13), BAD));
      // The ratings put 13 and 12 first. The subsequent call drops 13, the last card of the page
      // before, and gives one card; a new session has forgotten it and gives both.
      expect(await getPage(settings, { pageNumber: 2, quantity: 2, isSubsequentCall }, 22)).toEqual([ids, 5]);
    });

    it('leaves out cards that are still to be shown, however urgent they are', async () => {
      await firstValueFrom(service.updateFlashcardState(studysetWith(20), card(15), GOOD));
      const paging = { pageNumber: 2, quantity: 2, isSubsequentCall: true, exceptIds: [13, 12] };
      // 13 and 12 are taken out before the page is cut to two cards, so it is still full. The
      // total stays 5, as it counts the whole selection.
      expect(await getPage(settings, paging, 22)).toEqual([[15, 11], 5]);
    });
  });
});
