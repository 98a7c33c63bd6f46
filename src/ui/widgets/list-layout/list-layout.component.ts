import { Component, booleanAttribute, inject, input } from '@angular/core';
import { PlatformService } from '@/core/platform/platform.service';

/** Its children as a list, or as a row that is swiped sideways. Its styles lie in the theme, since they are for the children. */
@Component({
  selector: 'app-list-layout',
  template: '<div class="list-layout-container" [class.carousel]="carousel()"><ng-content /></div>',
  host: {
    // A swipe in the row must not turn the page around it
    '[class.swiper-no-swiping]': 'carousel()',
    '[class.is-ios]': 'isIOS',
  },
})
export class ListLayoutComponent {
  readonly carousel = input(false, { transform: booleanAttribute });

  protected readonly isIOS = inject(PlatformService).isIOS;
}
