import { Component, input, model } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { ContentReportReasonSelection, ReportMenuItem } from './content-report-reasons';

/** One menu of reasons. */
@Component({
  selector: 'app-report-menu',
  imports: [TranslatePipe],
  template: `
    @for (item of reportItems(); track item.reason) {
      <button class="list-row" type="button" (click)="choose(item)">
        <span>{{ item.translationKey | translate }}</span>
        @if (item.hasChevron) {
          <i class="app-icon-chevron-forward" aria-hidden="true"></i>
        }
      </button>
    }
  `,
  styles: `
    span {
      flex: 1;
    }
    i {
      color: var(--clr-icon-default);
    }
  `,
})
export class ReportMenuComponent {
  readonly reportItems = input<readonly ReportMenuItem[]>([]);
  readonly reason = model.required<ContentReportReasonSelection>();
  /** Where the way back leads. */
  readonly lastReason = model<ContentReportReasonSelection>();

  protected choose({ reason }: ReportMenuItem): void {
    this.lastReason.set(this.reason());
    this.reason.set(reason);
  }
}
