import { Component, ElementRef, afterRenderEffect, computed, input, viewChildren } from '@angular/core';
import { orNoMotion } from '@/core/util/animations';
import { ProgressChunkItem } from '../repetition-run';

/** In milliseconds: a pill shrinks, and grows again at its new place. */
const MOVE_DURATION = 240;

/**
 * One pill for each card of a run. Finished ones stand in a frame, the others as their cards will come. Give it an
 * `aria-label`.
 */
@Component({
  selector: 'app-spaced-repetition-progress-bar',
  template: `
    <div class="frame"></div>
    @for (pill of items(); track pill.flashcardId) {
      <div
        #pill
        data-cy="progress-chunk-item"
        [class]="'pill ' + pill.status"
        [class.completed]="pill.isCompleted"
        [class.current]="$index === progress()"
        [class.failed]="pill.hasError"
        [class.updating]="pill.isUpdating"
      ></div>
    }
  `,
  styleUrl: './spaced-repetition-progress-bar.component.css',
  host: {
    role: 'progressbar',
    'aria-valuemin': '0',
    '[attr.aria-valuemax]': 'items().length',
    '[attr.aria-valuenow]': 'progress()',
    '[class.has-progress]': 'progress() > 0',
    '[style.--pill-count]': 'items().length',
    '[style.--progress]': 'progress()',
  },
})
export class SpacedRepetitionProgressBarComponent {
  readonly items = input.required<readonly ProgressChunkItem[]>();

  private readonly elements = viewChildren<ElementRef<HTMLElement>>('pill');

  protected readonly progress = computed(() => this.items().filter(({ isCompleted }) => isCompleted).length);
  private shownIds: readonly number[] = [];

  constructor() {
    afterRenderEffect(() => {
      const ids = this.items().map(({ flashcardId }) => flashcardId);
      this.elements().forEach(({ nativeElement }, index) => {
        const placesBack = this.shownIds.indexOf(ids[index]!) - index;
        if (this.shownIds.length && placesBack) movePill(nativeElement, placesBack);
      });
      this.shownIds = ids;
    });
  }
}

/** It stands at its new place already: at first it is shown where it was. */
function movePill(element: HTMLElement, placesBack: number): void {
  const there = `translateX(calc((100% + var(--gap)) * ${placesBack}))`;
  const keyframes =
    placesBack < 0
      ? [
          { transform: `${there} scale(1)` },
          { transform: `${there} scale(1)`, offset: 0.15 },
          { transform: `${there} scale(0)`, offset: 0.5 },
          { transform: 'scale(0)', offset: 0.5 },
          { transform: 'scale(1)' },
        ]
      : // The others close the gap when it has gone
        [{ transform: there }, { transform: there, offset: 0.5 }, { transform: 'none' }];
  element.animate(keyframes, { duration: orNoMotion(MOVE_DURATION) });
}
