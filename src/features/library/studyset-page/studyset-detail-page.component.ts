import {
  Component,
  DestroyRef,
  ElementRef,
  afterNextRender,
  computed,
  inject,
  signal,
  viewChild,
  viewChildren,
} from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, NavigationEnd, Router } from '@angular/router';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { buffer, concatMap, connect, debounceTime, filter, firstValueFrom, map, of, switchMap, take } from 'rxjs';
import { MessageService } from '@/core/bus/message.service';
import { ServerIdsService } from '@/core/bus/server-ids.service';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslateObjectPipe } from '@/core/i18n/translate-object.pipe';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { TranslationService } from '@/core/i18n/translation.service';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { GlobalElementId } from '@/core/util/element-ids';
import { selectNumericParam, selectParam } from '@/core/util/route-params';
import { filterDefined, firstValueOrNull, orElse } from '@/core/util/stream-operators';
import { StudygroupsProxyService } from '@/data/api/studygroups/studygroups-proxy.service';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { SyncInfoService } from '@/data/device/sync-info.service';
import { MaintopicsStoreFacade } from '@/data/store/maintopics/maintopics-store.facade';
import { StudygroupsStoreFacade } from '@/data/store/studygroups/studygroups-store.facade';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { DocumentOverviewComponent } from '@/features/documents/public/document-overview/document-overview.component';
import { FlashcardOverviewComponent } from '@/features/flashcards/public/flashcard-overview/flashcard-overview.component';
import { FlashcardListBulkActionBarComponent } from '@/features/flashcards/public/flashcard-selection/flashcard-list-bulk-action-bar.component';
import { FlashcardListSelectionStore } from '@/features/flashcards/public/flashcard-selection/flashcard-list-selection.store';
import { DeferredTutorialService } from '@/features/guidance/public/deferred-tutorial.service';
import {
  FlashcardDataProviders,
  FlashcardDataService,
} from '@/features/learning/public/flashcard-data/flashcard-data.service';
import { FlashcardDataServiceDirectory } from '@/features/learning/public/flashcard-data/flashcard-data-service.directory';
import { StudyFlashcardsButtonComponent } from '@/features/learning/public/study-flashcards-button.component';
import { QuizHistoriesStore } from '@/features/quiz-ai/public/quiz-histories.store';
import { BulkGenerateFlashcardsService } from '@/features/quiz-ai/public/tasks/bulk-generate-flashcards.service';
import { SummaryOverviewComponent } from '@/features/summaries/public/summary-overview/summary-overview.component';
import { FlashcardLocation, getDefaultFilterSettings } from '@/models/flashcard-filter-settings';
import { getStudysetDetailNavigationTabs } from '@/models/studyset-detail-navigation-tab';
import {
  StudysetDetailSelection,
  StudysetDetailTab,
  getStudysetDetailTab,
  getSummaryDetailTab,
} from '@/models/studyset-detail-tab';
import { Studyset } from '@/models/studyset';
import { isOwnRootStudyset, isOwnStudyset } from '@/models/studyset-predicates';
import { NavigationService } from '@/session/navigation.service';
import { StudysetDetailTrackingService } from '@/session/studyset-detail-tracking.service';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { MirelColorDirective } from '@/ui/kit/color/mirel-color.directive';
import { FavoriteIconComponent } from '@/ui/kit/favorite-icon/favorite-icon.component';
import { UtilsService } from '@/ui/overlays/utils.service';
import { AnimatedHeaderComponent } from '@/ui/widgets/animated-header/animated-header.component';
import { NoBorderToolbarDirective } from '@/ui/widgets/no-border-toolbar.directive';
import { SizeObserverDirective } from '@/ui/widgets/size-observer.directive';
import { SwipeableNavigationTabDirective } from '@/ui/widgets/swipeable-navigation-tabs/swipeable-navigation-tab.directive';
import { SwipeableNavigationTabsComponent } from '@/ui/widgets/swipeable-navigation-tabs/swipeable-navigation-tabs.component';
import { StudygroupModalService } from '../studygroup/studygroup-modal.service';
import { StudysetActionsService } from '../studyset-actions/studyset-actions.service';
import { StudysetContextMenuModalService } from '../studyset-actions/studyset-context-menu/studyset-context-menu-modal.service';
import { SubjectCardSyncStore } from '../studyset-actions/subject-card-sync.store';
import { AllContentOverviewComponent } from './all-content-overview/all-content-overview.component';
import { CreateStudysetCelebrationComponent } from './create-studyset-celebration/create-studyset-celebration.component';
import { ExerciseOverviewComponent } from './exercise-overview/exercise-overview.component';
import { StudysetDetailScrollingService } from './studyset-detail-scrolling.service';
import { StudysetHeaderComponent } from './studyset-header/studyset-header.component';
import { StudysetPageStore } from './studyset-page.store';
import { StudysetProgressComponent } from './studyset-progress/studyset-progress.component';
import { SubtopicsGroupComponent } from './subtopics/subtopics-group.component';
import { getVisibleStudysetDetailTabs } from './visible-tabs';

/** In px of the scroll position: the large header fades out beyond it. */
const FULL_HEADER_THRESHOLD = 16;
const GENERATION_PAUSE_MS = 500;

const SelectionOfTab: Readonly<Record<StudysetDetailTab, StudysetDetailSelection>> = {
  [StudysetDetailTab.ALL_CONTENT_OVERVIEW]: StudysetDetailSelection.ALL,
  [StudysetDetailTab.FLASHCARD_OVERVIEW]: StudysetDetailSelection.FLASHCARDS,
  [StudysetDetailTab.DOCUMENT_OVERVIEW]: StudysetDetailSelection.DOCUMENTS,
  [StudysetDetailTab.NOTES_OVERVIEW]: StudysetDetailSelection.SUMMARIES,
  [StudysetDetailTab.EXPLANATION_OVERVIEW]: StudysetDetailSelection.SUMMARIES,
  [StudysetDetailTab.EXERCISE_OVERVIEW]: StudysetDetailSelection.EXERCISES,
};

/** The screen of one studyset. The address names the tab on screen, so that links and the way back lead to it. */
@Component({
  selector: 'app-studyset-detail-page',
  imports: [
    AllContentOverviewComponent,
    AnimatedHeaderComponent,
    CreateStudysetCelebrationComponent,
    DocumentOverviewComponent,
    ExerciseOverviewComponent,
    FavoriteIconComponent,
    FlashcardListBulkActionBarComponent,
    FlashcardOverviewComponent,
    IconButtonComponent,
    IonBackButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonRefresher,
    IonRefresherContent,
    IonToolbar,
    MirelColorDirective,
    NoBorderToolbarDirective,
    SizeObserverDirective,
    StudyFlashcardsButtonComponent,
    StudysetHeaderComponent,
    StudysetProgressComponent,
    SubtopicsGroupComponent,
    SummaryOverviewComponent,
    SwipeableNavigationTabDirective,
    SwipeableNavigationTabsComponent,
    TranslateObjectPipe,
    TranslatePipe,
  ],
  templateUrl: './studyset-detail-page.component.html',
  styleUrl: './studyset-detail-page.component.css',
  host: { '[style.--studyset-header-toolbar-height.px]': 'toolbarHeight()' },
  providers: [
    SubjectCardSyncStore,
    StudysetPageStore,
    FlashcardDataProviders,
    FlashcardListSelectionStore,
    StudysetDetailScrollingService,
  ],
})
export class StudysetDetailPageComponent {
  private readonly syncStore = inject(SubjectCardSyncStore);
  private readonly store = inject(StudysetPageStore);
  private readonly flashcardDataService = inject(FlashcardDataService);
  private readonly flashcardDataServiceDirectory = inject(FlashcardDataServiceDirectory);
  private readonly selectionStore = inject(FlashcardListSelectionStore);
  private readonly scrollingService = inject(StudysetDetailScrollingService);
  private readonly serverIdsService = inject(ServerIdsService);
  private readonly studysetsService = inject(StudysetsService);
  private readonly studygroupsProxyService = inject(StudygroupsProxyService);
  private readonly studygroupsStoreFacade = inject(StudygroupsStoreFacade);
  private readonly studysetsStoreFacade = inject(StudysetsStoreFacade);
  private readonly maintopicsStoreFacade = inject(MaintopicsStoreFacade);
  private readonly studysetActionsService = inject(StudysetActionsService);
  private readonly studysetContextMenuModalService = inject(StudysetContextMenuModalService);
  private readonly studygroupModalService = inject(StudygroupModalService);
  private readonly studysetDetailTrackingService = inject(StudysetDetailTrackingService);
  private readonly deferredTutorialService = inject(DeferredTutorialService);
  private readonly navigationService = inject(NavigationService);
  private readonly bulkGenerateFlashcardsService = inject(BulkGenerateFlashcardsService);
  private readonly quizHistoriesStore = inject(QuizHistoriesStore);
  private readonly syncInfoService = inject(SyncInfoService);
  private readonly translationService = inject(TranslationService);
  private readonly utilsService = inject(UtilsService);
  private readonly loggerService = inject(LoggerService);
  private readonly router = inject(Router);
  private readonly route = inject(ActivatedRoute);
  private readonly destroyRef = inject(DestroyRef);

  private readonly tabsWidget = viewChild.required<SwipeableNavigationTabsComponent<StudysetDetailTab>>(
    SwipeableNavigationTabsComponent,
  );
  private readonly tabsElement = viewChild.required('tabs', { read: ElementRef });
  private readonly scrollContent = viewChild.required(IonContent);
  private readonly toolbar = viewChild.required('toolbar', { read: ElementRef });
  private readonly documentOverview = viewChild(DocumentOverviewComponent);
  private readonly summaryOverviews = viewChildren(SummaryOverviewComponent);

  protected readonly Tab = StudysetDetailTab;
  protected readonly favoriteButtonId = GlobalElementId.FAVOR_STUDYSET_BUTTON;
  protected readonly viewModel = this.store.viewModel;
  protected readonly studyset = this.store.studyset;
  private readonly studyset$ = toObservable(this.studyset).pipe(filterDefined());
  protected readonly maintopic = toSignal(
    toObservable(computed(() => this.studyset()?.maintopicId)).pipe(
      switchMap((id) => (id ? this.maintopicsStoreFacade.maintopicById(id) : of(undefined))),
    ),
  );
  protected readonly studygroup = toSignal(
    toObservable(computed(() => this.studyset()?.studygroupId)).pipe(
      switchMap((id) => (id ? this.studygroupsStoreFacade.studygroupById(id) : of(undefined))),
    ),
  );
  /** Of the route, in the order in which the page falls back to them. Only pulling the page down changes them. */
  private readonly visibleTabs = signal<readonly StudysetDetailTab[]>(this.route.snapshot.data['visibleTabs'] ?? []);
  protected readonly navigationTabs = computed(() => getStudysetDetailNavigationTabs(this.visibleTabs()));
  protected readonly hasTabBar = computed(() => this.visibleTabs().includes(StudysetDetailTab.ALL_CONTENT_OVERVIEW));
  protected readonly summaryNavigationTabId = computed(() => {
    const studyset = this.studyset();
    return studyset && getSummaryDetailTab(studyset);
  });
  protected readonly hasSubtopics = computed(() => {
    const vm = this.viewModel();
    return !!vm?.studyset.subtopicCount && (isOwnRootStudyset(vm.studyset) || vm.subtopicIds.length > 0);
  });
  protected readonly parentName = computed(() => this.studyset()?.breadcrumbs.at(-2)?.name);
  protected readonly isMoreMenuDisabled = computed(() => this.syncStore.syncViewModel().disabled);
  protected readonly isOffline = toSignal(inject(AppStoreFacade).showOfflineDisclaimer$, { initialValue: false });
  /** Asked again when a download has ended, since the studyset can be switched on here. */
  protected readonly isStudysetSynchronized = toSignal(
    toObservable(
      computed(() => ({ id: this.studyset()?.id, syncState: this.syncStore.syncViewModel().syncState })),
    ).pipe(switchMap(async ({ id }) => !!id && this.syncInfoService.isSynchronized(id).catch(() => false))),
    { initialValue: false },
  );

  protected readonly currentTab = signal<StudysetDetailTab | undefined>(undefined);
  protected readonly isBulkActionBarVisible = computed(
    () => this.currentTab() === StudysetDetailTab.FLASHCARD_OVERVIEW && this.selectionStore.isEditMode(),
  );
  protected readonly hasStudyButton = computed(
    () =>
      !!this.studyset()?.flashcardCount &&
      (this.currentTab() === StudysetDetailTab.ALL_CONTENT_OVERVIEW ||
        this.currentTab() === StudysetDetailTab.FLASHCARD_OVERVIEW),
  );
  protected readonly isPageActive = signal(false);
  protected readonly pageActive$ = toObservable(this.isPageActive);
  protected readonly isFullHeaderVisible = signal(true);
  protected readonly isNavigationSticky = signal(false);
  /** Together with the phone's own bar above it. */
  protected readonly toolbarHeight = signal<number | undefined>(undefined);

  /** Ionic ignores what navigates while a page still opens. */
  private readonly canNavigate = firstValueOrNull(
    this.router.events.pipe(
      filter((event) => event instanceof NavigationEnd),
      takeUntilDestroyed(),
    ),
  );

  constructor() {
    // Plain text, as older versions of the app read it
    localStorage.setItem(AppStorageKey.STUDYSET_DETAIL_OPENED, '1');
    inject(MessageService).sendOnStudysetDetailVisited(true);
    this.route.paramMap
      .pipe(
        selectNumericParam('studysetId', { onError: () => void this.navigationService.navigateToLibrary() }),
        switchMap((id) => this.serverIdsService.followStudysetId(id)),
        takeUntilDestroyed(),
      )
      .subscribe((id) => this.showStudyset(id));
    afterNextRender(() => {
      this.scrollingService.setTabsComponentElementRef(this.tabsElement().nativeElement);
      this.scrollingService.setScrollContent(this.scrollContent());
      this.route.queryParamMap
        .pipe(selectParam('selection'), takeUntilDestroyed(this.destroyRef))
        .subscribe((selection) => void this.readSelection(selection));
    });
  }

  ionViewDidEnter(): void {
    this.isPageActive.set(true);
    this.studysetDetailTrackingService.trackStudysetOpen();
  }
  ionViewWillLeave(): void {
    this.isPageActive.set(false);
  }

  protected onToggleFavorite(): void {
    this.store.onToggleFavorite();
  }

  protected onShowCollaborators(): void {
    const studyset = this.studyset();
    if (!studyset) return;
    // It may have failed to come with the page
    if (!this.studygroup()) this.fetchStudygroup(studyset);
    void this.studygroupModalService.openStudygroupModal({ studyset });
  }

  protected async showContextMenu(): Promise<void> {
    const studyset = this.studyset();
    if (!studyset || this.isMoreMenuDisabled()) return;
    const key = await this.studysetContextMenuModalService.showModal(studyset, this.syncStore);
    const parent = await firstValueFrom(this.studysetsStoreFacade.studysetByIdUnfiltered(studyset.parentId));
    this.studysetActionsService.handleContextMenuAction(studyset, key, { parent, isOnStudysetPage: true });
  }

  protected async onTabChange(tab: StudysetDetailTab, isTracked: boolean): Promise<void> {
    const previous = this.currentTab();
    if (tab === previous) return;
    if (previous !== undefined) await this.scrollingService.saveScrollPosition(previous);
    if (tab === StudysetDetailTab.ALL_CONTENT_OVERVIEW && previous !== undefined)
      this.flashcardDataService.onFlashcardFilterChanged(getDefaultFilterSettings(FlashcardLocation.CONSUMER_STUDYSET));
    this.currentTab.set(tab);
    void this.writeSelection(tab);
    if (isTracked) this.studysetDetailTrackingService.trackTabChange(tab);
    if (previous === undefined) return;
    const { shouldRestore } = await this.scrollingService.scrollAfterTabChange(tab);
    if (shouldRestore) this.isNavigationSticky.set(true);
  }

  protected onSameTabClick(): void {
    void this.scrollingService.scrollToDefaultPosition();
  }
  protected onContentHeightChange(): void {
    void this.scrollingService.recalculateScrollPositionsIfNecessary();
  }
  protected onScroll(scrollTop: number): void {
    this.isFullHeaderVisible.set(scrollTop < FULL_HEADER_THRESHOLD);
    const bar = this.tabsElement().nativeElement as HTMLElement;
    const toolbar = this.toolbar().nativeElement as HTMLElement;
    this.isNavigationSticky.set(bar.getBoundingClientRect().top < toolbar.getBoundingClientRect().bottom);
  }
  protected removeHints(): void {
    this.deferredTutorialService.removeAllTooltips();
  }

  protected async refresh(refresher: HTMLIonRefresherElement): Promise<void> {
    const studyset = this.studyset();
    try {
      if (studyset)
        await Promise.all([
          this.refreshTabs(studyset.id),
          this.refreshCurrentTab(),
          firstValueOrNull(this.store.reloadContent()),
        ]);
    } catch (error) {
      this.loggerService.error(error);
    } finally {
      await refresher.complete();
    }
  }

  private showStudyset(id: number): void {
    this.syncStore.setStudysetId(id);
    this.store.setStudysetId(id);
    this.flashcardDataServiceDirectory.registerDataService(id, this.flashcardDataService);
    this.followGeneration(id);
    this.quizHistoriesStore.fetchLatestQuizHistory(id);
    this.studysetsStoreFacade
      .studysetById(id)
      .pipe(take(1), takeUntilDestroyed(this.destroyRef))
      .subscribe((studyset) => this.fetchStudygroup(studyset));
  }

  /** Subtopics have none of their own. */
  private fetchStudygroup(studyset: Studyset): void {
    if (!isOwnStudyset(studyset) || !studyset.studygroupId) return;
    this.studygroupsProxyService
      .fetchStudygroup(studyset)
      .subscribe({ error: (error: unknown) => this.loggerService.warn(error) });
  }

  /** Generated cards arrive while the page is open, whoever has asked for them. */
  private followGeneration(id: number): void {
    this.bulkGenerateFlashcardsService
      .onGenerateFlashcardsCompletion(id)
      .pipe(
        filterDefined(),
        // Several topics end at nearly the same time, and one message tells of all their cards
        connect((results$) => results$.pipe(buffer(results$.pipe(debounceTime(GENERATION_PAUSE_MS))))),
        concatMap((results) =>
          this.studysetsService.getStudyset(id, { shouldFetchOnline: true }).pipe(
            orElse<unknown>(undefined),
            map(() => results.reduce((sum, { generatedFlashcardCount }) => sum + generatedFlashcardCount, 0)),
          ),
        ),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe((count) => {
        this.flashcardDataService.onNewFlashcardsAdded(id);
        void this.utilsService.showToastMessage(
          this.translationService.get('SMART_CREATION.FLASHCARDS_CREATED_SNACKBAR', { count }),
        );
      });
  }

  private async readSelection(selection: string | undefined): Promise<void> {
    const studyset = await firstValueFrom(this.studyset$);
    const current = this.currentTab();
    if (!selection && current !== undefined) return this.writeSelection(current);
    const wanted = getStudysetDetailTab(selection as StudysetDetailSelection, studyset);
    const tabs = this.visibleTabs();
    const target = tabs.includes(wanted) ? wanted : (tabs[0] ?? StudysetDetailTab.ALL_CONTENT_OVERVIEW);
    if (selection === StudysetDetailSelection.STUDYGROUP) this.onShowCollaborators();
    if (target !== current) await this.onTabChange(target, false);
    else if (target !== wanted) void this.writeSelection(target);
    this.tabsWidget().setCurrentTab(target);
  }

  private async writeSelection(tab: StudysetDetailTab): Promise<void> {
    await this.canNavigate;
    await this.router.navigate([], {
      relativeTo: this.route,
      queryParams: { selection: SelectionOfTab[tab] },
      replaceUrl: true,
    });
  }

  private async refreshTabs(id: number): Promise<void> {
    const studyset = await firstValueOrNull(this.studysetsService.getStudyset(id));
    if (studyset) this.visibleTabs.set(getVisibleStudysetDetailTabs(studyset));
    this.tabsWidget().updateLayout();
  }

  private async refreshCurrentTab(): Promise<void> {
    switch (this.currentTab()) {
      case StudysetDetailTab.DOCUMENT_OVERVIEW:
        return this.documentOverview()?.doRefresh();
      case this.summaryNavigationTabId():
        return this.summaryOverviews()[0]?.doRefresh();
    }
  }
}
