/*
 * Draws what the store holds and passes taps on to it. A question wins over the thanks, and when
 * both are gone nothing is rendered. The `aria-live` box stays in place while its content changes
 * from the question to the thanks, so that screen readers can announce the change.
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { FeedPreferencePollStore } from './feed-preference-poll.store';
import { NumberToLetterPipe } from './number-to-letter.pipe';

/** A question about what the user prefers, answered by one tap. Nothing while there is none. */
@Component({
  selector: 'app-feed-preference-poll',
  imports: [NumberToLetterPipe, TranslatePipe],
  template: `
    @if (store.pollData() || store.showThanksMessage()) {
      <small>{{ 'FEED.PREFERENCE_POLL.HEADER' | translate }}</small>
      <div aria-live="polite">
        @if (store.pollData(); as question) {
          <h2>{{ question.question }}</h2>
          @for (option of question.answers; track $index) {
            <button
              type="button"
              [class.selected]="option.id === store.selectedOptionId()"
              (click)="store.submitSelectedOption(question.id, option)"
            >
              <b aria-hidden="true">{{ $index | numberToLetter }}</b>
              {{ option.answer }}
            </button>
          }
        } @else {
          <h2>{{ 'FEED.PREFERENCE_POLL.THANK_YOU_TITLE' | translate }}</h2>
          <p>{{ 'FEED.PREFERENCE_POLL.THANK_YOU_MESSAGE' | translate }}</p>
        }
      </div>
    }
  `,
  styleUrls: ['../answer-option.css', './feed-preference-poll.component.css'],
  providers: [FeedPreferencePollStore],
})
export class FeedPreferencePollComponent {
  /**
   * Comes from the component's own `providers`, so each poll on screen has its own state, which
   * ends with the component.
   */
  protected readonly store = inject(FeedPreferencePollStore);
}
