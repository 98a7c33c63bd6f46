import { Directive } from '@angular/core';

/** For a wrapper inside `uiGrid` whose children take part in the grid themselves. */
@Directive({ selector: '[uiGridDisplayContents]', host: { '[style.display]': "'contents'" } })
export class GridDisplayContentsDirective {}
