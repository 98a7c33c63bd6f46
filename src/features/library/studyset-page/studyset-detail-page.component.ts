/*
 * Puts one studyset's screen together and keeps its helpers pointed at the same studyset. The id
 * travels from the route through the id service to showStudyset(), which passes it to the stores;
 * their signals come back as the computed values for the template. The tabs service needs rendered
 * elements, so it is connected after the first render, and scroll events are then passed on to it.
 * A pull to refresh reloads the tabs, the tab on screen and the content side by side, and leaves
 * the page when the error counts as a refusal.
 */
import { Component, ElementRef, afterNextRender, computed, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { of, switchMap } from 'rxjs';
import { MessageService } from '@/core/bus/message.service';
import { ServerIdsService } from '@/core/bus/server-ids.service';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslateObjectPipe } from '@/core/i18n/translate-object.pipe';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { isRefused } from '@/core/http/is-refused';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { selectNumericParam } from '@/core/util/route-params';
import { filterDefined, firstValueOrNull } from '@/core/util/stream-operators';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { UnavailableStudysetService } from '@/data/api/studysets/unavailable-studyset.service';
import { SyncInfoService } from '@/data/device/sync-info.service';
import { MaintopicsStoreFacade } from '@/data/store/maintopics/maintopics-store.facade';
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
import { SummaryOverviewComponent } from '@/features/summaries/public/summary-overview/summary-overview.component';
import { StudysetDetailTab, getSummaryDetailTab } from '@/models/studyset-detail-tab';
import { isOwnRootStudyset } from '@/models/studyset-predicates';
import { NavigationService } from '@/session/navigation.service';
import { StudysetDetailTrackingService } from '@/session/studyset-detail-tracking.service';
import { MirelColorDirective } from '@/ui/kit/color/mirel-color.directive';
import { AnimatedHeaderComponent } from '@/ui/widgets/animated-header/animated-header.component';
import { ListStateComponent } from '@/ui/widgets/list-state/list-state.component';
import { NoBorderToolbarDirective } from '@/ui/widgets/no-border-toolbar.directive';
import { SizeObserverDirective } from '@/ui/widgets/size-observer.directive';
import { SwipeableNavigationTabDirective } from '@/ui/widgets/swipeable-navigation-tabs/swipeable-navigation-tab.directive';
import { SwipeableNavigationTabsComponent } from '@/ui/widgets/swipeable-navigation-tabs/swipeable-navigation-tabs.component';
import { StudysetTabRefreshService } from '../public/studyset-tab-refresh.service';
import { SubjectCardSyncStore } from '../studyset-actions/subject-card-sync.store';
import { AllContentOverviewComponent } from './all-content-overview/all-content-overview.component';
import { CreateStudysetCelebrationComponent } from './create-studyset-celebration/create-studyset-celebration.component';
import { ExerciseOverviewComponent } from './exercise-overview/exercise-overview.component';
import { GeneratedFlashcardsService } from './generated-flashcards.service';
import { StudysetDetailScrollingService } from './studyset-detail-scrolling.service';
import { StudysetExercisesService } from './studyset-exercises.service';
import { StudysetHeaderComponent } from './studyset-header/studyset-header.component';
import { StudysetPageStore } from './studyset-page.store';
import { StudysetProgressComponent } from './studyset-progress/studyset-progress.component';
import { StudysetTabsService } from './studyset-tabs.service';
import { StudysetToolbarButtonsComponent } from './studyset-toolbar-buttons/studyset-toolbar-buttons.component';
import { SubtopicsGroupComponent } from './subtopics/subtopics-group.component';

/** In px of the scroll position: the large header fades out beyond it. */
const FULL_HEADER_THRESHOLD = 16;
/** The screen of one studyset. */
@Component({
  selector: 'app-studyset-detail-page',
  imports: [
    AllContentOverviewComponent,
    AnimatedHeaderComponent,
    CreateStudysetCelebrationComponent,
    DocumentOverviewComponent,
    ExerciseOverviewComponent,
    FlashcardListBulkActionBarComponent,
    FlashcardOverviewComponent,
    IonBackButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonRefresher,
    IonRefresherContent,
    IonToolbar,
    MirelColorDirective,
    ListStateComponent,
    NoBorderToolbarDirective,
    SizeObserverDirective,
    StudyFlashcardsButtonComponent,
    StudysetHeaderComponent,
    StudysetProgressComponent,
    StudysetToolbarButtonsComponent,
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
    StudysetExercisesService,
    StudysetPageStore,
    FlashcardDataProviders,
    FlashcardListSelectionStore,
    StudysetDetailScrollingService,
    StudysetTabsService,
    StudysetTabRefreshService,
    GeneratedFlashcardsService,
  ],
})
export class StudysetDetailPageComponent {
  /**
   * This store and the others named in the providers above are made anew for each page and end
   * with it. Two studyset pages in the navigation stack therefore do not share a selection, a
   * current tab or a view model.
   */
  private readonly syncStore = inject(SubjectCardSyncStore);
  private readonly store = inject(StudysetPageStore);
  private readonly flashcardDataService = inject(FlashcardDataService);
  private readonly flashcardDataServiceDirectory = inject(FlashcardDataServiceDirectory);
  private readonly selectionStore = inject(FlashcardListSelectionStore);
  protected readonly tabsService = inject(StudysetTabsService);
  private readonly studysetTabRefreshService = inject(StudysetTabRefreshService);
  private readonly generatedFlashcardsService = inject(GeneratedFlashcardsService);
  private readonly serverIdsService = inject(ServerIdsService);
  private readonly studysetsService = inject(StudysetsService);
  private readonly maintopicsStoreFacade = inject(MaintopicsStoreFacade);
  private readonly studysetDetailTrackingService = inject(StudysetDetailTrackingService);
  private readonly deferredTutorialService = inject(DeferredTutorialService);
  private readonly navigationService = inject(NavigationService);
  private readonly quizHistoriesStore = inject(QuizHistoriesStore);
  private readonly syncInfoService = inject(SyncInfoService);
  private readonly loggerService = inject(LoggerService);
  private readonly unavailableStudysetService = inject(UnavailableStudysetService);
  private readonly route = inject(ActivatedRoute);

  /**
   * The required queries here throw when they are read before the view exists, so the constructor
   * may read them only inside afterNextRender().
   */
  private readonly tabsWidget = viewChild.required<SwipeableNavigationTabsComponent<StudysetDetailTab>>(
    SwipeableNavigationTabsComponent,
  );
  /**
   * Read as an ElementRef because connect() takes the DOM element itself, next to the widget
   * instance from the query above.
   */
  private readonly tabsElement = viewChild.required('tabs', { read: ElementRef });
  private readonly scrollContent = viewChild.required(IonContent);
  private readonly toolbar = viewChild.required('toolbar', { read: ElementRef });

  protected readonly Tab = StudysetDetailTab;
  protected readonly viewModel = this.store.viewModel;
  protected readonly studyset = this.store.studyset;
  private readonly studyset$ = toObservable(this.studyset).pipe(filterDefined());
  /**
   * The computed value narrows the studyset to its maintopic id, so other changes to the studyset
   * do not start a new lookup. Without an id the result is undefined, which also clears the
   * maintopic of a studyset shown before.
   */
  protected readonly maintopic = toSignal(
    toObservable(computed(() => this.studyset()?.maintopicId)).pipe(
      switchMap((id) => (id ? this.maintopicsStoreFacade.maintopicById(id) : of(undefined))),
    ),
  );
  /**
   * Which tab holds the summary depends on the studyset, so this is undefined until one is there.
   */
  protected readonly summaryNavigationTabId = computed(() => {
    const studyset = this.studyset();
    return studyset && getSummaryDetailTab(studyset);
  });
  /**
   * A subtopic count of 0 hides the group for everybody. With a count of 3 but no loaded ids, the
   * owner of a root studyset still sees it, while for any other studyset it stays hidden until at
   * least one id has arrived.
   */
  protected readonly hasSubtopics = computed(() => {
    const vm = this.viewModel();
    return !!vm?.studyset.subtopicCount && (isOwnRootStudyset(vm.studyset) || vm.subtopicIds.length > 0);
  });
  /**
   * Takes the last breadcrumb but one: for A, B, C that is B. With a single breadcrumb there is no
   * such entry and the name is undefined.
   */
  protected readonly parentName = computed(() => this.studyset()?.breadcrumbs.at(-2)?.name);
  protected readonly isOffline = toSignal(inject(AppStoreFacade).showOfflineDisclaimer$, { initialValue: false });
  /** Asked again when a download has ended, since the studyset can be switched on here. */
  protected readonly isStudysetSynchronized = toSignal(
    toObservable(
      computed(() => ({ id: this.studyset()?.id, syncState: this.syncStore.syncViewModel().syncState })),
    ).pipe(switchMap(async ({ id }) => !!id && this.syncInfoService.isSynchronized(id).catch(() => false))),
    { initialValue: false },
  );

  protected readonly currentTab = this.tabsService.currentTab;
  /**
   * Edit mode alone is not enough: on another tab the bar is hidden even while the selection store
   * is still in edit mode.
   */
  protected readonly isBulkActionBarVisible = computed(
    () => this.currentTab() === StudysetDetailTab.FLASHCARD_OVERVIEW && this.selectionStore.isEditMode(),
  );
  /**
   * No button while the studyset is missing or has 0 flashcards, whichever tab is open.
   */
  protected readonly hasStudyButton = computed(
    () =>
      !!this.studyset()?.flashcardCount &&
      (this.currentTab() === StudysetDetailTab.ALL_CONTENT_OVERVIEW ||
        this.currentTab() === StudysetDetailTab.FLASHCARD_OVERVIEW),
  );
  /**
   * True between the two Ionic hooks below. Ionic can keep a covered page alive in the stack, so
   * the component's own destruction would not tell that the user has gone elsewhere.
   */
  protected readonly isPageActive = signal(false);
  protected readonly pageActive$ = toObservable(this.isPageActive);
  /**
   * Starts as true to match a scroll position of 0, since no scroll event has come yet.
   */
  protected readonly isFullHeaderVisible = signal(true);
  /** Together with the phone's own bar above it. */
  protected readonly toolbarHeight = signal<number | undefined>(undefined);

  constructor() {
    // Plain text, as older versions of the app read it
    localStorage.setItem(AppStorageKey.STUDYSET_DETAIL_OPENED, '1');
    inject(MessageService).sendOnStudysetDetailVisited(true);
    // The route can give a further id to the same page, so showStudyset() may run more than once
    // and has to replace what it set before. An address without a usable id leads to the library.
    // takeUntilDestroyed() has no argument here and so must be called within the constructor.
    this.route.paramMap
      .pipe(
        selectNumericParam('studysetId', { onError: () => void this.navigationService.navigateToLibrary() }),
        switchMap((id) => this.serverIdsService.followStudysetId(id)),
        takeUntilDestroyed(),
      )
      .subscribe((id) => this.showStudyset(id));
    afterNextRender(() =>
      this.tabsService.connect({
        widget: this.tabsWidget(),
        element: this.tabsElement().nativeElement,
        content: this.scrollContent(),
      }),
    );
  }

  /**
   * Ionic calls this by its name after the transition, also on a return from a page that lay on
   * top. Each such return is therefore tracked as an opening too.
   */
  ionViewDidEnter(): void {
    this.isPageActive.set(true);
    this.studysetDetailTrackingService.trackStudysetOpen();
  }
  ionViewWillLeave(): void {
    this.isPageActive.set(false);
  }

  protected reloadSubtopics(): void {
    this.store.loadSubtopics().subscribe();
  }

  protected onScroll(scrollTop: number): void {
    // The threshold itself no longer counts: 15 shows the full header, 16 hides it.
    this.isFullHeaderVisible.set(scrollTop < FULL_HEADER_THRESHOLD);
    // Measured anew at each scroll and relative to the viewport, so the tabs service gets the
    // toolbar's present lower edge even when its height has changed.
    this.tabsService.onScroll(this.toolbar().nativeElement.getBoundingClientRect().bottom);
  }
  protected removeHints(): void {
    this.deferredTutorialService.removeAllTooltips();
  }

  /**
   * The studyset is read once at the start, so a failure concerns the one that was asked for, even
   * if the page has moved on to another meanwhile. Promise.all() rejects at the first failure, and
   * the other requests are not cancelled by that. Without a studyset nothing is loaded and the
   * refresher just closes.
   */
  protected async refresh(refresher: HTMLIonRefresherElement): Promise<void> {
    const studyset = this.studyset();
    try {
      if (studyset)
        await Promise.all([
          this.refreshTabs(studyset.id),
          this.studysetTabRefreshService.refreshTabOnScreen(),
          firstValueOrNull(this.store.reloadContent()),
        ]);
    } catch (error) {
      this.loggerService.error(error);
      // Other errors are merely logged, and the page stays open with what it has.
      if (studyset && isRefused(error)) void this.unavailableStudysetService.leaveStudyset(studyset.id, error);
    } finally {
      // In the finally block, so that the spinner also goes away after a failure.
      await refresher.complete();
    }
  }

  /**
   * Each helper keeps its own idea of the current studyset, so a new one that works by id must be
   * told here as well. The page's own flashcard data service is entered in the directory under
   * this id, where code outside the page can look it up.
   */
  private showStudyset(id: number): void {
    this.syncStore.setStudysetId(id);
    this.store.setStudysetId(id);
    this.flashcardDataServiceDirectory.registerDataService(id, this.flashcardDataService);
    this.generatedFlashcardsService.follow(id);
    this.quizHistoriesStore.fetchLatestQuizHistory(id);
  }

  /**
   * The tabs follow the studyset that this request gives and not the signal, which may still hold
   * the older one. When no studyset comes back, the tabs stay as they are.
   */
  private async refreshTabs(id: number): Promise<void> {
    const studyset = await firstValueOrNull(this.studysetsService.getStudyset(id));
    if (studyset) this.tabsService.showTabsOf(studyset);
  }
}
