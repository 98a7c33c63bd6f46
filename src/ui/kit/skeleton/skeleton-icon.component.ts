import { Component, input } from '@angular/core';
import { SkeletonAnimationComponent } from './skeleton-animation.component';

/** In place of a round picture that is on its way. */
@Component({
  selector: 'ui-skeleton-icon',
  imports: [SkeletonAnimationComponent],
  template: '<div uiSkeletonAnimation [style.height.px]="size()" [style.width.px]="size()"></div>',
  styles: `
    :host {
      display: block;
    }
    div {
      border-radius: 50%;
      background: var(--clr-background-neutral-subtle);
    }
  `,
  host: { 'aria-hidden': 'true' },
})
export class SkeletonIconComponent {
  /** In px. */
  readonly size = input(100);
}
