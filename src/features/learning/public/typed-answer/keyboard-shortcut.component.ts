/*
 * Shows projected text, with a look chosen by two inputs that become class names such as
 * display-badge and size-small. A new input value needs a style rule of that name to have an
 * effect.
 */
import { Component, input } from '@angular/core';

/** Names a key that does something here. */
@Component({
  selector: 'ui-keyboard-shortcut',
  template: `
    <div [class]="'shortcut display-' + display() + ' size-' + size()">
      <p><ng-content /></p>
    </div>
  `,
  styles: `
    .shortcut {
      display: flex;
      align-items: center;
      color: var(--clr-text-subtle);
      font-size: var(--font-size-body-normal);
    }
    .size-small {
      font-size: var(--font-size-caption);
    }
    .display-badge {
      height: 32px;
      padding: 0 var(--spacer-sm);
      border-radius: var(--border-radius-sm);
      background: var(--clr-background-neutral-subtler);
    }
    .display-badge.size-small {
      height: 26px;
    }
  `,
})
export class KeyboardShortcutComponent {
  /**
   * 'text' has no rule of its own and leaves the base look.
   */
  readonly display = input<'text' | 'badge'>('text');
  readonly size = input<'normal' | 'small'>('normal');
}
