/*
 * Puts three directives on one details element and prints what two of them report: its height and
 * whether it is visible. Opening the element makes it over 200 px taller, which gives the
 * scrolling something to bring into view.
 */
import { Component, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IsVisibleDirective } from '@/ui/widgets/is-visible.directive';
import { ScrollIntoViewDirective } from '@/ui/widgets/scrolling/scroll-into-view.directive';
import { SizeObserverDirective } from '@/ui/widgets/size-observer.directive';
import { ExampleComponent } from '../example.component';

@Component({
  selector: 'app-scroll-into-view-example',
  imports: [ExampleComponent, IsVisibleDirective, ScrollIntoViewDirective, SizeObserverDirective],
  template: `
    <app-example
      name="Scroll into view, size and visibility"
      usage='<details appScrollIntoView appSizeObserver [contentArea]="content" (offsetHeight)="height.set($event)" (isVisible)="track($event)">'
    >
      <details
        appScrollIntoView
        appSizeObserver
        [contentArea]="pageContent"
        [bottomBuffer]="20"
        (offsetHeight)="height.set($event)"
        (isVisible)="isVisible.set($event.isVisible)"
      >
        <summary>Answer</summary>
        <div></div>
        The end of the answer
      </details>
      <output>{{ height() }} px high, {{ isVisible() ? 'visible' : 'hidden' }}</output>
    </app-example>
  `,
  styles: `
    div {
      height: 200px;
    }
  `,
})
export class ScrollIntoViewExample {
  /**
   * Comes from an ancestor, so the example has to be placed inside an ion-content; without one,
   * inject throws when the component is created.
   */
  protected readonly pageContent = inject(IonContent);
  protected readonly height = signal(0);
  /**
   * The event is an object, of which only the isVisible flag is kept. The output says hidden until
   * the first event.
   */
  protected readonly isVisible = signal(false);
}
