/*
 * Shows a disabled button without a label inside a pulsing box, hidden from screen readers; the
 * non-breaking space gives it the height of a line of text.
 */
import { Component, input } from '@angular/core';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { SkeletonAnimationComponent } from './skeleton-animation.component';

/** In place of a button that is on its way. */
@Component({
  selector: 'ui-skeleton-button',
  imports: [ButtonComponent, SkeletonAnimationComponent],
  template: '<div uiSkeletonAnimation><button disabled type="button" uiButton [size]="size()">&nbsp;</button></div>',
  styles: `
    :host {
      display: block;
      width: 100%;
      max-width: 400px;
    }
    button {
      width: 100%;
    }
  `,
  host: { 'aria-hidden': 'true' },
})
export class SkeletonButtonComponent {
  /**
   * Handed on to the inner button, so that the placeholder matches the size of the button it
   * stands for.
   */
  readonly size = input('lg');
}
