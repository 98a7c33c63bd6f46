/*
 * Offers two rows, one for the AI and one for writing by hand, and hands the choice on by closing
 * the sheet. A tapped row gives its state to closeSheet, which dismisses the surrounding modal
 * with it. The close button passes no answer, so whoever opened the sheet can tell the two apart.
 * The component itself starts nothing and keeps no state.
 */
import { Component, ElementRef, inject } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { ColoredIconLabelComponent } from '@/ui/kit/colored-icon-label/colored-icon-label.component';
import { BottomSheetTemplateComponent } from '@/ui/overlays/sheet-template/bottom-sheet-template.component';
import { CreationModeState, closeSheet } from './creation-sheet-answer';

/** Asks who is to write new flashcards. */
@Component({
  selector: 'app-creation-mode-modal',
  imports: [BottomSheetTemplateComponent, ColoredIconLabelComponent, TranslatePipe],
  template: `
    <app-bottom-sheet-template (closeButtonClicked)="closeSheet(host)">
      <ng-container slot="header-title">{{ 'FLASHCARD_OVERVIEW.ADD_FLASHCARDS' | translate }}</ng-container>
      <div class="sheet-rows" slot="content">
        @for (option of options; track option.creationState) {
          <button
            type="button"
            class="list-row"
            [attr.data-cy]="'creation-' + option.creationState"
            (click)="closeSheet(host, { creationState: option.creationState })"
          >
            <ui-colored-icon-label
              [colorId]="option.color"
              [icon]="option.icon"
              [label]="option.titleTranslationKey | translate"
            />
          </button>
        }
      </div>
    </app-bottom-sheet-template>
  `,
  styleUrl: './creation-options.css',
})
export class CreationModeModalComponent {
  protected readonly host = inject<ElementRef<HTMLElement>>(ElementRef);
  /**
   * Templates reach only members of their component, so the imported function needs a field here.
   */
  protected readonly closeSheet = closeSheet;
  /**
   * The state of a row is also its track key and the end of its data-cy value, as in
   * creation-topic_select, so two rows must not share one.
   */
  protected readonly options = [
    {
      creationState: CreationModeState.TOPIC_SELECT,
      color: 'denim',
      icon: 'app-icon-sparkles',
      titleTranslationKey: 'SMART_CREATION.GENERATE_TITLE',
    },
    {
      creationState: CreationModeState.MANUALLY,
      color: undefined,
      icon: 'app-icon-edit',
      titleTranslationKey: 'SMART_CREATION.MANUAL_TITLE',
    },
  ];
}
