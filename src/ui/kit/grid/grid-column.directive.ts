import { Directive, input } from '@angular/core';
import { ScreenSizeConfig, matchScreenSize } from './screen-size';

export interface GridColumnLayoutConfig extends ScreenSizeConfig {
  /** Number of a grid line, counted from the end when negative, or anything else that names one. */
  readonly start?: number | string;
  readonly end?: number | string;
  /** The number counts columns, not lines. */
  readonly hasStartSpan?: boolean;
  readonly hasEndSpan?: boolean;
  readonly alignSelf?: string;
  readonly justifySelf?: string;
}

/** A card in a list: as wide as a phone, two or three side by side on a tablet. */
export const GRID_LAYOUT_TABLET_LIST_ITEM: readonly GridColumnLayoutConfig[] = [
  { screenSize: 'mobile', start: 1, end: -1 },
  { screenSize: 'from_tablet_small', start: 6, hasStartSpan: true },
  { screenSize: 'from_tablet_large', isLandscape: true, start: 4, hasStartSpan: true },
];

/** Places a child of `uiGrid`: `<app-card [uiGridColumn]="GRID_LAYOUT_TABLET_LIST_ITEM" />` */
@Directive({
  selector: '[uiGridColumn]',
  host: {
    class: 'ui-grid-layout-column',
    '[style.--ui-grid-layout-column-start]': 'toLine(config()?.start, config()?.hasStartSpan)',
    '[style.--ui-grid-layout-column-end]': 'toLine(config()?.end, config()?.hasEndSpan)',
    '[style.--ui-grid-layout-column-align-self]': 'config()?.alignSelf',
    '[style.--ui-grid-layout-column-justify-self]': 'config()?.justifySelf',
  },
})
export class GridColumnDirective {
  /** One placement, or a list of them by screen size. */
  readonly uiGridColumn = input.required<GridColumnLayoutConfig | readonly GridColumnLayoutConfig[]>();

  protected readonly config = matchScreenSize(this.uiGridColumn);

  protected toLine(line: number | string | undefined, isSpan = false): number | string | undefined {
    return isSpan && typeof line === 'number' ? `span ${line}` : line;
  }
}
