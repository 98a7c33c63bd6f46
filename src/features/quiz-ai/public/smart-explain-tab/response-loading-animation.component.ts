import { Component } from '@angular/core';

/** Three dots that pulse one after the other: something is being written. */
@Component({
  selector: 'app-response-loading-animation',
  template: '<span></span><span></span><span></span>',
  styles: `
    :host {
      display: inline-flex;
      gap: var(--spacer-xs);
    }
    span {
      width: 8px;
      height: 8px;
      border-radius: 50%;
      background: var(--clr-background-accent-denim-subtle);
      animation: pulse 0.7s infinite alternate;
    }
    span:nth-child(2) {
      animation-delay: 0.35s;
    }
    span:nth-child(3) {
      animation-delay: 0.7s;
    }
    @keyframes pulse {
      to {
        background: var(--clr-icon-accent-denim);
      }
    }
    @media (prefers-reduced-motion: reduce) {
      span {
        animation: none;
      }
    }
  `,
  host: { 'aria-hidden': 'true' },
})
export class ResponseLoadingAnimationComponent {}
