import { Component } from '@angular/core';

/** Tints the top of what it stands in, with a curved lower edge. Takes the colour of `uiMirelColor`. */
@Component({
  selector: 'app-half-circle-background',
  template: '',
  styles: `
    :host {
      position: absolute;
      top: 0;
      left: 50%;
      z-index: -1;
      width: 1px;
      height: 1px;
    }
    :host::before {
      content: '';
      position: absolute;
      bottom: -150px;
      left: -600px;
      width: 1200px;
      height: 2000px;
      border-radius: 1200px;
      background: var(--mirel-color-background-accent-subtlest, var(--clr-background-active-subtlest));
    }
  `,
})
export class HalfCircleBackgroundComponent {}
