/*
 * Draws a chip with the localized name of a maintopic and, if one is given, an icon after it. The
 * given colorId wins over the one of the maintopic, and because of the ?? even a 0 counts as
 * given. The width limit sits on the span and is read from a custom property, which any element
 * around the badge can set.
 */
import { Component, input } from '@angular/core';
import { LocalizedPropertyPipe } from '@/core/i18n/localized-property.pipe';
import { Maintopic } from '@/models/maintopic';
import { ColoredChipComponent } from '@/ui/kit/colored-chip/colored-chip.component';

/** The subject of a studyset. Cut short unless `--maintopic-badge-max-width` gives it more room. */
@Component({
  selector: 'app-maintopic-badge',
  imports: [ColoredChipComponent, LocalizedPropertyPipe],
  template: `
    <ui-colored-chip
      hasBackgroundSubtlest
      [hasBorder]="false"
      [hasColoredText]="hasColoredText()"
      [colorId]="colorId() ?? maintopic()?.colorId"
    >
      <span class="one-liner">{{ maintopic() | localizedProperty: 'name' }}</span>
      @if (icon()) {
        <i aria-hidden="true" [class]="icon()"></i>
      }
    </ui-colored-chip>
  `,
  styles: `
    :host {
      display: inline-flex;
      min-width: 0;
      --chip-margin: 0;
    }
    span {
      max-width: var(--maintopic-badge-max-width, 5.5rem);
    }
    i {
      font-size: var(--icon-size-xs);
    }
  `,
})
export class MaintopicBadgeComponent {
  readonly maintopic = input<Maintopic>();
  /** In place of the subject's own colour. */
  readonly colorId = input<number>();
  /**
   * Has no boolean transform, so it is turned off by binding false and not by a bare attribute.
   */
  readonly hasColoredText = input(true);
  /** Behind the name. */
  readonly icon = input<string>();
}
