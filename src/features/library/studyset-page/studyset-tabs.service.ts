/*
 * Keeps the tab on screen, the address and the tab widget in agreement, and restores the scroll
 * position of each tab. A tap goes through onTabChange(), which sets the tab and then writes it to
 * the address; a change of the address goes through readSelection(), which picks a visible tab and
 * calls the same method. Since the tab is set before the address, the echo of its own writing
 * finds nothing to change. The page has to call connect() first, because the address is not read
 * before that.
 */
import { DestroyRef, Injectable, Injector, afterNextRender, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { ActivatedRoute, NavigationEnd, Router } from '@angular/router';
import { filter, firstValueFrom } from 'rxjs';
import { selectParam } from '@/core/util/route-params';
import { filterDefined, firstValueOrNull } from '@/core/util/stream-operators';
import { FlashcardDataService } from '@/features/learning/public/flashcard-data/flashcard-data.service';
import { FlashcardLocation, getDefaultFilterSettings } from '@/models/flashcard-filter-settings';
import { Studyset } from '@/models/studyset';
import { getStudysetDetailNavigationTabs } from '@/models/studyset-detail-navigation-tab';
import { StudysetDetailSelection, StudysetDetailTab, getStudysetDetailTab } from '@/models/studyset-detail-tab';
import { StudysetDetailTrackingService } from '@/session/studyset-detail-tracking.service';
import { SwipeableNavigationTabsComponent } from '@/ui/widgets/swipeable-navigation-tabs/swipeable-navigation-tabs.component';
import { ScrollContent, StudysetDetailScrollingService } from './studyset-detail-scrolling.service';
import { StudysetPageStore } from './studyset-page.store';
import { getVisibleStudysetDetailTabs } from './visible-tabs';

/**
 * Notes and explanations share one selection, so the way back is not unique; readSelection() needs
 * the studyset to tell which of the two is meant.
 */
const SelectionOfTab: Readonly<Record<StudysetDetailTab, StudysetDetailSelection>> = {
  [StudysetDetailTab.ALL_CONTENT_OVERVIEW]: StudysetDetailSelection.ALL,
  [StudysetDetailTab.FLASHCARD_OVERVIEW]: StudysetDetailSelection.FLASHCARDS,
  [StudysetDetailTab.DOCUMENT_OVERVIEW]: StudysetDetailSelection.DOCUMENTS,
  [StudysetDetailTab.NOTES_OVERVIEW]: StudysetDetailSelection.SUMMARIES,
  [StudysetDetailTab.EXPLANATION_OVERVIEW]: StudysetDetailSelection.SUMMARIES,
  [StudysetDetailTab.EXERCISE_OVERVIEW]: StudysetDetailSelection.EXERCISES,
};

interface TabsOnPage {
  readonly widget: SwipeableNavigationTabsComponent<StudysetDetailTab>;
  readonly element: HTMLElement;
  readonly content: ScrollContent;
}

/**
 * Which tab a studyset's page shows, and where in it. The address names the tab, so that links and the way back lead to
 * it.
 */
@Injectable()
export class StudysetTabsService {
  private readonly store = inject(StudysetPageStore);
  private readonly flashcardDataService = inject(FlashcardDataService);
  private readonly scrollingService = inject(StudysetDetailScrollingService);
  private readonly studysetDetailTrackingService = inject(StudysetDetailTrackingService);
  private readonly router = inject(Router);
  private readonly route = inject(ActivatedRoute);
  private readonly destroyRef = inject(DestroyRef);
  private readonly injector = inject(Injector);
  private readonly studyset$ = toObservable(this.store.studyset).pipe(filterDefined());
  /**
   * Unset until connect(), so methods that the page may call earlier check for it.
   */
  private page?: TabsOnPage;

  /** Of the route, in the order in which the page falls back to them. Only pulling the page down changes them. */
  private readonly visibleTabs = signal<readonly StudysetDetailTab[]>(this.route.snapshot.data['visibleTabs'] ?? []);
  /**
   * Undefined means that no tab has been shown yet. onTabChange() uses this to tell the first
   * display from a real change.
   */
  private readonly tabOnScreen = signal<StudysetDetailTab | undefined>(undefined);
  readonly currentTab = this.tabOnScreen.asReadonly();
  readonly navigationTabs = computed(() => getStudysetDetailNavigationTabs(this.visibleTabs()));
  /**
   * Without the overview among the visible tabs there is no bar.
   */
  readonly hasTabBar = computed(() => this.visibleTabs().includes(StudysetDetailTab.ALL_CONTENT_OVERVIEW));
  readonly isNavigationSticky = signal(false);

  /** Ionic ignores what navigates while a page still opens. */
  private readonly canNavigate = firstValueOrNull(
    this.router.events.pipe(
      filter((event) => event instanceof NavigationEnd),
      takeUntilDestroyed(),
    ),
  );

  /** Once the page stands. */
  connect(page: TabsOnPage): void {
    this.page = page;
    this.scrollingService.setTabsComponentElementRef(page.element);
    this.scrollingService.setScrollContent(page.content);
    // Comes last in connect(), since the route emits its present parameters on subscription and
    // the tab change that follows needs the scrolling service set up.
    this.route.queryParamMap
      .pipe(selectParam('selection'), takeUntilDestroyed(this.destroyRef))
      .subscribe((selection) => void this.readSelection(selection));
  }

  async onTabChange(tab: StudysetDetailTab, { isTracked = true } = {}): Promise<void> {
    const previous = this.currentTab();
    // Also ends the circle from tab to address and back.
    if (tab === previous) return;
    // Has to happen while the old tab is still on screen; afterwards the position would belong to
    // other content.
    if (previous !== undefined) await this.scrollingService.saveScrollPosition(previous);
    // Going back to the overview drops a flashcard filter set in another tab. On the first display
    // this is not needed, because the page's store fetches with the same default settings.
    if (tab === StudysetDetailTab.ALL_CONTENT_OVERVIEW && previous !== undefined)
      this.flashcardDataService.onFlashcardFilterChanged(getDefaultFilterSettings(FlashcardLocation.CONSUMER_STUDYSET));
    this.tabOnScreen.set(tab);
    // Not awaited: writing may have to wait for the page to finish opening, and the scrolling
    // below should not.
    void this.writeSelection(tab);
    if (isTracked) this.studysetDetailTrackingService.trackTabChange(tab);
    if (previous === undefined) return;
    // Until then the page is too short for where the tab was left
    await new Promise<void>((resolve) => afterNextRender({ read: resolve }, { injector: this.injector }));
    const { shouldRestore } = await this.scrollingService.scrollAfterTabChange(tab);
    // A restored position lies below the header, where the bar is expected to stick without
    // waiting for a scroll event.
    if (shouldRestore) this.isNavigationSticky.set(true);
  }

  onSameTabClick(): void {
    void this.scrollingService.scrollToDefaultPosition();
  }
  onContentHeightChange(): void {
    this.scrollingService.recalculateScrollPositionsIfNecessary();
  }
  onScroll(toolbarBottom: number): void {
    // With the toolbar ending at 56, a top edge at 40 makes the bar stick, and one at exactly 56
    // does not.
    if (this.page) this.isNavigationSticky.set(this.page.element.getBoundingClientRect().top < toolbarBottom);
  }

  /** Other content can have come, or gone. */
  showTabsOf(studyset: Studyset): void {
    this.visibleTabs.set(getVisibleStudysetDetailTabs(studyset));
    this.page?.widget.updateLayout();
  }

  private async readSelection(selection: string | undefined): Promise<void> {
    // The studyset decides which tab a selection means, so an address read early waits here until
    // it is known.
    const studyset = await firstValueFrom(this.studyset$);
    const current = this.currentTab();
    // An address that has lost its selection gets the present tab written back; the tab itself
    // does not change.
    if (!selection && current !== undefined) return this.writeSelection(current);
    const wanted = getStudysetDetailTab(selection as StudysetDetailSelection, studyset);
    const tabs = this.visibleTabs();
    // If the address asks for exercises but only the overview and flashcards are visible, the
    // overview is taken as the first of them. With no visible tabs at all it is the overview too.
    const target = tabs.includes(wanted) ? wanted : (tabs[0] ?? StudysetDetailTab.ALL_CONTENT_OVERVIEW);
    // Not tracked, since the address led here and not a tap on a tab. If the fallback is already
    // on screen, the branch below merely corrects the address.
    if (target !== current) await this.onTabChange(target, { isTracked: false });
    else if (target !== wanted) void this.writeSelection(target);
    // The widget keeps a selection of its own and has to be told, even when the tab has not
    // changed.
    this.page?.widget.setCurrentTab(target);
  }

  private async writeSelection(tab: StudysetDetailTab): Promise<void> {
    // One promise for the lifetime of the service: once the first navigation has ended, later
    // calls pass without delay.
    await this.canNavigate;
    if (this.isOnWayToOtherPage()) return;
    // The empty path keeps the route and replaces its query parameters with this one. Replacing
    // the entry in the history means that the way back leaves the page instead of stepping through
    // tabs.
    await this.router.navigate([], {
      relativeTo: this.route,
      queryParams: { selection: SelectionOfTab[tab] },
      replaceUrl: true,
    });
  }

  /** Whoever opens a session right above the page would be held back by it. */
  private isOnWayToOtherPage(): boolean {
    // Without a navigation under way there is no target and the answer is false. From /a/5?x=1 a
    // navigation to /b is a way to another page, one to /a/5?x=2 is not. Navigating in the first
    // case would cancel the one under way.
    const target = this.router.currentNavigation()?.extractedUrl.toString();
    return target !== undefined && withoutQuery(target) !== withoutQuery(this.router.url);
  }
}

function withoutQuery(url: string): string {
  // Turns /a/5?x=1 into /a/5. An address without a question mark comes back whole, so there is a
  // first element in either case.
  return url.split('?', 1)[0]!;
}
