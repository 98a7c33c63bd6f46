/*
 * Shows the list layout as a carousel and as an ordinary list, using plain buttons as cards with a
 * border for their feedback state.
 */
import { Component } from '@angular/core';
import { FeedbackState } from '@/models/feedback-state';
import { FeedbackStateBorderDirective } from '@/ui/widgets/feedback-state-border.directive';
import { ListLayoutComponent } from '@/ui/widgets/list-layout/list-layout.component';
import { ExampleComponent } from '../example.component';

/**
 * Setting min-width to 0 lets the layout become narrower than its content; a grid item's default
 * minimum would let the row of cards push the page wider. The buttons may break anywhere, as the
 * long word has no natural break.
 */
@Component({
  selector: 'app-list-layout-example',
  imports: [ExampleComponent, FeedbackStateBorderDirective, ListLayoutComponent],
  template: `
    <app-example
      name="List layout"
      usage='<app-list-layout carousel><app-card appFeedbackStateBorder [feedbackState]="state" /></app-list-layout>'
    >
      <app-list-layout carousel>
        @for (state of states; track state) {
          <button appFeedbackStateBorder [feedbackState]="state">Wahrscheinlichkeitsverteilungen</button>
        }
      </app-list-layout>
      <app-list-layout>
        <button appFeedbackStateBorder [feedbackState]="FeedbackState.GOOD">In a list</button>
        <button>As wide as the screen</button>
      </app-list-layout>
    </app-example>
  `,
  styles: `
    app-list-layout {
      justify-self: stretch;
      min-width: 0;
    }
    button {
      padding: var(--spacer-lg);
      border: 1px solid var(--clr-border-default);
      border-radius: var(--border-radius-lg);
      background: var(--clr-surface-raised);
      color: inherit;
      font: inherit;
      overflow-wrap: anywhere;
    }
  `,
})
export class ListLayoutExample {
  protected readonly FeedbackState = FeedbackState;
  /**
   * The order here is the order in the carousel. The loop tracks by the state itself, so a state
   * should be listed once.
   */
  protected readonly states = [
    FeedbackState.GOOD,
    FeedbackState.MEDIUM,
    FeedbackState.BAD,
    FeedbackState.HIDDEN,
    FeedbackState.UNRATED,
  ];
}
