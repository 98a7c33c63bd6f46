/*
 * Offers the palette as a row of toggle buttons and acts as a form field. The base directive holds
 * the value and the disabled state; a click hands it the chosen id, and the button whose id equals
 * the value is marked as pressed. The buttons are named by label and position, so the third under
 * the label "Folder" reads "Folder 3".
 */
import { Component, input } from '@angular/core';
import { AppColorIds } from '../color/colors';
import { MirelColorDirective } from '../color/mirel-color.directive';
import { FormFieldBaseDirective } from '../form-field/form-field-base.directive';
import { FormFieldControl } from '../form-field/form-field-control';

/** The colours that a user can give to things, in one row. */
@Component({
  selector: 'ui-color-carousel-selector',
  imports: [MirelColorDirective],
  template: `
    @for (id of palette; track id) {
      <button
        type="button"
        [disabled]="disabled()"
        [attr.aria-label]="label() + ' ' + ($index + 1)"
        [attr.aria-pressed]="id === value()"
        (click)="selectColor(id)"
      >
        <span class="color" uiMirelColor hasGradient [colorId]="id">
          <i class="app-icon-check" aria-hidden="true"></i>
        </span>
      </button>
    }
  `,
  styleUrl: './color-carousel-selector.component.css',
  providers: [{ provide: FormFieldControl, useExisting: ColorCarouselSelectorComponent }],
  host: { role: 'group', '[attr.aria-label]': 'label()' },
})
export class ColorCarouselSelectorComponent extends FormFieldBaseDirective<number> {
  /** What is coloured, for screen readers. */
  readonly label = input.required<string>();

  /**
   * Templates reach only members of the class, so the imported constant is passed on here.
   */
  protected readonly palette = AppColorIds;

  /**
   * Goes through the base directive's setter, as the value belongs to it and not to this class.
   */
  protected selectColor(colorId: number): void {
    this.setValue(colorId);
  }
}
