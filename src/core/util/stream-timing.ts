import {
  MonoTypeOperatorFunction,
  Observable,
  OperatorFunction,
  combineLatest,
  concat,
  defer,
  delay,
  distinctUntilChanged,
  expand,
  filter,
  map,
  of,
  switchMap,
  takeUntil,
  timer,
} from 'rxjs';
import { valuesOnly } from './stream-operators';

// All times are in milliseconds.

/** 0, 1, 2, ... without end, the first at once, each after a longer wait than the one before. */
export function exponentialBackoff({
  initialInterval,
  maxInterval = Infinity,
  backoffDelay = (attempt, interval) => 2 ** attempt * interval,
}: {
  initialInterval: number;
  maxInterval?: number;
  /** The wait after value number `attempt`. */
  backoffDelay?: (attempt: number, initialInterval: number) => number;
}): Observable<number> {
  return of(0).pipe(
    expand((attempt) =>
      timer(Math.min(backoffDelay(attempt, initialInterval), maxInterval)).pipe(map(() => attempt + 1)),
    ),
  );
}

/** A newer value cancels one that still waits. */
export function delayByTruthiness<Value>({
  truthyDelay,
  falsyDelay,
}: {
  truthyDelay: number;
  falsyDelay: number;
}): MonoTypeOperatorFunction<Value> {
  return switchMap((value) => {
    const wait = value ? truthyDelay : falsyDelay;
    return wait > 0 ? of(value).pipe(delay(wait)) : of(value);
  });
}

/** Holds values back for some time after the subscription, so that a spinner does not flash; then the newest passes. */
export function atLeastDuration<Value>(duration: number): MonoTypeOperatorFunction<Value> {
  return (source$) => combineLatest([source$, timer(duration)]).pipe(map(([value]) => value));
}

/** Lets each value wait; a newer one takes its place, and a value of the other stream cancels it. */
export function emitUnlessInterrupted<Value>(
  interruption$: Observable<unknown>,
  wait: number,
): MonoTypeOperatorFunction<Value> {
  return switchMap((value) => of(value).pipe(delay(wait), takeUntil(interruption$)));
}

/**
 * Lets a value wait; a newer one takes its place. One that differs by `compare` does not: then the waiting value passes
 * at once, even if it had passed already. For saving several things through one stream.
 */
export function debounceFlushOnChange<Value>({
  compare,
  debounceBy,
}: {
  compare: (previous: Value, next: Value) => boolean;
  debounceBy: number;
}): MonoTypeOperatorFunction<Value> {
  return (source$) =>
    defer(() => {
      let previous: Value | undefined;
      return source$.pipe(
        switchMap((value) => {
          const flushed = previous && !compare(previous, value) ? [previous] : [];
          previous = value;
          return concat(flushed, of(value).pipe(delay(debounceBy)));
        }),
      );
    });
}

/** Holds the newest value back while not enabled. The same value does not pass twice in a row. Never ends. */
export function emitWhileEnabled<Value>(isEnabled$: Observable<boolean>): MonoTypeOperatorFunction<Value> {
  return (source$) =>
    combineLatest([source$, isEnabled$]).pipe(
      filter(([, isEnabled]) => isEnabled),
      map(([value]) => value),
      distinctUntilChanged(),
      valuesOnly(),
    );
}

/**
 * One signal for each value. While not ready they collapse into one, which the next value of `isReady$` lets go,
 * whatever it is. Never ends.
 */
export function holdUntilReady(isReady$: Observable<boolean>): OperatorFunction<unknown, void> {
  return (source$) =>
    new Observable<void>((subscriber) => {
      let isReady = false;
      let isHeld = false;
      const subscription = isReady$.subscribe((value) => {
        isReady = value;
        if (isHeld) subscriber.next();
        isHeld = false;
      });
      subscription.add(
        source$.subscribe(() => {
          if (isReady) subscriber.next();
          else isHeld = true;
        }),
      );
      return subscription;
    });
}
