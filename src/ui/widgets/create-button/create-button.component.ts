import { Component, booleanAttribute, input } from '@angular/core';

/** The tile that starts a creation. What a tap does, also while it looks disabled, is up to the screen. */
@Component({
  selector: 'app-create-button',
  template: `
    <button
      class="container"
      type="button"
      [class.reduced-size]="reducedSize()"
      [class.disabled]="disabled()"
      [attr.aria-disabled]="disabled()"
    >
      <span class="icon-wrapper" [class.background]="iconBackground()"><ng-content select="[icon]" /></span>
      <span class="text-wrapper two-liner"><ng-content select="[text]" /></span>
    </button>
  `,
  styleUrl: './create-button.component.css',
})
export class CreateButtonComponent {
  /** The icon stands beside the text, not above it. */
  readonly reducedSize = input(false, { transform: booleanAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });
  /** A circle behind the icon. */
  readonly iconBackground = input(true, { transform: booleanAttribute });
}
