import { Component, computed, input, numberAttribute } from '@angular/core';

/** One coloured part of the ring. */
export interface ProgressSection {
  /** Name of a custom property that holds a colour, or "mirel-color" for that of the nearest coloured element. */
  readonly color: string;
  /** Share of the whole ring in percent. */
  readonly progress: number;
}

const OUTER_RADIUS = 70;

/** A ring of coloured sections around its content. The sections of one ring have different colours. */
@Component({
  selector: 'ui-circle-multiple-progressbar',
  templateUrl: './circle-multiple-progressbar.component.html',
  styleUrl: './circle-multiple-progressbar.component.css',
  host: {
    role: 'progressbar',
    'aria-valuemin': '0',
    'aria-valuemax': '100',
    '[attr.aria-valuenow]': 'progress()',
    '[style.--circle-multiple-progressbar-radius]': 'radius()',
    '[style.--stroke-length]': 'strokeLength()',
  },
})
export class CircleMultipleProgressbarComponent {
  readonly progressSections = input<readonly ProgressSection[]>([]);
  /** The ring is 140 units wide. */
  readonly strokeWidth = input(10, { transform: (width: unknown) => numberAttribute(width, 0) });

  protected readonly radius = computed(() => OUTER_RADIUS - Math.ceil(this.strokeWidth() / 2));
  protected readonly strokeLength = computed(() => 2 * Math.PI * this.radius());
  protected readonly progress = computed(() => sumOf(this.progressSections()));
  protected readonly arcs = computed(() =>
    this.progressSections().map(({ color, progress }, i, sections) => ({
      stroke: color === 'mirel-color' ? 'var(--mirel-color-icon-accent, var(--clr-icon-active))' : `var(${color})`,
      // A circle starts at its right end, the ring at the top
      rotation: 270 + 3.6 * sumOf(sections.slice(0, i)),
      offset: Math.round(this.strokeLength() * (1 - progress / 100)),
      isHidden: !progress,
    })),
  );
}

function sumOf(sections: readonly ProgressSection[]): number {
  return sections.reduce((sum, { progress }) => sum + progress, 0);
}
