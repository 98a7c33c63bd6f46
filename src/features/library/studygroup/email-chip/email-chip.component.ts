import { Component, input } from '@angular/core';

/** An address with room for an icon before it and controls behind it. Its colours come from the screen. */
@Component({
  selector: 'app-email-chip',
  template: `
    <ng-content select="[prefix]" />
    <span class="one-liner">{{ email() }}</span>
    <ng-content select="[postfix]" />
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--spacer-sm);
      box-sizing: border-box;
      max-width: 100%;
      min-height: var(--tap-size);
      padding-inline: var(--spacer-md);
      border: 1px solid transparent;
      border-radius: var(--border-radius-md);
      font-size: var(--font-size-body-small);
    }
    :host(.outlined) {
      border-color: var(--clr-border-default);
      background: none;
    }
    span {
      flex: 1;
    }
  `,
  host: { '[class.outlined]': '!fill()' },
})
export class EmailChipComponent {
  readonly email = input.required<string>();
  readonly fill = input(true);
}
