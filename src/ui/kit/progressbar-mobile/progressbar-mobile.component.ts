import { Component, input } from '@angular/core';

/** A thin bar in colours that its host sets. */
@Component({
  selector: 'app-progressbar-mobile',
  template: `
    <div class="progress-wrapper">
      <div
        class="progress-bar"
        role="progressbar"
        aria-valuemin="0"
        aria-valuemax="100"
        [attr.aria-valuenow]="progress()"
        [style.width.%]="progress()"
      ></div>
    </div>
  `,
  styleUrl: './progressbar-mobile.component.css',
})
export class ProgressbarMobileComponent {
  /** In percent. */
  readonly progress = input<number>();
}
