import { Observable, debounceTime, distinctUntilChanged, filter, fromEvent, map, merge, share } from 'rxjs';

export function fromResizeObserver(
  element: Element,
  options?: ResizeObserverOptions,
): Observable<readonly ResizeObserverEntry[]> {
  return new Observable((subscriber) => {
    const observer = new ResizeObserver((entries) => subscriber.next(entries));
    observer.observe(element, options);
    return () => observer.disconnect();
  });
}

export function fromEvents<Type extends Event>(
  target: EventTarget,
  names: readonly string[],
  options: AddEventListenerOptions = {},
): Observable<Type> {
  return merge(...names.map((name) => fromEvent<Type>(target, name, options)));
}

export type ScrollDirection = 'up' | 'down';

/** Small movements, below the threshold in pixels, do not count: a resting thumb always moves a little. */
export function scrollDirection(element: Element, { threshold = 20 } = {}): Observable<ScrollDirection> {
  let position = 0;
  return fromEvent(element, 'scroll').pipe(
    debounceTime(10),
    map(() => element.scrollTop),
    // iOS reports negative positions while the page bounces at its top
    filter((next) => next >= 0 && Math.abs(next - position) > threshold),
    map((next): ScrollDirection => {
      const direction = next > position ? 'down' : 'up';
      position = next;
      return direction;
    }),
    share(),
    distinctUntilChanged(),
  );
}
