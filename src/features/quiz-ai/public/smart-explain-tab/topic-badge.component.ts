/*
 * Shows one topic as a pill-shaped button with a spoken label that names the topic. It has no
 * output: a click bubbles from the button up to the host element, where a parent can listen for
 * it. An invisible layer extends the area that reacts to touch by 5 pixels above and below.
 */
import { Component, input } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';

/** Something else that the AI can explain. */
@Component({
  selector: 'app-topic-badge',
  imports: [TranslatePipe],
  template: `
    <button type="button" [attr.aria-label]="'SMART_EXPLAIN.ARIA_LABEL_TOPIC_OPEN' | translate: { topic: topic() }">
      <span class="one-liner">{{ topic() }}</span>
      <i class="app-icon-trending-up" aria-hidden="true"></i>
    </button>
  `,
  styles: `
    :host {
      display: block;
      min-width: 0;
    }
    button {
      position: relative;
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: var(--spacer-md);
      width: 100%;
      height: 36px;
      padding-inline: var(--spacer-md);
      border: 1px solid var(--clr-border-default);
      border-radius: var(--border-radius-max);
      background: var(--clr-surface-raised);
      font-size: var(--font-size-body-small);
      font-weight: var(--font-weight-medium);
    }
    /* As high as a finger needs it */
    button::after {
      position: absolute;
      inset: -5px 0;
      content: '';
    }
    button:active {
      background: var(--clr-surface-pressed);
    }
    span {
      text-transform: capitalize;
    }
    i {
      flex: none;
      color: var(--clr-icon-active);
      font-size: var(--icon-size-sm);
    }
  `,
})
export class TopicBadgeComponent {
  /**
   * Capitalised by the styles only: 'osmosis' is displayed as 'Osmosis', while the value and the
   * spoken label keep their spelling.
   */
  readonly topic = input('');
}
