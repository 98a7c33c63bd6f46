/*
 * Feeds scroll positions to `scrollDirection` on fake timers and compares what two subscribers
 * hear.
 */
import { scrollDirection } from './dom-streams';

it('tells every listener the direction of a scroll, once, and only of a real one', () => {
  vi.useFakeTimers();
  const element = document.createElement('div');
  const direction$ = scrollDirection(element);
  // Two listeners, because the last counted position is shared: without `share()` the first
  // pipeline would move it and the second would measure a distance of 0.
  const heard: string[][] = [[], []];
  heard.forEach((directions) => direction$.subscribe((direction) => directions.push(direction)));
  for (const position of [10, 30, 60, 45, 30, -50, 0, 15]) {
    element.scrollTop = position;
    element.dispatchEvent(new Event('scroll'));
    vi.advanceTimersByTime(10);
  }
  vi.useRealTimers();
  // 45 and 15 are too close to where it last counted, -50 is a bounce
  expect(heard).toEqual([
    ['down', 'up'],
    ['down', 'up'],
  ]);
});
