/*
 * Opens a note's page by the id in the address and runs a guard when that route is left.
 */
import { Routes } from '@angular/router';
import { deleteUntouchedTemplateSummaryGuard } from './summary-page/delete-untouched-template-summary.guard';
import { SummaryPageComponent } from './summary-page/summary-page.component';

export const routes: Routes = [
  {
    path: ':summaryId',
    title: 'Summary',
    component: SummaryPageComponent,
    canDeactivate: [deleteUntouchedTemplateSummaryGuard],
  },
];
