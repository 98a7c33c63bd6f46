import { inject } from '@angular/core';
import { CanActivateFn, Router, Routes } from '@angular/router';
import { SmartExplainStore } from './public/smart-explain.store';
import { SmartExplainPageComponent } from './smart-explain/smart-explain-page/smart-explain-page.component';

/** The explanations are gone after a reload; the search makes new ones. */
const hasExplanationsGuard: CanActivateFn = () =>
  inject(SmartExplainStore).hasExplanations() || inject(Router).parseUrl('/tabs/search');

export const routes: Routes = [
  { path: '', title: 'Smart explain', component: SmartExplainPageComponent, canActivate: [hasExplanationsGuard] },
];
