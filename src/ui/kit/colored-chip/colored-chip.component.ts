/*
 * Puts the projected content in one span and hands the chip's inputs on to the colour directive
 * there, which turns them into the colour attribute and the classes for text, border and ground.
 */
import { Component, booleanAttribute, input } from '@angular/core';
import { MirelColorDirective } from '../color/mirel-color.directive';

/** A word or two in the colour of what they name. */
@Component({
  selector: 'ui-colored-chip',
  imports: [MirelColorDirective],
  template: `
    <span
      class="colored-chip"
      uiMirelColor
      [colorId]="colorId()"
      [hasBackgroundSubtlest]="hasBackgroundSubtlest()"
      [hasColoredText]="hasColoredText()"
      [hasBorder]="hasBorder()"
    >
      <ng-content />
    </span>
  `,
  styleUrl: './colored-chip.component.css',
})
export class ColoredChipComponent {
  /** Id or name of the colour. */
  readonly colorId = input('gray', { transform: (colorId?: number | string | null) => colorId ?? 'gray' });
  /**
   * Off by default, as in the directive.
   */
  readonly hasBackgroundSubtlest = input(false, { transform: booleanAttribute });
  /**
   * Text and border start switched on here, though the directive has both off, so the template has
   * to bind them even when a parent sets nothing.
   */
  readonly hasColoredText = input(true, { transform: booleanAttribute });
  readonly hasBorder = input(true, { transform: booleanAttribute });
}
