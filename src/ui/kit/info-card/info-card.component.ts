import { Component, booleanAttribute, input } from '@angular/core';

/**
 * A card with an icon, a heading and a line of text: children with `slot="header"`, `"description"` and `"options"` go
 * to their places, all others to the icon. With the attribute "disabled" it looks disabled.
 */
@Component({
  selector: 'ui-info-card',
  templateUrl: './info-card.component.html',
  styleUrl: './info-card.component.css',
  host: {
    '[class.centered]': 'isCenteredLayout()',
    '[class.flat-design]': 'isFlatDesign()',
    '[class.align-content]': 'isContentAligned()',
  },
})
export class InfoCardComponent {
  /** Class of the icon font, such as "app-icon-calendar". */
  readonly icon = input<string>();
  readonly isCenteredLayout = input(false, { transform: booleanAttribute });
  /** Without border and background. */
  readonly isFlatDesign = input(false, { transform: booleanAttribute });
  /** All parts lie in the vertical middle. */
  readonly isContentAligned = input(false, { transform: booleanAttribute });
}
