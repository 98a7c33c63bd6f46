/*
 * Pins down when each of the timing operators lets a value through. Fake timers surround every
 * test, so time moves only when a test advances it. Values come from subjects, pushed by hand or
 * by `setTimeout`, or from the backoff itself; where the moment counts, `record` notes it beside
 * the value.
 */
import { BehaviorSubject, Observable, Subject, take } from 'rxjs';
import {
  atLeastDuration,
  debounceFlushOnChange,
  delayByTruthiness,
  emitWhileEnabled,
  exponentialBackoff,
  holdUntilReady,
} from './stream-timing';

/** What passes, each with its time since the subscription. */
function record(stream$: Observable<unknown>): string[] {
  // The array is returned while still filling: callers advance the clock first and compare
  // afterwards. `Date.now()` follows the fake clock too, which makes the times exact.
  const passed: string[] = [];
  const start = Date.now();
  stream$.subscribe((value) => passed.push(`${value} at ${Date.now() - start}`));
  return passed;
}

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

it('waits longer after each value, up to the cap', () => {
  const passed = record(exponentialBackoff({ initialInterval: 1000, maxInterval: 4000 }).pipe(take(6)));
  vi.advanceTimersByTime(60_000);
  // The waits are 1000, 2000 and 4000, then 4000 again because of the cap: 3000 + 4000 = 7000,
  // then 11000 and 15000.
  expect(passed).toEqual(['0 at 0', '1 at 1000', '2 at 3000', '3 at 7000', '4 at 11000', '5 at 15000']);
});

it('holds back what comes too early, and nothing after that', () => {
  const source$ = new Subject<string>();
  const passed = record(source$.pipe(atLeastDuration(500)));
  setTimeout(() => source$.next('early'), 100);
  setTimeout(() => source$.next('late'), 700);
  vi.advanceTimersByTime(1000);
  // The early value waits 400 ms for the mark at 500. A plain delay of 500 would have moved it to
  // 600 and the late one to 1200.
  expect(passed).toEqual(['early at 500', 'late at 700']);
});

it('passes the newest value when enabled again, unless it was the last to pass', () => {
  const source$ = new Subject<number>();
  const isEnabled$ = new BehaviorSubject(true);
  const passed: number[] = [];
  source$.pipe(emitWhileEnabled(isEnabled$)).subscribe((value) => passed.push(value));
  source$.next(1);
  source$.next(1);
  // Off and on again with nothing new in between: 1 was the last to pass, so it is not repeated.
  isEnabled$.next(false);
  isEnabled$.next(true);
  isEnabled$.next(false);
  source$.next(2);
  // Replaces the 2 that was waiting; only the 3 comes out when the gate opens.
  source$.next(3);
  isEnabled$.next(true);
  expect(passed).toEqual([1, 3]);
});

it('collapses signals into one until ready', () => {
  const source$ = new Subject<void>();
  const isReady$ = new BehaviorSubject(false);
  const signal = vi.fn();
  source$.pipe(holdUntilReady(isReady$)).subscribe(signal);
  source$.next();
  source$.next();
  expect(signal).not.toHaveBeenCalled();
  isReady$.next(true);
  expect(signal).toHaveBeenCalledTimes(1);
  source$.next();
  source$.next();
  // One for the two signals held back, then one for each of the two sent while ready.
  expect(signal).toHaveBeenCalledTimes(3);
});

describe('delayByTruthiness', () => {
  it('drops a delayed value when a newer one comes, and passes values without a delay at once', () => {
    const source$ = new Subject<boolean>();
    const passed: boolean[] = [];
    source$.pipe(delayByTruthiness({ truthyDelay: 2000, falsyDelay: 0 })).subscribe((value) => passed.push(value));
    source$.next(true);
    vi.advanceTimersByTime(1999);
    source$.next(false);
    source$.next(true);
    vi.advanceTimersByTime(1999);
    // The clock stands at 3998, well past 2000, when the first `true` was due: the `false` at 1999
    // has cancelled it. The second `true` is due at 1999 + 2000 = 3999.
    expect(passed).toEqual([false]);
    vi.advanceTimersByTime(1);
    expect(passed).toEqual([false, true]);
  });
});

describe('debounceFlushOnChange', () => {
  // Each edit restarts the wait of 1500: A2 at 1000 passes at 2500. In the last case A1 passes at
  // 1500 and once more when B1 arrives at 2000, so a receiver has to bear repeats.
  it.each([
    [
      'quick edits of one thing pass as the last one',
      [
        ['A1', 0],
        ['A2', 1000],
      ],
      ['A2 at 2500'],
    ],
    [
      'an edit of another thing sends the waiting one on',
      [
        ['A1', 0],
        ['A2', 1000],
        ['B1', 1200],
      ],
      ['A2 at 1200', 'B1 at 2700'],
    ],
    [
      'also one that has passed already',
      [
        ['A1', 0],
        ['B1', 2000],
      ],
      ['A1 at 1500', 'A1 at 2000', 'B1 at 3500'],
    ],
  ] as const)('%s', (_, edits, expected) => {
    const source$ = new Subject<string>();
    // The first letter names the thing that is edited, the digit its version: A1 and A2 are the
    // same thing, B1 is another.
    const passed = record(source$.pipe(debounceFlushOnChange({ compare: (a, b) => a[0] === b[0], debounceBy: 1500 })));
    for (const [value, time] of edits) setTimeout(() => source$.next(value), time);
    vi.advanceTimersByTime(5000);
    expect(passed).toEqual(expected);
  });
});
