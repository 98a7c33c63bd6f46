import { Directive, ElementRef, booleanAttribute, inject, input } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import type { IonContent } from '@ionic/angular/ion-content';
import { EMPTY, debounce, filter, map, pairwise, skipUntil, switchMap, timer } from 'rxjs';
import { fromResizeObserver } from '@/core/util/dom-streams';
import { getScrollDeltaIntoView } from '@/core/util/element-geometry';

/** While a page builds itself up, its parts grow without the user's doing. */
const QUIET_PERIOD_MS = 1000;
const SCROLL_MS = 300;

/** Keeps an element in view that grows, as an accordion does when it is opened. */
@Directive({ selector: '[appScrollIntoView]' })
export class ScrollIntoViewDirective {
  readonly appScrollIntoView = input(false, { transform: booleanAttribute });
  /** The page's content, which scrolls. */
  readonly contentArea = input.required<Pick<IonContent, 'getScrollElement' | 'scrollToPoint'>>();
  /** What is kept free at the edges, in px. */
  readonly topBuffer = input(0);
  readonly bottomBuffer = input(0);
  /** In milliseconds, for an element that grows by and by. */
  readonly debounceTime = input(0);

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    toObservable(this.appScrollIntoView)
      .pipe(
        switchMap((isOn) => (isOn ? fromResizeObserver(this.host) : EMPTY)),
        debounce(() => timer(this.debounceTime())),
        map(() => this.host.offsetHeight),
        pairwise(),
        skipUntil(timer(QUIET_PERIOD_MS)),
        filter(([before, after]) => before > 0 && before !== after),
        takeUntilDestroyed(),
      )
      .subscribe(() => void this.scrollIntoView());
  }

  private async scrollIntoView(): Promise<void> {
    const scrollElement = await this.contentArea().getScrollElement();
    const delta = getScrollDeltaIntoView(this.host, scrollElement, this.topBuffer(), this.bottomBuffer());
    if (delta) await this.contentArea().scrollToPoint(undefined, scrollElement.scrollTop + delta, SCROLL_MS);
  }
}
