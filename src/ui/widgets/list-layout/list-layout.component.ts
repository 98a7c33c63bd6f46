import { Component, ElementRef, afterNextRender, booleanAttribute, inject, input, viewChild } from '@angular/core';
import { PlatformService } from '@/core/platform/platform.service';

/** Its children as a list, or as a row that is swiped sideways. Its styles lie in the theme, since they are for the children. */
@Component({
  selector: 'app-list-layout',
  template: '<div #list class="list-layout-container" [class.carousel]="carousel()"><ng-content /></div>',
  host: {
    // A swipe in the row must not turn the page around it
    '[class.swiper-no-swiping]': 'carousel()',
    '[class.is-ios]': 'isIOS',
  },
})
export class ListLayoutComponent {
  readonly carousel = input(false, { transform: booleanAttribute });

  protected readonly isIOS = inject(PlatformService).isIOS;
  private readonly list = viewChild.required<ElementRef<HTMLElement>>('list');

  constructor() {
    afterNextRender(() => this.carousel() && showNewBeginning(this.list().nativeElement));
  }
}

/** A row that snaps keeps to the card at its edge, so what comes before the first one would come out of sight. */
function showNewBeginning(row: HTMLElement): void {
  let first = row.firstElementChild;
  let isAtStart = true;
  row.addEventListener('scroll', () => (isAtStart = Math.abs(row.scrollLeft) < 1), { passive: true });
  new MutationObserver(() => {
    if (first === row.firstElementChild) return;
    first = row.firstElementChild;
    if (isAtStart) row.scrollTo({ left: 0, behavior: 'instant' });
  }).observe(row, { childList: true });
}
