import { Component, input, numberAttribute } from '@angular/core';

/** Draws a circle behind its content, on an area of 100 by 100 units that covers the host. */
@Component({
  selector: 'ui-circle-background',
  template: `
    <svg viewBox="0 0 100 100" aria-hidden="true" [attr.preserveAspectRatio]="preserveAspectRatio()">
      <circle [attr.cx]="x()" [attr.cy]="y()" [attr.r]="radius()" />
    </svg>
    <ng-content />
  `,
  styleUrl: './circle-background.component.css',
})
export class CircleBackgroundComponent {
  readonly x = input(50, { transform: toNumber });
  readonly y = input(50, { transform: toNumber });
  readonly radius = input(50, { transform: toNumber });
  /** "none" stretches the circle to the shape of the host. */
  readonly preserveAspectRatio = input('none');
}

function toNumber(value: unknown): number {
  return numberAttribute(value, 0);
}
