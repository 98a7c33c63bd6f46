/*
 * Fills a scroll area of fixed height with numbered rows and adds more each time the component
 * asks for them, until a limit is reached.
 */
import { Component, signal } from '@angular/core';
import { rangeArray } from '@/core/util/lists';
import { InfiniteScrollComponent } from '@/ui/kit/infinite-scroll/infinite-scroll.component';
import { ExampleComponent } from '../example.component';

@Component({
  selector: 'app-infinite-scroll-example',
  imports: [ExampleComponent, InfiniteScrollComponent],
  template: `
    <app-example
      name="Infinite scroll"
      usage='<ui-infinite-scroll [disabled]="!hasMore()" (scrolled)="showMore($event)">'
    >
      <ui-infinite-scroll [disabled]="rows().length >= 60" (scrolled)="showMore($event)">
        @for (row of rows(); track row) {
          <p>{{ row + 1 }}</p>
        }
      </ui-infinite-scroll>
    </app-example>
  `,
  styles: `
    ui-infinite-scroll {
      height: 200px;
    }
  `,
})
export class InfiniteScrollExample {
  protected readonly rows = signal(rangeArray(2));

  /**
   * Asks for five rows more than there are: 2, 7, 12 and so on up to 57, then 62, where the limit
   * of 60 disables scrolling. The component passes itself in, so that it can be told when the rows
   * have been added.
   */
  protected showMore(infiniteScroll: InfiniteScrollComponent): void {
    this.rows.update(({ length }) => rangeArray(length + 5));
    infiniteScroll.complete();
  }
}
