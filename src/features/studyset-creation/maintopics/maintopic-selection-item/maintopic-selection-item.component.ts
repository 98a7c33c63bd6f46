/*
 * Displays one subject and reports taps through its outputs, while the parent keeps all state.
 * Whether the subject is selected, disabled or being edited comes in as inputs and goes out as CSS
 * classes on the host. A tap therefore changes nothing here until the parent passes new inputs.
 */
import { Component, booleanAttribute, computed, input, output } from '@angular/core';
import { LocalizedPropertyPipe } from '@/core/i18n/localized-property.pipe';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { Maintopic } from '@/models/maintopic';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { ColoredIconLabelComponent } from '@/ui/kit/colored-icon-label/colored-icon-label.component';

/** A subject in a list. While the user changes which ones are their own, only its icon at the end can be tapped. */
@Component({
  selector: 'app-maintopic-selection-item',
  imports: [ColoredIconLabelComponent, IconButtonComponent, LocalizedPropertyPipe, TranslatePipe],
  templateUrl: './maintopic-selection-item.component.html',
  styleUrl: './maintopic-selection-item.component.css',
  host: {
    '[class.editing]': 'isEditing()',
    '[class.selected]': 'selected()',
    '[class.disabled]': 'disabled()',
  },
})
export class MaintopicSelectionItemComponent {
  readonly maintopic = input.required<Maintopic>();
  readonly isEditing = input(false, { transform: booleanAttribute });
  /**
   * Decides whether the edit icon removes the subject or adds it.
   */
  readonly isUserMaintopic = input(false, { transform: booleanAttribute });
  readonly selected = input(false, { transform: booleanAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });

  readonly clicked = output<Maintopic>();
  readonly removed = output<Maintopic>();
  readonly added = output<Maintopic>();

  /**
   * Keeps the icon, its label and the output to emit together, so that they cannot get out of
   * step: a subject of the user's own gets the close icon and `removed`, another the add icon and
   * `added`.
   */
  protected readonly editAction = computed(() =>
    this.isUserMaintopic()
      ? { icon: 'app-icon-close', labelKey: 'GLOBAL.REMOVE', output: this.removed }
      : { icon: 'app-icon-add', labelKey: 'SUBJECT_TAGGING.ADD_SUBJECT', output: this.added },
  );
}
