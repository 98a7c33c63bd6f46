/*
 * Turns a native button into a selectable row with a check mark, and mirrors the state in
 * `aria-pressed`. It holds no choice itself: the parent handles the click and passes `isSelected`
 * back.
 */
import { Component, booleanAttribute, input } from '@angular/core';

/** A row to choose on the page of a filter. */
@Component({
  selector: 'button[appFilterOption]',
  template: `
    <span class="content"><ng-content /></span>
    @if (isSelected()) {
      <i class="app-icon-check" aria-hidden="true"></i>
    }
  `,
  styleUrl: './filter-option.component.css',
  host: {
    class: 'list-row',
    type: 'button',
    '[class.selected]': 'isSelected()',
    '[attr.aria-pressed]': 'isSelected()',
  },
})
export class FilterOptionComponent {
  readonly isSelected = input(false, { transform: booleanAttribute });
}
