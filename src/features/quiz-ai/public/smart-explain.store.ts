import { Injectable, inject } from '@angular/core';
import { ComponentStore } from '@ngrx/component-store';
import { LocalizedPropertyName } from '@/core/i18n/localized-property';
import { TranslationService } from '@/core/i18n/translation.service';
import { SearchBreadcrumbsStore } from '@/features/search/public/search-breadcrumbs.store';
import { SearchPageStore } from '@/features/search/public/search-page.store';
import { Maintopic } from '@/models/maintopic';

interface SmartExplainState {
  /** Chosen on the search page, until the next text is searched for. */
  readonly subject: Maintopic | undefined;
}

/** What the AI explains of the current search. */
@Injectable({ providedIn: 'root' })
export class SmartExplainStore extends ComponentStore<SmartExplainState> {
  private readonly searchBreadcrumbsStore = inject(SearchBreadcrumbsStore);
  private readonly translationService = inject(TranslationService);

  readonly subject = this.selectSignal((state) => state.subject);

  constructor() {
    super({ subject: undefined });
    inject(SearchPageStore).searchText$.subscribe(() => this.clearSubject());
  }

  /** Choosing the same one again puts its breadcrumb back. */
  setSubject(subject: Maintopic): void {
    this.patchState({ subject });
    const text = this.translationService.getLocalizedProperty(subject, LocalizedPropertyName.NAME);
    this.searchBreadcrumbsStore.addBreadcrumb({ text, subject });
  }
  clearSubject(): void {
    this.patchState({ subject: undefined });
  }
}
