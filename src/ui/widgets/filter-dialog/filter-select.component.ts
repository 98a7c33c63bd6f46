import { Component, booleanAttribute, input } from '@angular/core';

/** The row of one filter with its value, which stands inside. A tap on it lets the screen open the filter's page. */
@Component({
  selector: 'app-filter-select',
  template: `
    <button class="value-field" type="button">
      <span class="label">{{ label() }}</span>
      <span class="content"><ng-content /></span>
      <i class="app-icon-caret-down" aria-hidden="true"></i>
    </button>
  `,
  styleUrl: './filter-select.component.css',
  host: { '[class.highlight]': 'highlight()' },
})
export class FilterSelectComponent {
  readonly label = input('');
  /** For a filter that is not at its default. */
  readonly highlight = input(false, { transform: booleanAttribute });
}
