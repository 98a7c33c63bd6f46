import { Component, input } from '@angular/core';
import { FeedbackStateItem } from './feedback-state-items';

/** The icon of a rating in its colour. What it means has to stand beside it. */
@Component({
  selector: 'app-feedback-state-item-icon',
  template: `<i aria-hidden="true" [class]="[item().iconName, item().cssClass]"></i>`,
  styles: `
    :host {
      display: contents;
    }
    i {
      flex: none;
      color: var(--clr-icon-default);
      font-size: var(--icon-size-md);
    }
    .feedback-bad {
      color: var(--clr-icon-rate-bad);
    }
    .feedback-medium {
      color: var(--clr-icon-rate-ok);
    }
    .feedback-good {
      color: var(--clr-icon-rate-good);
    }
  `,
})
export class FeedbackStateItemIconComponent {
  readonly item = input.required<FeedbackStateItem>();
}
