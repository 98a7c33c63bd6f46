import { Component, booleanAttribute, input } from '@angular/core';
import { ListOptionDirective, ListOptionSelectionTimeout } from './list-option.directive';

/** A tile to choose in a `ui-selection-list`; it shows what stands inside it. */
@Component({
  selector: 'ui-list-option',
  template: `
    <div class="option-label"><ng-content /></div>
    @if (check()) {
      <i class="selected-indicator app-icon-check" aria-hidden="true"></i>
    }
  `,
  styleUrl: './list-option.component.css',
  host: {
    '[attr.check]': "check() ? 'check' : null",
    '[style.--animation-duration]': 'animationDuration',
  },
})
export class ListOptionComponent<T = unknown> extends ListOptionDirective<T> {
  /** Marks the selected option with a check mark. */
  readonly check = input(false, { transform: booleanAttribute });

  protected readonly animationDuration = `${ListOptionSelectionTimeout}ms`;
}
