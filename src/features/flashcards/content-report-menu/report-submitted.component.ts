import { Component, output } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { BottomSheetTemplateComponent } from '@/ui/overlays/sheet-template/bottom-sheet-template.component';

/** Thanks for a report. */
@Component({
  selector: 'app-report-submitted',
  imports: [BottomSheetTemplateComponent, TranslatePipe],
  template: `
    <app-bottom-sheet-template (closeButtonClicked)="closed.emit()">
      <div slot="content" class="thanks">
        <img src="assets/svgs/positive-vote.svg" alt="" />
        <h3>{{ 'FLASHCARD_REPORTS.REPORT_SUBMITTED' | translate }}</h3>
        <p>{{ 'FLASHCARD_REPORTS.THANK_YOU' | translate }}</p>
      </div>
    </app-bottom-sheet-template>
  `,
  styles: `
    .thanks {
      display: grid;
      gap: var(--spacer-sm);
      justify-items: center;
      text-align: center;
    }
    img {
      width: 96px;
      height: 96px;
    }
    p {
      color: var(--clr-text-subtle);
    }
  `,
})
export class ReportSubmittedComponent {
  readonly closed = output();
}
