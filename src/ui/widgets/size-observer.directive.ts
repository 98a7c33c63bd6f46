import { Directive, ElementRef, booleanAttribute, inject, input, output } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { EMPTY, switchMap } from 'rxjs';
import { fromResizeObserver } from '@/core/util/dom-streams';

/** In px: formulas reach so far out of their line, and hide nothing. */
const OVERHANG = 8;

/** Tells the size of the element, at first and whenever it changes: `appSizeObserver (overflow)="isCut.set($event)"` */
@Directive({ selector: '[appSizeObserver]' })
export class SizeObserverDirective {
  readonly appSizeObserver = input(false, { transform: booleanAttribute });

  readonly sizeChange = output<{ height: number; width: number }>();
  readonly offsetHeight = output<number>();
  readonly scrollHeight = output<number>();
  /** Whether the content is higher than the element. */
  readonly overflow = output<boolean>();

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    toObservable(this.appSizeObserver)
      .pipe(
        switchMap((isOn) => (isOn ? fromResizeObserver(host) : EMPTY)),
        takeUntilDestroyed(),
      )
      .subscribe(() => {
        const { height, width } = host.getBoundingClientRect();
        this.sizeChange.emit({ height, width });
        this.offsetHeight.emit(host.offsetHeight);
        this.scrollHeight.emit(host.scrollHeight);
        this.overflow.emit(host.scrollHeight > host.offsetHeight + OVERHANG);
      });
  }
}
