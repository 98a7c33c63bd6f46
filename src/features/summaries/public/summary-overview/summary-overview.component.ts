import { Component, inject, input } from '@angular/core';
import { StudysetTabRefreshService } from '@/features/library/public/studyset-tab-refresh.service';
import { Studyset } from '@/models/studyset';
import { getSummaryContentType } from '@/models/studyset-detail-tab';
import { ContentGroupComponent } from '@/ui/widgets/content-group/content-group.component';

/** The notes tab of a studyset's page. The list itself is still to be built. */
@Component({
  selector: 'app-summary-overview',
  imports: [ContentGroupComponent],
  template: `<app-content-group
    [type]="getType(studyset())"
    [count]="studyset().summaryCount"
    [displayShowAllButton]="false"
  />`,
})
export class SummaryOverviewComponent {
  readonly studyset = input.required<Studyset>();
  /** Whether the tab is the one on screen. */
  readonly active = input(false);

  protected readonly getType = getSummaryContentType;

  constructor() {
    inject(StudysetTabRefreshService).register(this);
  }

  async doRefresh(): Promise<void> {
    // Nothing to load yet
  }
}
