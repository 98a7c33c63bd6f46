import { NgTemplateOutlet } from '@angular/common';
import { Component, effect, inject, untracked, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslateObjectPipe } from '@/core/i18n/translate-object.pipe';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { SmartExplainStore } from '@/features/quiz-ai/public/smart-explain.store';
import { SmartExplainTabPageComponent } from '@/features/quiz-ai/public/smart-explain-tab/smart-explain-tab-page.component';
import { IonSearchbar } from '@/ui/ionic/ion-searchbar';
import { OfflineDisclaimerComponent } from '@/ui/widgets/offline-disclaimer/offline-disclaimer.component';
import { SwipeableNavigationTabDirective } from '@/ui/widgets/swipeable-navigation-tabs/swipeable-navigation-tab.directive';
import { SwipeableNavigationTabsComponent } from '@/ui/widgets/swipeable-navigation-tabs/swipeable-navigation-tabs.component';
import { FlashcardSearchComponent } from '../flashcard-search/flashcard-search.component';
import { SearchBreadcrumb, SearchBreadcrumbsStore } from '../public/search-breadcrumbs.store';
import { SearchPageStore } from '../public/search-page.store';
import { SearchTab, SearchTabConfigs } from '../public/search-tab';
import { SearchBreadcrumbsComponent } from '../search-breadcrumbs/search-breadcrumbs.component';
import { SearchFiltersStore } from '../search-filters/search-filters.store';
import { StudysetSearchComponent } from '../studyset-search/studyset-search.component';
import { TextbookSearchComponent } from '../textbook-search/textbook-search.component';

@Component({
  selector: 'app-search-page',
  imports: [
    FlashcardSearchComponent,
    IonContent,
    IonHeader,
    IonSearchbar,
    IonToolbar,
    NgTemplateOutlet,
    OfflineDisclaimerComponent,
    SearchBreadcrumbsComponent,
    SmartExplainTabPageComponent,
    StudysetSearchComponent,
    SwipeableNavigationTabDirective,
    SwipeableNavigationTabsComponent,
    TextbookSearchComponent,
    TranslateObjectPipe,
    TranslatePipe,
  ],
  templateUrl: './search-page.component.html',
  styleUrl: './search-page.component.css',
})
export class SearchPageComponent {
  protected readonly searchPageStore = inject(SearchPageStore);
  protected readonly searchFiltersStore = inject(SearchFiltersStore);
  private readonly searchBreadcrumbsStore = inject(SearchBreadcrumbsStore);
  private readonly smartExplainStore = inject(SmartExplainStore);

  protected readonly breadcrumbs = this.searchBreadcrumbsStore.breadcrumbs;
  protected readonly SearchTab = SearchTab;
  protected readonly SearchTabConfigs = SearchTabConfigs;
  protected readonly vm = toSignal(this.searchPageStore.vm$);
  private readonly tabs = viewChild<SwipeableNavigationTabsComponent<SearchTab>>(SwipeableNavigationTabsComponent);

  constructor() {
    // The store outlives the strip of tabs, and changes the tab when one goes
    effect(() => {
      const tabs = this.tabs();
      const currentTab = this.vm()?.currentTab;
      if (tabs && currentTab !== undefined) untracked(() => tabs.setCurrentTab(currentTab));
    });
  }

  protected onBreadcrumbClicked({ breadcrumb, index }: { breadcrumb: SearchBreadcrumb; index: number }): void {
    const { subject, text } = breadcrumb;
    this.search(subject ? '' : text);
    if (subject) {
      this.smartExplainStore.setSubject(subject);
      this.searchFiltersStore.patchSearchFilters({ maintopics: [subject] });
    } else if (index < 0) {
      this.smartExplainStore.clearSubject();
    }
    // Last, since the subject has put a new step at the end
    this.searchBreadcrumbsStore.onBreadcrumbSelected(index);
  }

  protected onResultCountChange({ tab, count }: { tab: SearchTab; count: number | undefined }): void {
    this.searchFiltersStore.setCurrentTabData({ tab, data: { resultCount: count } });
  }
  protected onIsLoadingChange({ tab, isLoading }: { tab: SearchTab; isLoading: boolean }): void {
    this.searchFiltersStore.setCurrentTabData({ tab, data: { isLoading } });
  }

  protected onEnterPressed(event: Event): void {
    const text = this.searchPageStore.visibleSearchText();
    this.search(text);
    this.searchBreadcrumbsStore.clearBreadcrumbsAndSetBreadcrumb(text);
    // Hides the keyboard
    (event.target as HTMLElement).blur();
  }

  protected onSearchbarCleared(): void {
    this.search('');
    this.searchBreadcrumbsStore.clearBreadcrumbs();
  }

  protected search(text: string): void {
    this.searchPageStore.setVisibleSearchText(text);
    this.searchPageStore.setSearchText(text);
  }
}
