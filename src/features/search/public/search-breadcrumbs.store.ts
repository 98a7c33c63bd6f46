import { Injectable, inject } from '@angular/core';
import { ComponentStore } from '@ngrx/component-store';
import { filter } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { Maintopic } from '@/models/maintopic';

/** One step on the way to what is searched for now. The same text may stand there twice: only the object tells. */
export interface SearchBreadcrumb {
  readonly text: string;
  /** Of a step that has chosen a subject. */
  readonly subject?: Maintopic;
}

/** Lives as long as the app, like the search itself. */
@Injectable({ providedIn: 'root' })
export class SearchBreadcrumbsStore extends ComponentStore<{ readonly breadcrumbs: readonly SearchBreadcrumb[] }> {
  readonly breadcrumbs$ = this.select((state) => state.breadcrumbs);
  readonly breadcrumbs = this.selectSignal((state) => state.breadcrumbs);

  constructor() {
    super({ breadcrumbs: [] });
    inject(AuthStore)
      .isUserLoggedIn$.pipe(filter((isLoggedIn) => !isLoggedIn))
      .subscribe(() => this.clearBreadcrumbs());
  }

  addBreadcrumb(breadcrumb: SearchBreadcrumb): void {
    const { breadcrumbs } = this.get();
    if (breadcrumb.text && !breadcrumbs.includes(breadcrumb))
      this.patchState({ breadcrumbs: [...breadcrumbs, breadcrumb] });
  }

  /** Goes back to a step; to the start with an index below 0. */
  onBreadcrumbSelected(index: number): void {
    this.patchState(({ breadcrumbs }) => ({ breadcrumbs: breadcrumbs.slice(0, Math.max(index + 1, 0)) }));
  }

  clearBreadcrumbs(): void {
    this.patchState({ breadcrumbs: [] });
  }

  clearBreadcrumbsAndSetBreadcrumb(text: string): void {
    this.clearBreadcrumbs();
    this.addBreadcrumb({ text });
  }
}
