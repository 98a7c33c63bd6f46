import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { FeedbackState, FeedbackStateColorVariables } from '@/models/feedback-state';
import { getFeedbackStateItems } from './feedback-state-items';

const items = getFeedbackStateItems({ excludedItems: [FeedbackState.UNRATED] });

/** The face of a rating, so that its colour does not say it alone; nothing for what is not rated. */
@Component({
  selector: 'app-feedback-state-icon',
  imports: [TranslatePipe],
  template: `
    @if (item(); as item) {
      <i aria-hidden="true" [class]="item.iconName" [style.color]="'var(' + color() + ')'"></i>
      <span class="visually-hidden">{{ item.translationKey | translate }}</span>
    }
  `,
  styles: `
    :host {
      display: contents;
      font-size: var(--icon-size-md);
    }
  `,
})
export class FeedbackStateIconComponent {
  readonly feedbackState = input.required<FeedbackState>();

  protected readonly item = computed(() => items.find(({ state }) => state === this.feedbackState()));
  protected readonly color = computed(() => FeedbackStateColorVariables[this.feedbackState()]);
}
