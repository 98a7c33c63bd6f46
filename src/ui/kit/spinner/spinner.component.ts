import { Component, computed, input, numberAttribute } from '@angular/core';

const DEFAULT_SIZE = 24;
const DEFAULT_STROKE_WIDTH = 4;

/** Shows that something is on its way. Give it an `aria-label` that says what. */
@Component({
  selector: 'ui-spinner',
  template: `
    <svg viewBox="0 0 100 100" aria-hidden="true">
      <circle class="background" cx="50" cy="50" [attr.r]="radius()" />
      <circle class="dash" cx="50" cy="50" [attr.r]="radius()" />
    </svg>
  `,
  styleUrl: './spinner.component.css',
  host: {
    role: 'progressbar',
    'aria-busy': 'true',
    'aria-live': 'polite',
    '[style.--ui-spinner-size]': "size() + 'px'",
    '[style.--ui-spinner-stroke-width]': 'strokeWidth()',
  },
})
export class SpinnerComponent {
  /** In pixels. */
  readonly size = input(DEFAULT_SIZE, { transform: (size: unknown) => numberAttribute(size, DEFAULT_SIZE) });
  /** Given in pixels, held in hundredths of the size that the spinner has at that moment: set it before the size. */
  readonly strokeWidth = input(toDrawingUnits(DEFAULT_STROKE_WIDTH, DEFAULT_SIZE), {
    transform: (width: unknown) => toDrawingUnits(numberAttribute(width, 0), this.size()),
  });

  protected readonly radius = computed(() => 50 - this.strokeWidth() / 2);
}

function toDrawingUnits(pixels: number, size: number): number {
  return Math.round((100 / size) * pixels);
}
