import { Directive, ElementRef, effect, inject, input, output } from '@angular/core';

export interface VisibilityChange {
  readonly isVisible: boolean;
  readonly element: HTMLElement;
}

/** Tells whether the element is on screen: `(isVisible)="onVisibilityChange($event)"` */
@Directive({ selector: '[isVisible]' })
export class IsVisibleDirective {
  /** Whether it falls silent once the element was seen. */
  readonly shouldEmitOnce = input(false);
  /** The share of the element that must be seen; any without it. */
  readonly threshold = input<number | number[]>();
  /** In place of the whole screen. */
  readonly scrollContainer = input<Element | null>();

  /** First what holds at the start, then every change. */
  readonly isVisible = output<VisibilityChange>();

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    effect((onCleanup) => {
      const observer = new IntersectionObserver(
        (entries) => {
          // A busy page hears of several changes at once; the last one holds
          for (const { isIntersecting: isVisible } of entries) {
            this.isVisible.emit({ isVisible, element });
            if (isVisible && this.shouldEmitOnce()) return observer.disconnect();
          }
        },
        { root: this.scrollContainer(), threshold: this.threshold() },
      );
      observer.observe(element);
      onCleanup(() => observer.disconnect());
    });
  }
}
