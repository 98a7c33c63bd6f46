import { Component, booleanAttribute, computed, input } from '@angular/core';
import { MirelColorDirective } from '../color/mirel-color.directive';

/** An icon or a picture on a round ground in the colour of what it stands for, with its label. */
@Component({
  selector: 'ui-colored-icon-label',
  imports: [MirelColorDirective],
  templateUrl: './colored-icon-label.component.html',
  styleUrl: './colored-icon-label.component.css',
  host: {
    '[class.has-background]': 'hasColoredBackground()',
    '[class.stacked]': 'stacked()',
    '[class.responsive]': 'responsive()',
  },
})
export class ColoredIconLabelComponent {
  /** Id or name of the colour. */
  readonly colorId = input<number | string>();
  /** Class of a glyph of the icon font. */
  readonly icon = input<string>();
  /** Address of a picture. */
  readonly imageSource = input<string>();
  readonly hasColoredBackground = input(true, { transform: booleanAttribute });
  readonly hasColoredIcon = input(true, { transform: booleanAttribute });
  readonly hasColoredLabel = input(false, { transform: booleanAttribute });
  /** Without it the projected content is the label. */
  readonly label = input<string>();
  readonly size = input<'small' | 'medium' | 'large'>('medium');
  /** Icon above the label. */
  readonly stacked = input(false, { transform: booleanAttribute });
  /** Icon above the label where there is room for it. */
  readonly responsive = input(false, { transform: booleanAttribute });

  protected readonly containerClass = computed(
    () => `${this.size()} ${this.icon() ? 'icon-container' : 'image-container'}`,
  );
}
