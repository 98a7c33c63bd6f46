import { Component, booleanAttribute, input } from '@angular/core';

/** A button that reads like a link, for the least of several choices. */
@Component({
  selector: 'button[uiLinkButton], a[uiLinkButton]',
  template: '<ng-content />',
  host: {
    class: 'ui-link-button',
    '[class]': "'ui-size-' + size()",
    '[class.ui-action-button]': 'actionButton()',
    '[class.ui-accent-button]': 'accent()',
    '[class.ui-danger]': 'isDanger()',
    '[class.ui-show-hover]': 'showHover()',
  },
})
export class LinkButtonComponent {
  /** As wide as what surrounds it. */
  readonly actionButton = input(false, { transform: booleanAttribute });
  readonly accent = input(false, { transform: booleanAttribute });
  readonly isDanger = input(false, { transform: booleanAttribute });
  readonly showHover = input(true, { transform: booleanAttribute });
  /** "sm", "md" or "lg". */
  readonly size = input('md');
}
