/*
 * Draws a progress ring as two SVG circles, a full trail and a path above it. One rounded
 * percentage feeds the path, the number in the middle and the value for screen readers, so the
 * three agree.
 */
import { Component, booleanAttribute, computed, input } from '@angular/core';

/** A thin ring that fills up, with its number and content in the middle. */
@Component({
  selector: 'ui-circle-progressbar',
  template: `
    <svg viewBox="0 0 100 100" aria-hidden="true" [class.from-bottom]="progressStart() === 'bottom'">
      <circle class="trail" cx="50" cy="50" r="47.5" />
      <circle
        class="path"
        cx="50"
        cy="50"
        pathLength="100"
        r="47.5"
        [class.empty]="!percent()"
        [style.stroke]="'var(' + color() + ')'"
        [style.stroke-dashoffset]="100 - percent()"
      />
    </svg>
    <div class="content">
      @if (!hideProgressPercentage()) {
        <span class="number">{{ percent() }}%</span>
      }
      <ng-content />
    </div>
  `,
  styleUrl: './circle-progressbar.component.css',
  host: { role: 'progressbar', 'aria-valuemin': '0', 'aria-valuemax': '100', '[attr.aria-valuenow]': 'percent()' },
})
export class CircleProgressbarComponent {
  /** In percent. */
  readonly progress = input(0);
  /** Name of a custom property that holds a colour. */
  readonly color = input('--clr-icon-accent-teal');
  /**
   * Hides only the visible number; screen readers still get the value.
   */
  readonly hideProgressPercentage = input(false, { transform: booleanAttribute });
  readonly progressStart = input<'top' | 'bottom'>('top');

  /**
   * A progress of 29.6 becomes 30. As the path's length is set to 100, its offset is then simply
   * 100 - 30 = 70. Anything that rounds to 0 marks the path as empty.
   */
  protected readonly percent = computed(() => Math.round(this.progress()));
}
