import { Component, input } from '@angular/core';
import { outputFromObservable, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { IonTitle } from '@ionic/angular/ion-title';
import { EMPTY, Observable, combineLatest, from, fromEvent, map, switchAll, switchMap } from 'rxjs';

/** A page's title, which makes room for another one when an element of the page has scrolled away. */
@Component({
  selector: 'app-animated-header',
  imports: [IonTitle],
  templateUrl: './animated-header.component.html',
  styleUrl: './animated-header.component.css',
})
export class AnimatedHeaderComponent {
  readonly triggerElement = input<HTMLElement>();
  /** How far its top has to be above that of the screen, in px. */
  readonly offset = input(20);
  /** Whether the page is the one on screen; while it is not, the title stays as it is. */
  readonly active$ = input.required<Observable<boolean>>();

  protected readonly isHiddenContentVisible = toSignal(
    combineLatest([toObservable(this.triggerElement), toObservable(this.active$).pipe(switchAll())]).pipe(
      switchMap(([element, isActive]) => (element && isActive ? this.watch(element) : EMPTY)),
    ),
    { initialValue: false },
  );
  readonly hiddenContentVisible = outputFromObservable(toObservable(this.isHiddenContentVisible));

  private watch(element: HTMLElement): Observable<boolean> {
    return from(element.closest('ion-content')?.getScrollElement() ?? EMPTY).pipe(
      switchMap((scrollElement) => fromEvent(scrollElement, 'scroll')),
      map(() => element.getBoundingClientRect().top + this.offset() < 0),
    );
  }
}
