/*
 * Measures a scroll container and sets a class on the host for each side where content is hidden.
 * Scrolling, resizing and a first timer all lead to the same measurement, whose two signals the
 * host classes read.
 */
import { Directive, booleanAttribute, effect, input, signal } from '@angular/core';
import { fromEvent, map, merge, throttleTime, timer } from 'rxjs';
import { fromResizeObserver } from '@/core/util/dom-streams';

/** In milliseconds. */
const SCROLL_INTERVAL = 300;

/** Fades the ends of a row behind which more can be scrolled to. */
@Directive({
  selector: '[appHorizontalScrollFade]',
  host: {
    '[class.scroll-fading-left]': 'scrollFadeOn() && isHiddenLeft()',
    '[class.scroll-fading-right]': 'scrollFadeOn() && isHiddenRight()',
  },
})
export class HorizontalScrollFadeDirective {
  readonly scrollContainer = input.required<HTMLElement>();
  readonly scrollFadeOn = input(true, { transform: booleanAttribute });

  protected readonly isHiddenLeft = signal(false);
  protected readonly isHiddenRight = signal(false);

  constructor() {
    // Another container runs this again, and the cleanup ends the subscription to the old one.
    effect((onCleanup) => {
      const container = this.scrollContainer();
      // The trailing event matters: without it the fade could stay as it was before the scrolling
      // came to rest.
      const scroll$ = fromEvent(container, 'scroll').pipe(
        throttleTime(SCROLL_INTERVAL, undefined, { leading: true, trailing: true }),
      );
      // The timer brings a measurement even if nobody scrolls.
      const measures = merge(timer(0), scroll$, fromResizeObserver(container)).pipe(map(() => container));
      const subscription = measures.subscribe(({ scrollLeft, clientWidth, scrollWidth }) => {
        this.isHiddenLeft.set(scrollLeft > 0);
        // Offsets have fractions, the widths are rounded
        this.isHiddenRight.set(scrollLeft + clientWidth < scrollWidth - 1);
      });
      onCleanup(() => subscription.unsubscribe());
    });
  }
}
