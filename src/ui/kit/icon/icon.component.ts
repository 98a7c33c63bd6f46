/*
 * Draws an icon by pointing an SVG `use` element at the part of a shared sprite whose id is the
 * icon's name.
 */
import { Component, computed, input } from '@angular/core';
import type { QuilloraIconSVGId } from './quillora-icon-svg-id';

/**
 * Relative, so the browser resolves it against the page's base address.
 */
const Sprite = 'colored-icons/quillora-icon-sprite.svg';

/** A coloured icon, as large as its host. */
@Component({
  selector: 'ui-icon',
  template: '<svg viewBox="0 0 32 32" aria-hidden="true"><use [attr.href]="address()" /></svg>',
  styles: `
    :host {
      display: inline-block;
    }
    svg {
      display: block;
      width: 100%;
      height: 100%;
    }
  `,
})
export class IconComponent {
  readonly iconName = input.required<QuilloraIconSVGId>();

  protected readonly address = computed(() => `${Sprite}#${this.iconName()}`);
}
