import { Component, booleanAttribute, computed, inject, input } from '@angular/core';
import { MirelColorDirective } from '../color/mirel-color.directive';

/** Colours that are a look of their own, beside those of the palette. */
const ButtonColors: readonly string[] = ['clear'];

export function isButtonColor(color: unknown): boolean {
  return ButtonColors.includes(String(color));
}

/** The app's button: filled unless a quieter kind is chosen. */
@Component({
  selector: 'button[uiButton], a[uiButton]',
  template: '<ng-content />',
  host: {
    class: 'mirel-color',
    '[class]': 'colorAndSizeClasses()',
    '[attr.data-color]': 'color()',
    '[class.ui-secondary-button]': 'secondary()',
    '[class.ui-tertiary-button]': 'tertiary()',
    '[class.ui-secondary-accent-button]': 'secondaryAccent()',
    '[class.ui-accent-button]': 'accent()',
    '[class.ui-action-button]': 'actionButton()',
  },
})
export class ButtonComponent {
  /** Quieter than a filled button. */
  readonly secondary = input(false, { transform: booleanAttribute });
  /** Text alone. */
  readonly tertiary = input(false, { transform: booleanAttribute });
  /** Quiet, in the accent colour. */
  readonly secondaryAccent = input(false, { transform: booleanAttribute });
  /** Filled with the deep accent surface. */
  readonly accent = input(false, { transform: booleanAttribute });
  /** As wide as what surrounds it. */
  readonly actionButton = input(false, { transform: booleanAttribute });
  /** Name or id of a colour, or "clear". */
  readonly color = input<string | number | null>();
  /** "sm", "md" or "lg". */
  readonly size = input<string>();

  protected readonly colorAndSizeClasses = computed(() => [
    ...(isButtonColor(this.color()) ? [`ui-color-${this.color()}`] : []),
    ...(this.size() ? [`ui-size-${this.size()}`] : []),
  ]);

  constructor() {
    // Both would write the same attribute
    if (inject(MirelColorDirective, { self: true, optional: true })) {
      throw new Error('MirelColorDirective cannot be used with uiButton. Use color input instead.');
    }
  }
}
