/*
 * Plays practices card by card against the pure functions of a practice session and compares what
 * is shown with the expected order. Practice stands in for page and data service: it holds the
 * current session, replaces it at each step, notices when another page number is asked for, and
 * hands back the list delivered so far plus that page. Advertisements come either from a plain
 * predicate or from the real FlashcardsAdService with stubbed ads and user settings. Some tests
 * skip Practice's own steps and pass its session straight to a single function.
 */
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { rangeArray } from '@/core/util/lists';
import { AdsBaseService } from '@/features/feed/public/ads.service';
import { AD_FLASHCARD_ID } from '@/models/flashcard-type';
import { FlashcardsAdService } from '../public/session/flashcards-ad.service';
import {
  InitialPracticeSession,
  PAGE_SIZE,
  PracticeSession,
  deliverFlashcards,
  getNumberOfDistinctFlashcards,
  goToNextFlashcard,
  goToPreviousFlashcard,
  removeFlashcard,
} from './practice-session';

const never = () => false;
/**
 * Ids equal places counted from 1, so an expected list of ids can be read as an order of cards.
 */
const upTo = (count: number) => rangeArray(count).map((index) => index + 1);

/** Goes through cards 1 to `count`, whose pages arrive `delay` steps after they were asked for. */
class Practice {
  session: PracticeSession;
  private delivered: readonly number[];
  /**
   * Set from the request until the page arrives; `delay` is counted down in place.
   */
  private awaited?: { readonly page: number; delay: number };

  constructor(
    private readonly count: number,
    private readonly options: { isAdDue?: () => boolean; firstIds?: readonly number[]; delay?: number } = {},
  ) {
    // Has to come before the first delivery, which reads this list.
    this.delivered = upTo(Math.min(count, PAGE_SIZE));
    this.session = this.deliver(InitialPracticeSession, 1, options.firstIds);
  }

  /** The cards that are shown, each checked to be the one that could be seen behind the card before. */
  show(steps: number): (number | undefined)[] {
    return rangeArray(steps).map(() => {
      const { currentFlashcardId: shown, nextFlashcardId: behind, seed } = this.session;
      this.change(goToNextFlashcard(this.session, this.options.isAdDue ?? never));
      // The card behind is already visible, so another one must not turn up after the tap. It is
      // undefined only while a page is missing.
      if (behind !== undefined) expect(this.session.currentFlashcardId).toBe(behind);
      expect(this.session.seed).toBeGreaterThanOrEqual(seed);
      return shown;
    });
  }

  private change(session: PracticeSession): void {
    // Going back to page 1 after the last page counts as a request too, so the first cards are
    // appended again and stand in the list twice.
    if (session.flashcardPage !== this.session.flashcardPage)
      this.awaited = { page: session.flashcardPage, delay: this.options.delay ?? 0 };
    this.session = session;
    // With a delay of 0 the page arrives in the step that asked for it; with 5, in the fifth step
    // after.
    if (!this.awaited || this.awaited.delay-- > 0) return;
    const { page } = this.awaited;
    this.awaited = undefined;
    // Of 25 cards, page 3 is slice(20, 30), which gives 21 to 25. Earlier pages stay in front,
    // because a delivery holds all cards so far.
    this.delivered = [...this.delivered, ...upTo(this.count).slice((page - 1) * PAGE_SIZE, page * PAGE_SIZE)];
    this.session = this.deliver(this.session, page);
  }

  private deliver(session: PracticeSession, pageNumber: number, firstIds?: readonly number[]): PracticeSession {
    const page = { flashcardIds: this.delivered, totalCount: this.count, pageNumber };
    return deliverFlashcards(session, page, this.options.isAdDue ?? never, firstIds);
  }
}

function createAds(settings = {}): () => boolean {
  TestBed.configureTestingModule({
    providers: [
      FlashcardsAdService,
      { provide: AdsBaseService, useValue: { getAds: () => of([{ id: 1 }]) } },
      { provide: UserStoreFacade, useValue: { userUnfiltered$: of({ settings }) } },
    ],
  });
  // One service serves the whole practice, since it has to count the steps across calls.
  const service = TestBed.inject(FlashcardsAdService);
  return () => service.isTimeForNextAd();
}

const ad = AD_FLASHCARD_ID;

describe('PracticeSession', () => {
  // Twenty cards ask for no third page, as 20 / 10 is not above 2, while 25 do. A chosen card such
  // as 15 comes first, is left out of its place in that round, and returns to it in the next.
  it.each([
    ['one page', 7, [], [...upTo(7), ...upTo(7), 1]],
    ['a single card', 1, [], [1, 1, 1]],
    ['whole pages', 20, [], [...upTo(20), ...upTo(20), 1]],
    ['several pages', 25, [], [...upTo(25), ...upTo(25), 1]],
    ['a chosen card of a later page', 25, [15], [15, ...upTo(14), ...upTo(25).slice(15), 1, 2]],
    ['the last card of the first page', 12, [10], [10, ...upTo(9), 11, 12, 1, 2]],
  ])('brings every card once in a round of %s, and then begins anew', (_, count, firstIds, expected) => {
    expect(new Practice(count, { firstIds }).show(expected.length)).toEqual(expected);
  });

  it('reaches every card in one round and repeats none, in thousands of studysets', () => {
    // The Set drops equal starts: with 7 cards, 7 is both the end of the first page and the last
    // card.
    for (const count of upTo(60))
      for (const first of new Set([undefined, 1, Math.min(count, PAGE_SIZE), count]))
        for (const adInterval of [3, 4, 5, 7, 9, 10, 11, 13, 20, Infinity]) {
          let steps = 0;
          // Due in two calls running, as a pair needs: for an interval of 5 in calls 5 and 6, then
          // 10 and 11. Infinity leaves the remainder at `steps`, so nothing is due.
          const isAdDue = () => ++steps > 2 && steps % adInterval < 2;
          const firstIds = first ? [first] : [];
          // Enough steps even for an interval of 3, where two calls in three are due: 60 cards get
          // 250 steps, and about 83 of them are left for cards.
          const shown = new Practice(count, { isAdDue, firstIds }).show(4 * count + 10).filter((id) => id !== ad);
          const studyset = `${count} cards from ${first}, advertisements every ${adInterval}`;
          // One showing more than there are cards must add no new id, only the first repeat.
          expect(new Set(shown.slice(0, count + 1)).size, studyset).toBe(count);
          // A single card has to follow itself, so it is exempt. With the advertisements filtered
          // out, this also compares the cards on both sides of a pair.
          expect(count > 1 && shown.some((id, index) => id === shown[index + 1]), studyset).toBe(false);
        }
  });

  // An offset of 3 and an interval of 5 put pairs after the 3rd, 8th and 13th card shown; the 13th
  // is card 1 of the second round.
  it.each([
    ['at the end of the first page', 25, {}, [...upTo(10), ad, ad, ...upTo(25).slice(10), 1, 2]],
    [
      'as often as the server says',
      12,
      { flashcardAdOffset: 3, flashcardAdInterval: 5 },
      [1, 2, 3, ad, ad, 4, 5, 6, 7, 8, ad, ad, 9, 10, 11, 12, 1, ad, ad, 2, 3],
    ],
  ])('shows pairs of advertisements %s without leaving out a card', (_, count, settings, expected) => {
    expect(new Practice(count, { isAdDue: createAds(settings) }).show(expected.length)).toEqual(expected);
  });

  it('goes on with a page that arrives while the second advertisement is shown', () => {
    // Page 2 is asked for when card 5 comes up and arrives seven steps later, just as the second
    // advertisement does.
    const practice = new Practice(25, { isAdDue: createAds(), delay: 7 });
    expect(practice.show(15)).toEqual([...upTo(10), ad, ad, 11, 12, 13]);
  });

  it('waits for a late page without giving it up, however often somebody taps', () => {
    const shown = new Practice(25, { delay: 8 }).show(60);
    expect(shown).toContain(undefined);
    expect(shown.filter((id) => id !== undefined).slice(0, 25)).toEqual(upTo(25));
  });

  it('has the next page before the last card, unless it is very late', () => {
    // Asked for at card 5, the page arrives with card 10, just in time to put 11 behind it.
    expect(new Practice(25, { delay: 5 }).show(25)).toEqual(upTo(25));
  });

  it('shows the next card in place of a deleted one, and after the last the first', () => {
    const practice = new Practice(5);
    practice.show(1);
    // The result isn't put back into the practice, so the second deletion starts from all five
    // cards again.
    const afterSecond = removeFlashcard(practice.session, 2, never);
    expect([afterSecond.currentFlashcardId, afterSecond.nextFlashcardId]).toEqual([3, 4]);
    practice.show(3);
    const afterLast = removeFlashcard(practice.session, 5, never);
    expect([afterLast.currentFlashcardId, afterLast.nextFlashcardId]).toEqual([1, 2]);
    expect(getNumberOfDistinctFlashcards(afterLast)).toBe(4);
  });

  it('asks for the eleventh card also after one of the first ten was deleted', () => {
    const practice = new Practice(11);
    const left = { flashcardIds: upTo(10).filter((id) => id !== 3), totalCount: 10, pageNumber: 1 };
    // Nine ids after ten mean one card is gone, which the session remembers: (10 + 1) / 10 is
    // above 1, so page 2 is still asked for. The total of 10 alone would end the round at card 10.
    let session = deliverFlashcards(practice.session, left, never);
    while (session.currentFlashcardId !== 10) session = goToNextFlashcard(session, never);
    expect(session.flashcardPage).toBe(2);
  });

  it('shows the advertisement that is due also after a step back', () => {
    const practice = new Practice(5, { isAdDue: createAds({ flashcardAdOffset: 2 }) });
    practice.show(1);
    // Card 2 was current with an advertisement behind it. The step back keeps that advertisement,
    // so card 2 comes again after the pair.
    practice.session = goToPreviousFlashcard(practice.session);
    expect(practice.show(5)).toEqual([1, ad, ad, 2, 3]);
  });

  it('keeps showing cards when all of them have left the filter', () => {
    const practice = new Practice(3);
    practice.show(2);
    // The total is 0 but the list still holds its cards, and the round goes on from the list.
    const emptied = { flashcardIds: upTo(3), totalCount: 0, pageNumber: 1 };
    const session = deliverFlashcards(practice.session, emptied, never);
    expect(goToNextFlashcard(session, never).currentFlashcardId).toBe(1);
  });

  it('goes back to the card before, also across the end of a round', () => {
    const practice = new Practice(3);
    // Without a card before, the very same object comes back, not a copy.
    expect(goToPreviousFlashcard(practice.session)).toBe(practice.session);
    practice.show(3);
    const back = goToPreviousFlashcard(practice.session);
    // Card 1 of the second round is at index 0; since all cards have been seen, the step back
    // wraps to index 2.
    expect([back.previousFlashcardId, back.currentFlashcardId, back.nextFlashcardId]).toEqual([2, 3, 1]);
    expect(goToNextFlashcard(back, never).currentFlashcardId).toBe(1);
  });
});
