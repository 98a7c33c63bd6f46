/*
 * Shows the current subject as a button and opens the list of subjects in single mode when it is
 * tapped. The chosen subject is only emitted: the button goes on showing its input until the
 * parent passes the new one. With no current subject it renders nothing, so there is an initial
 * selection whenever a tap opens the list.
 */
import { Component, inject, input, output } from '@angular/core';
import { LocalizedPropertyPipe } from '@/core/i18n/localized-property.pipe';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { Maintopic } from '@/models/maintopic';
import { ColoredIconLabelComponent } from '@/ui/kit/colored-icon-label/colored-icon-label.component';
import { MaintopicSelectionModalMode } from '../../public/maintopic-selection';
import { MaintopicSelectionModalService } from '../../public/maintopic-selection-modal.service';
import { MaintopicSelectionLocation } from '../../public/studyset-creation.types';

/** Shows a subject. A tap offers the others. */
@Component({
  selector: 'app-maintopic-single-select-button',
  imports: [ColoredIconLabelComponent, LocalizedPropertyPipe, TranslatePipe],
  template: `
    @if (currentMaintopic(); as maintopic) {
      <button class="value-field" type="button" (click)="showMaintopicSelection(maintopic)">
        <span class="visually-hidden">{{ 'MAINTOPIC.SELECTION_BUTTON_ARIA_LABEL' | translate }}</span>
        <ui-colored-icon-label
          size="small"
          [colorId]="maintopic.colorId"
          [icon]="maintopic.iconName"
          [label]="maintopic | localizedProperty: 'name'"
        />
        <i class="app-icon-chevron-down" aria-hidden="true"></i>
      </button>
    }
  `,
  styleUrl: '../maintopic-field.css',
})
export class MaintopicSingleSelectButtonComponent {
  readonly currentMaintopic = input<Maintopic>();
  readonly location = input<MaintopicSelectionLocation>();
  readonly maintopicSelected = output<Maintopic>();

  private readonly maintopicSelectionModalService = inject(MaintopicSelectionModalService);

  protected showMaintopicSelection(maintopic: Maintopic): void {
    const mode = MaintopicSelectionModalMode.SINGLE;
    this.maintopicSelectionModalService
      .show({ initialSelection: [maintopic], mode, location: this.location() })
      .subscribe((result) => {
        // A cancelled list has no selectedMaintopics and emits nothing. A tap on the current
        // subject closes the list with it too, so the parent must be ready to get the same subject
        // again.
        const selected = result?.selectedMaintopics?.[0];
        if (selected) this.maintopicSelected.emit(selected);
      });
  }
}
