import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { FeedbackState } from '@/models/feedback-state';
import { FeedbackStateItemIconComponent } from './feedback-state-item-icon.component';
import { getFeedbackStateItems } from './feedback-state-items';

const items = getFeedbackStateItems({ excludedItems: [FeedbackState.UNRATED] });

/** The face of a rating, so that its colour does not say it alone; nothing for what is not rated. */
@Component({
  selector: 'app-feedback-state-icon',
  imports: [FeedbackStateItemIconComponent, TranslatePipe],
  template: `
    @if (item(); as item) {
      <app-feedback-state-item-icon [item]="item" />
      <span class="visually-hidden">{{ item.translationKey | translate }}</span>
    }
  `,
  styles: ':host { display: contents }',
})
export class FeedbackStateIconComponent {
  readonly feedbackState = input.required<FeedbackState>();

  protected readonly item = computed(() => items.find(({ state }) => state === this.feedbackState()));
}
