import { Routes } from '@angular/router';
import { SummaryPageComponent } from './summary-page/summary-page.component';

export const routes: Routes = [{ path: ':summaryId', title: 'Summary', component: SummaryPageComponent }];
