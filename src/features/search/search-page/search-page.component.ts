/*
 * Drives the search page, whose state sits in stores rather than in the component. The handlers
 * write the text to SearchPageStore, the subject to SmartExplainStore and the filters to
 * SearchFiltersStore, while the breadcrumbs keep the trail of steps. The result comes back through
 * vm, from which the constructor's effect also sets the tab. Some handlers depend on their order,
 * because setting a subject adds a breadcrumb of its own.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, ElementRef, effect, inject, untracked, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TabName } from '@/core/config/routes';
import { TranslateObjectPipe } from '@/core/i18n/translate-object.pipe';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { ElementId } from '@/core/util/element-ids';
import { SmartExplainStore } from '@/features/quiz-ai/public/smart-explain.store';
import { SmartExplainTabPageComponent } from '@/features/quiz-ai/public/smart-explain-tab/smart-explain-tab-page.component';
import { IonSearchbar } from '@/ui/ionic/ion-searchbar';
import { LinkButtonComponent } from '@/ui/kit/button/link-button.component';
import { goBackWithBackButton } from '@/ui/overlays/overlay-back-button';
import { OfflineDisclaimerComponent } from '@/ui/widgets/offline-disclaimer/offline-disclaimer.component';
import { ScrollTopService } from '@/ui/widgets/scrolling/scroll-top.service';
import { SwipeableNavigationTabDirective } from '@/ui/widgets/swipeable-navigation-tabs/swipeable-navigation-tab.directive';
import { SwipeableNavigationTabsComponent } from '@/ui/widgets/swipeable-navigation-tabs/swipeable-navigation-tabs.component';
import { ListStateComponent } from '@/ui/widgets/list-state/list-state.component';
import { FlashcardSearchSelectionService } from '../flashcard-search/flashcard-search-selection.service';
import { FlashcardSearchComponent } from '../flashcard-search/flashcard-search.component';
import { SearchBarOption, SearchBarOptionType } from '../public/search-bar-option';
import { SearchBreadcrumb, SearchBreadcrumbsStore } from '../public/search-breadcrumbs.store';
import { SearchPageStore } from '../public/search-page.store';
import { SearchTab, SearchTabConfigs } from '../public/search-tab';
import { SearchBreadcrumbsComponent } from '../search-breadcrumbs/search-breadcrumbs.component';
import { SearchFiltersStore } from '../search-filters/search-filters.store';
import { SearchSuggestionsListComponent } from '../search-suggestions/search-suggestions-list.component';
import { StudysetSearchComponent } from '../studyset-search/studyset-search.component';
import { TextbookSearchComponent } from '../textbook-search/textbook-search.component';
import { benchmarks } from './app-benchmarks';

@Component({
  selector: 'app-search-page',
  imports: [
    FlashcardSearchComponent,
    IonContent,
    IonHeader,
    ListStateComponent,
    IonSearchbar,
    IonToolbar,
    LinkButtonComponent,
    NgTemplateOutlet,
    OfflineDisclaimerComponent,
    SearchBreadcrumbsComponent,
    SearchSuggestionsListComponent,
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
  protected readonly benchmarks = benchmarks;
  protected readonly searchInputId = ElementId.SEARCH_INPUT;
  protected readonly SearchTab = SearchTab;
  protected readonly SearchTabConfigs = SearchTabConfigs;
  /**
   * Undefined until vm$ has emitted, which is why the readers in this class use "?.".
   */
  protected readonly vm = toSignal(this.searchPageStore.vm$);
  /**
   * Not required, because the strip of tabs may be absent. The effect in the constructor runs
   * again as soon as it appears.
   */
  private readonly tabs = viewChild<SwipeableNavigationTabsComponent<SearchTab>>(SwipeableNavigationTabsComponent);

  /**
   * Read as the element and not as the Angular component, since hideKeyboard calls getInputElement
   * on it. Being required, it throws when read before the view exists.
   */
  private readonly searchbar = viewChild.required<string, ElementRef<HTMLIonSearchbarElement>>('searchbar', {
    read: ElementRef,
  });
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected readonly isSelecting = inject(FlashcardSearchSelectionService).isInMultiSelectionMode;
  private readonly isPageActive = toSignal(this.searchPageStore.isPageActive$);

  constructor() {
    this.hideTabBarWhileSelecting();
    goBackWithBackButton(() => {
      // Noted before the closing, which may change vm at once: the callback has to report whether
      // there was a list to close.
      const isOpen = !!this.vm()?.showSearchSuggestions;
      if (isOpen) this.onCloseSuggestionsList();
      return isOpen;
    });
    inject(ScrollTopService).registerContent(TabName.SEARCH, {
      scrollToTop: async (milliseconds) => this.scrollToTop(milliseconds),
    });
    // The store outlives the strip of tabs, and changes the tab when one goes
    effect(() => {
      // Both signals are read outside untracked, so the effect runs for a new strip as well as for
      // a new tab in the store. The comparison with undefined lets a tab with a falsy value
      // through.
      const tabs = this.tabs();
      const currentTab = this.vm()?.currentTab;
      // Without untracked, signals read inside setCurrentTab would become dependencies too, and a
      // change in one of them would push the store's tab onto the strip again.
      if (tabs && currentTab !== undefined) untracked(() => tabs.setCurrentTab(currentTab));
    });
  }

  /** The bar of the app's tabs makes room for the buttons of the selection, but only where these are. */
  private hideTabBarWhileSelecting(): void {
    const { style } = document.documentElement;
    effect((onCleanup) => {
      // Needs both: a selection that goes on while another page is active must leave the bar
      // visible there.
      if (!this.isSelecting() || !this.isPageActive()) return;
      style.setProperty('--app-tabs-display', 'none');
      // Runs before the effect's next run and when the component is destroyed, so the property on
      // the root element, which the whole app shares, does not outlast the selection.
      onCleanup(() => style.removeProperty('--app-tabs-display'));
    });
  }

  /**
   * A step with a subject searches by filter and not by text: for Biology the text becomes empty
   * and maintopics becomes [Biology]. A step with the text "cells" at index 2 searches for "cells"
   * and leaves the subject alone. Only a negative index without a subject clears it.
   */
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

  /**
   * The tab comes along with the count, so a result is passed on for the tab it belongs to,
   * whichever is shown. The count may be undefined.
   */
  protected onResultCountChange({ tab, count }: { tab: SearchTab; count: number | undefined }): void {
    this.searchFiltersStore.setCurrentTabData({ tab, data: { resultCount: count } });
  }
  protected onIsLoadingChange({ tab, isLoading }: { tab: SearchTab; isLoading: boolean }): void {
    this.searchFiltersStore.setCurrentTabData({ tab, data: { isLoading } });
  }

  protected onEnterPressed(): void {
    // Read first, so that nothing the hiding of the list does to the store can alter the text that
    // is searched for.
    const text = this.searchPageStore.suggestionSearchText();
    this.searchPageStore.setShowSearchSuggestions(false);
    this.search(text);
    // A typed text starts a new trail, whereas a tap on a breadcrumb moves within the present one.
    this.searchBreadcrumbsStore.clearBreadcrumbsAndSetBreadcrumb(text);
    this.hideKeyboard();
  }
  protected onSearchbarCleared(): void {
    this.search('');
    this.searchBreadcrumbsStore.clearBreadcrumbs();
  }
  protected onCloseSuggestionsList(): void {
    // Starts no search here, unlike the Enter key; SearchPageStore decides what cancelling means.
    // The back button takes this path too while the list is open.
    this.searchPageStore.onCancelPress();
    this.hideKeyboard();
  }

  protected onItemSelected(option: SearchBarOption): void {
    this.searchPageStore.onSuggestionSelected(option);
    // Last, since its breadcrumb is to stay
    if (option.type === SearchBarOptionType.MAINTOPIC && option.maintopic)
      this.smartExplainStore.setSubject(option.maintopic);
    this.hideKeyboard();
  }

  /**
   * The text in the field and the text that is searched for are separate in the store. Both are
   * set here so that they agree after a search.
   */
  protected search(text: string): void {
    this.searchPageStore.setVisibleSearchText(text);
    this.searchPageStore.setSearchText(text);
  }

  /** A tap on a button does not take the focus from the field on every phone. */
  private hideKeyboard(): void {
    // The inner field is only available through a promise, so the focus goes a moment after the
    // caller has finished. Nobody waits for it.
    void this.searchbar()
      .nativeElement.getInputElement()
      .then((field) => field.blur());
  }

  private scrollToTop(milliseconds: number): void {
    // There may be several scrolling contents among the results. The first one outside an inert
    // element is taken to be the visible one, and if there is none, nothing scrolls.
    const contents = this.host.querySelectorAll<HTMLIonContentElement>('.results ion-content');
    void [...contents].find((content) => !content.closest('[inert]'))?.scrollToTop(milliseconds);
  }
}
