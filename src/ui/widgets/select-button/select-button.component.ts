import { Component, ElementRef, booleanAttribute, inject, input } from '@angular/core';

/** Shows a chosen value. A tap lets the screen offer the others; while disabled, nothing around it hears the tap. */
@Component({
  selector: 'app-select-button',
  template: `
    <button class="value-field" type="button" [disabled]="disabled()">
      <span class="label">
        @if (img()) {
          <img alt="" [src]="img()" />
        }
        {{ text() }}
      </span>
      <i class="app-icon-chevron-down" aria-hidden="true"></i>
    </button>
  `,
  styleUrl: './select-button.component.css',
  host: { '[class.disabled]': 'disabled()' },
})
export class SelectButtonComponent {
  readonly img = input<string>();
  readonly text = input('');
  readonly disabled = input(false, { transform: booleanAttribute });

  constructor() {
    // On the way down, so that it comes before every listener on the button itself
    inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.addEventListener(
      'click',
      (event) => this.disabled() && event.stopImmediatePropagation(),
      { capture: true },
    );
  }
}
