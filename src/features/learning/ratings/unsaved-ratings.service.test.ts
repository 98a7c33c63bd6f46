/*
 * Runs the service against two fake endpoints whose requests stay open until a test answers them,
 * which makes the order of requests visible. Each request is noted in one list and its open answer
 * queued in another, from which accept and refuse take the oldest. Login data and local storage
 * are the real ones, so a rating can outlive one service and be found by the next. Tests about
 * long waits replace the timers before setUp, so that the service's own pauses run on the fake
 * clock.
 */
import { TestBed } from '@angular/core/testing';
import { Subject, defer, firstValueFrom, map } from 'rxjs';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { AuthStore } from '@/core/auth/auth.store';
import { FlashcardsProxyService } from '@/data/api/flashcards/flashcards-proxy.service';
import { FeedbackState } from '@/models/feedback-state';
import { SpacedRepetitionRating, SpacedRepetitionService } from '../public/spaced-repetition.service';
import { UnsavedRatingsService } from './unsaved-ratings.service';

const { SPACED_REPETITION_NO: no, SPACED_REPETITION_GOOD: good, BAD: unclear } = FeedbackState;
/**
 * Lets pending promises run, since the service awaits one answer before it sends the card's next
 * rating. Under fake timers it would not resolve by itself, so those tests answer by hand.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve));

/** Sends ratings to a server that answers when the test says so. */
function setUp({ userId = 1 } = {}) {
  const heard: string[] = [];
  const answers: Subject<unknown>[] = [];
  const connectionInfo$ = new Subject<{ isConnected: boolean }>();
  const send = (flashcardId: number, state: FeedbackState) =>
    defer(() => {
      // Runs on each subscription, so a retry is heard as a request of its own.
      heard.push(`card ${flashcardId} ${{ [no]: 'no', [good]: 'good' }[state as number] ?? 'unclear'}`);
      const answer$ = new Subject<unknown>();
      answers.push(answer$);
      return answer$;
    });
  const repetition = {
    updateFlashcardState: (_: number, id: number, { state }: SpacedRepetitionRating) => send(id, state),
  };
  const practice = {
    updateFlashcardState: (_: unknown, { id }: { id: number }, state: FeedbackState) => send(id, state),
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: AppStoreFacade, useValue: { connectionInfo$ } },
      { provide: FlashcardsProxyService, useValue: practice },
      { provide: SpacedRepetitionService, useValue: repetition },
    ],
  });
  // Must precede the service, which on creation takes over kept ratings of the current user and no
  // others.
  TestBed.inject(AuthStore).setAuthData({ id: userId, token: 'token' });
  const service = TestBed.inject(UnsavedRatingsService);
  return {
    heard,
    answers,
    // The timeToAnswer makes it a rating of spaced repetition. Nobody subscribes to the result, as
    // save sends without that.
    rate: (flashcardId: number, state: FeedbackState) =>
      service.save({ studysetId: 5, flashcardId, state, timeToAnswer: '00:00:01', initialPillStatus: 'unseen' }),
    whenSettled: (options: { patience: number }) => firstValueFrom(service.whenSettled(5, options)),
    /** Answers whether the rating has arrived, or has to wait. */
    practise: (flashcardId: number) =>
      firstValueFrom(service.save({ studysetId: 5, flashcardId, state: unclear }).pipe(map(() => true)), {
        defaultValue: false,
      }),
    accept: async () => {
      // Throws when no request is open.
      answers.shift()!.next({});
      await settle();
    },
    /** Each rating is sent a second time at once. */
    refuse: async () => {
      // The first error makes the service subscribe again synchronously, so the second shift finds
      // the new request. That holds as long as no other request is waiting in the queue.
      answers.shift()!.error(new Error('503'));
      answers.shift()!.error(new Error('503'));
      await settle();
    },
    connect: async () => {
      // The service reacts to changes of the connection, so a repeated true alone would be
      // ignored.
      connectionInfo$.next({ isConnected: false });
      connectionInfo$.next({ isConnected: true });
      await settle();
    },
    getUnsaved: async () =>
      (await firstValueFrom(service.flashcardUpdateStates$)).map(
        ({ id, hasError }) => `card ${id} ${hasError ? 'failed' : 'on its way'}`,
      ),
  };
}

describe('UnsavedRatingsService', () => {
  // Otherwise ratings left by one test would be sent at the start of the next.
  beforeEach(() => localStorage.clear());
  afterEach(() => void vi.useRealTimers());

  it('sends the ratings of one card one after the other, and does not let other cards wait', async () => {
    const { heard, rate, accept, getUnsaved } = setUp();
    rate(1, no);
    rate(1, good);
    rate(2, good);
    // The second rating of card 1 waits for the answer to its first, while card 2 goes out at
    // once.
    expect(heard).toEqual(['card 1 no', 'card 2 good']);
    await accept();
    expect(heard.slice(2)).toEqual(['card 1 good']);
    // One rating of each card is still open, card 2's being the older request.
    expect(await getUnsaved()).toEqual(['card 1 on its way', 'card 2 on its way']);
    await accept();
    await accept();
    expect(await getUnsaved()).toEqual([]);
  });

  it('tells of a card until its last rating has arrived, and sends what was refused before the next one', async () => {
    const { heard, rate, accept, refuse, getUnsaved } = setUp();
    rate(1, no);
    await refuse();
    expect(await getUnsaved()).toEqual(['card 1 failed']);
    // Emptied in place, because the fake endpoints go on writing to this same array.
    heard.length = 0;
    // Starts the sending again from the oldest rating, so the refused one goes first.
    rate(1, good);
    await accept();
    expect(heard).toEqual(['card 1 no', 'card 1 good']);
    await refuse();
    expect(await getUnsaved()).toEqual(['card 1 failed']);
  });

  it('sends ratings of practice in the same order, and tells whether they have arrived', async () => {
    const { heard, rate, practise, accept, getUnsaved } = setUp();
    rate(1, good);
    const practised = practise(1);
    await accept();
    // The practice rating is still open here, but the list of unsaved cards covers spaced
    // repetition alone.
    expect([heard, await getUnsaved()]).toEqual([['card 1 good', 'card 1 unclear'], []]);
    await accept();
    expect(await practised).toBe(true);
  });

  it('gives up a rating of practice after six attempts, and tries again a minute later', async () => {
    vi.useFakeTimers();
    const { heard, answers, practise } = setUp();
    const practised = practise(1);
    // Practice has two retries of its own, and the service repeats that whole series once: 3 × 2 =
    // 6. Each round moves the clock by the 2 seconds between attempts.
    for (let attempt = 0; attempt < 6; attempt++) {
      answers.shift()!.error(new Error('503'));
      await vi.advanceTimersByTimeAsync(2000);
    }
    // The result of save ends without a value, so the default is returned.
    expect(await practised).toBe(false);
    expect(heard).toHaveLength(6);
    // The clock stands at 12 seconds. The service's 60-second pause began when it was created, so
    // it ends within this step and brings one attempt, which stays unanswered.
    await vi.advanceTimersByTimeAsync(60_000);
    expect(heard).toHaveLength(7);
  });

  it('lets nobody wait for a silent server longer than wanted', async () => {
    vi.useFakeTimers();
    const { rate, whenSettled } = setUp();
    rate(1, good);
    const unsaved = whenSettled({ patience: 10_000 });
    await vi.advanceTimersByTimeAsync(10_000);
    // The request was never answered, so the card is reported as still updating.
    expect(await unsaved).toMatchObject([{ id: 1, isUpdating: true }]);
  });

  it('tries again with a new connection', async () => {
    const { rate, accept, refuse, connect, getUnsaved } = setUp();
    rate(1, good);
    await refuse();
    await connect();
    // The refused rating has been sent again without a new one from the learner.
    expect(await getUnsaved()).toEqual(['card 1 on its way']);
    await accept();
    expect(await getUnsaved()).toEqual([]);
  });

  it('sends nothing for the user who logs in next', async () => {
    const { heard, rate, refuse, connect, getUnsaved } = setUp();
    rate(1, no);
    rate(1, good);
    await refuse();
    // Another user id empties the list, so the new connection finds nothing to send.
    TestBed.inject(AuthStore).setAuthData({ id: 2, token: 'other' });
    heard.length = 0;
    await connect();
    expect([heard, await getUnsaved()]).toEqual([[], []]);
  });

  // Columns are the title, the user at the second start, the hours between both starts and the
  // requests then heard. The first start belongs to user 1.
  it.each([
    ['sends what was left when the app was closed, in its order', 1, 1, ['card 1 no', 'card 2 good', 'card 1 good']],
    ['forgets it after days, when the cards may have been learned elsewhere', 1, 48, []],
    ['forgets it when somebody else has logged in', 2, 1, []],
  ])('%s', async (_, userId, hoursLater, expected) => {
    const before = setUp();
    before.rate(1, no);
    before.rate(1, good);
    before.rate(2, good);
    // Discards the first service with its requests unanswered, while local storage stays as it
    // was.
    TestBed.resetTestingModule();
    // The age of a rating is measured with Date.now, and the limit is 24 hours: 1 hour passes, 48
    // do not.
    vi.spyOn(Date, 'now').mockReturnValue(Date.now() + hoursLater * 3_600_000);
    const { heard, accept } = setUp({ userId });
    // Both cards send their first rating at the start. Accepting the one of card 1 releases its
    // second.
    if (heard.length) await accept();
    expect(heard).toEqual(expected);
  });
});
