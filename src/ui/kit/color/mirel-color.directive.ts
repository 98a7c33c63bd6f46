import { Directive, booleanAttribute, computed, input } from '@angular/core';
import { ColorUtils } from './color-utils';

/** Gives an element and what stands in it the colour of an item, as the custom properties `--mirel-color-…`. */
@Directive({
  selector: '[uiMirelColor]',
  host: {
    class: 'mirel-color',
    '[attr.data-color]': 'colorName()',
    '[class.mirel-color-text]': 'hasColoredText()',
    '[class.mirel-gradient]': 'hasGradient()',
    '[class.mirel-gradient-toggle]': 'hasGradientToggle()',
    '[class.mirel-gradient-icon]': 'isGradientIcon()',
    '[class.mirel-border-color]': 'hasBorder()',
    '[class.mirel-background-subtlest]': 'hasBackgroundSubtlest()',
  },
})
export class MirelColorDirective {
  /** Id or name of the colour. */
  readonly colorId = input<number | string | null>();
  /** On unless switched off; without a colour the element shows the app's own. */
  readonly applyMirelColor = input(true, { transform: (value: unknown) => booleanAttribute(value ?? true) });
  readonly hasColoredText = input(false, { transform: booleanAttribute });
  readonly hasGradient = input(false, { transform: booleanAttribute });
  readonly hasGradientToggle = input(false, { transform: booleanAttribute });
  readonly isGradientIcon = input(false, { transform: booleanAttribute });
  readonly hasBorder = input(false, { transform: booleanAttribute });
  readonly hasBackgroundSubtlest = input(false, { transform: booleanAttribute });

  protected readonly colorName = computed(() => {
    const colorId = this.colorId();
    const hasColor = this.applyMirelColor() && colorId !== null && colorId !== undefined;
    return hasColor ? ColorUtils.colorIdToMirelColor(colorId, true) : null;
  });
}
