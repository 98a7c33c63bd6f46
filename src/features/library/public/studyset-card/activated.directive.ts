import { Directive, ElementRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { map, merge, switchMap, takeWhile, timer } from 'rxjs';
import { fromEvents } from '@/core/util/dom-streams';

/** A finger that only scrolls on has left by then. */
const DELAY_MS = 150;

/** Gives the element the class `ui-activated` while it is held. */
@Directive({ selector: '[uiActivated]', host: { '[class.ui-activated]': 'isActivated()' } })
export class ActivatedDirective {
  protected readonly isActivated = signal(false);

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const options = { passive: true };
    const releases$ = fromEvents(document, ['touchend', 'mouseup', 'touchmove', 'mousemove'], options);
    fromEvents(host, ['touchstart', 'mousedown'], options)
      .pipe(
        switchMap(() =>
          merge(timer(DELAY_MS).pipe(map(() => true)), releases$.pipe(map(() => false))).pipe(
            takeWhile((isHeld) => isHeld, true),
          ),
        ),
        takeUntilDestroyed(),
      )
      .subscribe((isHeld) => this.isActivated.set(isHeld));
  }
}
