import { Component } from '@angular/core';

/** Pulses, to say that what it stands for is on its way. */
@Component({
  selector: '[uiSkeletonAnimation]',
  template: '<ng-content />',
  styles: `
    :host {
      animation: pulse 1.5s linear infinite;
    }
    @keyframes pulse {
      from,
      to {
        opacity: 0.8;
      }
      50% {
        opacity: 0.4;
      }
    }
    @media (prefers-reduced-motion: reduce) {
      :host {
        animation: none;
      }
    }
  `,
})
export class SkeletonAnimationComponent {}
