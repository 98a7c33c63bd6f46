/*
 * Lists the additional explanation styles in a bottom sheet and hands the tapped one back by
 * dismissing the modal around it. It loads nothing itself: whoever presented the modal reads the
 * answer and acts on it.
 */
import { Component, ElementRef, inject } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { ColoredIconLabelComponent } from '@/ui/kit/colored-icon-label/colored-icon-label.component';
import { BottomSheetTemplateComponent } from '@/ui/overlays/sheet-template/bottom-sheet-template.component';
import { SmartExplainCustomizationType, moreActionButtons } from '../public/smart-explain-customization';

/** Asks in which of the rarer styles to explain. The sheet closes with it, or with nothing. */
@Component({
  selector: 'app-smart-explain-customize',
  imports: [BottomSheetTemplateComponent, ColoredIconLabelComponent, TranslatePipe],
  template: `
    <app-bottom-sheet-template (closeButtonClicked)="close()">
      <ng-container slot="header-title">{{ 'SMART_EXPLAIN.CUSTOMIZATIONS.HEADING' | translate }}</ng-container>
      <div class="sheet-rows" slot="content">
        @for (button of moreActionButtons; track button.action) {
          <button type="button" class="list-row" (click)="close(button.action)">
            <ui-colored-icon-label
              [colorId]="button.color"
              [icon]="button.icon"
              [label]="button.labelKey | translate"
            />
          </button>
        }
      </div>
    </app-bottom-sheet-template>
  `,
  styles: ':host { display: block; }',
})
export class SmartExplainCustomizeComponent {
  /**
   * Template expressions see only members of the class, so the imported list needs this field to
   * be looped over.
   */
  protected readonly moreActionButtons = moreActionButtons;
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /**
   * A row passes its action, while the close button passes nothing, so the modal's answer is
   * undefined then. The modal is found by walking up from the host; outside an ion-modal the call
   * does nothing.
   */
  protected close(type?: SmartExplainCustomizationType): void {
    void this.host.closest('ion-modal')?.dismiss(type);
  }
}
