import { Component, booleanAttribute, input, numberAttribute } from '@angular/core';

/** How far something is, or, while nobody knows, that it goes on. Give it an `aria-label` that says what. */
@Component({
  selector: 'ui-progress-bar',
  template: '<div class="progress-bar-inner"></div>',
  styleUrl: './progress-bar.component.css',
  host: {
    role: 'progressbar',
    'aria-valuemin': '0',
    'aria-valuemax': '100',
    '[attr.aria-valuenow]': 'progress()',
    '[style.--ui-progress-bar-progress]': "progress() + '%'",
    '[class.indeterminate]': 'indeterminate()',
  },
})
export class ProgressBarComponent {
  /** In percent. */
  readonly progress = input(0, { transform: (progress: unknown) => Math.min(numberAttribute(progress, 0), 100) });
  readonly indeterminate = input(false, { transform: booleanAttribute });
}
