/*
 * Turns its inputs into classes on a native button or link; the look itself comes from the styles.
 */
import { Component, booleanAttribute, computed, input } from '@angular/core';

/** A button that holds only an icon: give it an `aria-label`. */
@Component({
  selector: 'button[uiIconButton], a[uiIconButton]',
  template: '<ng-content />',
  host: {
    class: 'ui-icon-button',
    '[class]': 'sizeClass()',
    '[class.ui-icon-button-primary]': 'primary()',
    '[class.ui-icon-button-round]': 'round()',
    '[class.ui-outline]': 'outline()',
  },
})
export class IconButtonComponent {
  /**
   * This and the next two are independent and may be combined. The bare attribute is enough to
   * switch one on.
   */
  readonly primary = input(false, { transform: booleanAttribute });
  readonly round = input(false, { transform: booleanAttribute });
  readonly outline = input(false, { transform: booleanAttribute });
  /** "sm", "md" or "lg". */
  readonly size = input<string>();

  /**
   * Empty without a size, so that no class "ui-size-undefined" appears.
   */
  protected readonly sizeClass = computed(() => (this.size() ? `ui-size-${this.size()}` : ''));
}
