/*
 * Renders up to two rows, one with a number of cards and one with the time taken. It calculates
 * nothing: title, icon class and time arrive ready to show, and each row hides itself by the value
 * of its own input.
 */
import { Component, booleanAttribute, input } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { NumberWithUnitsPipe } from '@/ui/widgets/number-with-units.pipe';

/** What a finished session has brought, and how long it took. */
@Component({
  selector: 'app-celebration-screen-stats',
  imports: [NumberWithUnitsPipe, TranslatePipe],
  template: `
    @if (count() >= 0) {
      <div>
        <i aria-hidden="true" [class]="statsIcon()"></i>
        <span>{{ statsTitle() }}</span>
        <b>{{ count() | numberWithUnits }}</b>
        @if (shouldShowAllFlashcardsCount()) {
          / {{ allFlashcardsCount() | numberWithUnits }}
        }
      </div>
    }
    @if (totalTimeStat()) {
      <div>
        <i class="app-icon-time" aria-hidden="true"></i>
        <span>{{ 'CELEBRATION_SCREEN.TOTAL_TIME' | translate }}</span>
        <b>{{ totalTimeStat() }}</b>
      </div>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--spacer-sm);
    }
    div {
      display: flex;
      gap: var(--spacer-sm);
      align-items: center;
      min-height: 52px;
      padding: var(--spacer-sm) var(--spacer-lg);
      border-radius: var(--border-radius-lg);
      background: var(--clr-surface-sunken);
      animation: appear calc(5 * var(--duration-slow));
    }
    i {
      color: var(--clr-icon-accent-teal);
      font-size: var(--icon-size-md);
    }
    span {
      flex: 1;
      text-align: start;
    }
    @keyframes appear {
      from {
        opacity: 0;
      }
    }
  `,
})
export class CelebrationScreenStatsComponent {
  /**
   * A negative number hides the whole row, while 0 is still shown: -1 gives no row, 0 gives a row
   * with 0.
   */
  readonly count = input(0);
  readonly allFlashcardsCount = input(0);
  /**
   * With 7 of 20 cards the row reads 7 / 20, and only 7 when this is false. The bare attribute
   * counts as true.
   */
  readonly shouldShowAllFlashcardsCount = input(true, { transform: booleanAttribute });
  readonly statsTitle = input('');
  /** Class of the icon font. */
  readonly statsIcon = input('');
  /**
   * The default empty string is falsy and hides the time row.
   */
  readonly totalTimeStat = input('');
}
