/*
 * Feeds a fixed list of ids to the long list and renders a paragraph for an item through the
 * structural directive appLongListItem.
 */
import { Component } from '@angular/core';
import { rangeArray } from '@/core/util/lists';
import { LongListItemDirective } from '@/ui/widgets/long-list/long-list-item.directive';
import { LongListComponent } from '@/ui/widgets/long-list/long-list.component';
import { ExampleComponent } from '../example.component';

@Component({
  selector: 'app-long-list-example',
  imports: [ExampleComponent, LongListComponent, LongListItemDirective],
  template: `
    <app-example
      name="Long list"
      usage='<app-long-list [ids]="ids()"> <app-card *appLongListItem="let id; index as index" [cardId]="id" /> </app-long-list>'
    >
      <app-long-list [ids]="ids">
        <p *appLongListItem="let id; index as index">{{ index + 1 }} of {{ ids.length }}: number {{ id }}</p>
      </app-long-list>
    </app-example>
  `,
  styles: `
    app-long-list {
      width: 100%;
    }
  `,
})
export class LongListExample {
  /**
   * A plain array and not a signal, so the template binds ids without calling it. The row text
   * adds 1 to the index, so index 0 reads as 1.
   */
  protected readonly ids = rangeArray(12);
}
