/*
 * Shows the creation page at whatever path a parent mounts it.
 */
import { Routes } from '@angular/router';
import { CreateStudysetPageComponent } from './create-studyset-page/create-studyset-page.component';

export const routes: Routes = [{ path: '', component: CreateStudysetPageComponent }];
