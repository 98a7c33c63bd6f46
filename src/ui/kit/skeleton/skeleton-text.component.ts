import { Component, computed, input } from '@angular/core';
import { rangeArray } from '@/core/util/lists';
import { SkeletonAnimationComponent } from './skeleton-animation.component';

/** In percent, of text whose length nobody knows. */
const UNKNOWN_WIDTH = 20;

/** In place of text that is on its way. */
@Component({
  selector: 'ui-skeleton-text',
  imports: [SkeletonAnimationComponent],
  template: `
    @for (width of widths(); track $index) {
      <div uiSkeletonAnimation [style.width.%]="width"></div>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--spacer-xs);
    }
    div {
      height: 20px;
      border-radius: var(--border-radius-xs);
      background: var(--clr-background-neutral-subtle);
    }
  `,
  host: { 'aria-hidden': 'true' },
})
export class SkeletonTextComponent {
  /** 1.5 is one whole line and a half one. */
  readonly lineCount = input<number>();

  protected readonly widths = computed(() => {
    const lineCount = this.lineCount();
    if (lineCount === undefined) return [UNKNOWN_WIDTH];
    const wholeLines = Math.floor(lineCount);
    const rest = (lineCount - wholeLines) * 100;
    return [...rangeArray(wholeLines).map(() => 100), ...(rest ? [rest] : [])];
  });
}
