import { Directive, booleanAttribute, input } from '@angular/core';
import { ScreenSizeConfig, matchScreenSize } from './screen-size';

export interface GridLayoutConfig extends ScreenSizeConfig {
  readonly columns?: number | string;
  /** A spacer such as "lg", or a number. */
  readonly columnGap?: string | number;
  readonly rowGap?: string | number;
  readonly alignItems?: string;
  readonly justifyItems?: string;
}

/** Gaps between cards that also stand side by side. */
export const GRID_LAYOUT_TABLET_GAPS: readonly GridLayoutConfig[] = [
  { screenSize: 'mobile', columnGap: 'lg', rowGap: 'lg' },
  { screenSize: 'from_tablet_small', columnGap: 'xl', rowGap: 'xl' },
];

/** A grid of 12 columns, unless told otherwise: `<div [uiGrid]="GRID_LAYOUT_TABLET_GAPS">` */
@Directive({
  selector: '[uiGrid]',
  host: {
    class: 'ui-grid-layout',
    '[class.default-responsive-inset]': 'uiGridDefaultResponsiveInset()',
    '[style.--ui-grid-layout-columns]': 'config()?.columns',
    '[style.--ui-grid-layout-column-gap]': 'toSpacer(config()?.columnGap)',
    '[style.--ui-grid-layout-row-gap]': 'toSpacer(config()?.rowGap)',
    '[style.--ui-grid-layout-align-items]': 'config()?.alignItems',
    '[style.--ui-grid-layout-justify-items]': 'config()?.justifyItems',
  },
})
export class GridDirective {
  /** One configuration, or a list of them by screen size. */
  readonly uiGrid = input.required<GridLayoutConfig | readonly GridLayoutConfig[]>();
  /** Keeps the distance of a page to the edges of the screen. */
  readonly uiGridDefaultResponsiveInset = input(false, { transform: booleanAttribute });

  protected readonly config = matchScreenSize(this.uiGrid);

  protected toSpacer(gap: string | number | undefined): string | number | undefined {
    return typeof gap === 'string' ? `var(--spacer-${gap})` : gap;
  }
}
