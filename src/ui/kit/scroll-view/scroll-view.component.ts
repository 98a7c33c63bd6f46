import { Component } from '@angular/core';

/** Takes what is left of a flex column and scrolls its content. */
@Component({
  selector: 'ui-scroll-view',
  template: '<ng-content />',
  styles: `
    :host {
      display: block;
      flex: 1 1 0;
      min-height: 0;
      overflow-y: auto;
    }
  `,
})
export class ScrollViewComponent {}
