import { Directive, booleanAttribute, input } from '@angular/core';

/** Tells an element in the grid to keep the page's edges free. How, is for its own styles. */
@Directive({
  selector: '[uiGridLayoutDefaultResponsiveInset]',
  host: { '[class.grid-layout-default-responsive-inset]': 'isActive()' },
})
export class GridLayoutDefaultResponsiveInsetDirective {
  readonly isActive = input(true, { alias: 'uiGridLayoutDefaultResponsiveInset', transform: booleanAttribute });
}
