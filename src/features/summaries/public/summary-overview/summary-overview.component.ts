/*
 * Lists the own and the shared notes of a studyset from the store and has them fetched anew from
 * the server. The first fetch waits for a connection and for the tab to be active; another
 * studyset or a restored connection starts the next. The fetched result isn't read here: the lists
 * follow the store, while two signals tell the template whether loading goes on or has failed.
 * Opening and creating notes are left to services.
 */
import { Component, computed, effect, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { NavController } from '@ionic/angular/nav-controller';
import { combineLatest, distinctUntilChanged, filter, map, switchMap, take } from 'rxjs';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { ElementId } from '@/core/util/element-ids';
import { firstValueOrNull } from '@/core/util/stream-operators';
import { SummaryService } from '@/data/api/summaries/summary.service';
import { SummariesStoreFacade } from '@/data/store/summaries/summaries-store.facade';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { StudysetTabRefreshService } from '@/features/library/public/studyset-tab-refresh.service';
import { Studyset } from '@/models/studyset';
import { isOwnStudyset } from '@/models/studyset-predicates';
import { Summary } from '@/models/summary';
import { SummaryTemplateItem, SummaryTemplateItems } from '@/models/summary-template';
import { SummaryTranslationKey, getSummaryTranslationKey } from '@/models/summary-translation-key';
import { hasVisitedWebApp } from '@/models/user-predicates';
import { AnalyticsService } from '@/session/analytics.service';
import { NavigationService } from '@/session/navigation.service';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { GRID_LAYOUT_TABLET_LIST_ITEM, GridColumnDirective } from '@/ui/kit/grid/grid-column.directive';
import { GRID_LAYOUT_TABLET_GAPS, GridDirective } from '@/ui/kit/grid/grid.directive';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { CreateButtonComponent } from '@/ui/widgets/create-button/create-button.component';
import { ListLayoutComponent } from '@/ui/widgets/list-layout/list-layout.component';
import { ListStateComponent } from '@/ui/widgets/list-state/list-state.component';
import { OfflineDisclaimerComponent } from '@/ui/widgets/offline-disclaimer/offline-disclaimer.component';
import { SummaryTranslationKeyPipe } from '@/ui/widgets/summary-translation-key.pipe';
import { SummaryActionsService } from '../summary-actions.service';
import { SummaryCardComponent } from '../summary-card/summary-card.component';
import { AnimatedDisclaimerComponent } from './animated-disclaimer.component';

/** The notes tab of a studyset's page; in those of the makers, their explanations. */
@Component({
  selector: 'app-summary-overview',
  imports: [
    AnimatedDisclaimerComponent,
    ButtonComponent,
    CreateButtonComponent,
    GridColumnDirective,
    GridDirective,
    ListLayoutComponent,
    ListStateComponent,
    OfflineDisclaimerComponent,
    SummaryCardComponent,
    SummaryTranslationKeyPipe,
    TranslatePipe,
  ],
  templateUrl: './summary-overview.component.html',
  styleUrl: './summary-overview.component.css',
})
export class SummaryOverviewComponent {
  readonly studyset = input.required<Studyset>();
  /** Whether the tab is the one on screen. */
  readonly active = input(false);

  private readonly analyticsService = inject(AnalyticsService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly loggerService = inject(LoggerService);
  private readonly navController = inject(NavController);
  private readonly navigationService = inject(NavigationService);
  private readonly summariesStoreFacade = inject(SummariesStoreFacade);
  private readonly summaryActionsService = inject(SummaryActionsService);
  private readonly summaryService = inject(SummaryService);
  private readonly appStoreFacade = inject(AppStoreFacade);

  protected readonly ElementId = ElementId;
  protected readonly SummaryTranslationKey = SummaryTranslationKey;
  protected readonly GRID_LAYOUT_TABLET_GAPS = GRID_LAYOUT_TABLET_GAPS;
  protected readonly GRID_LAYOUT_TABLET_LIST_ITEM = GRID_LAYOUT_TABLET_LIST_ITEM;
  protected readonly templates = Object.values(SummaryTemplateItems);

  /**
   * Compared by value: a new studyset object with the same id neither subscribes the lists again
   * nor starts another fetch.
   */
  private readonly studysetId = computed(() => this.studyset().id);
  private readonly studysetId$ = toObservable(this.studysetId);
  /**
   * The initial value spares readers a check for undefined. After a change of studyset the signal
   * keeps the former ids until the new stream emits.
   */
  protected readonly ownSummaryIds = toSignal(
    this.studysetId$.pipe(switchMap((id) => this.summariesStoreFacade.ownSummaryIds(id))),
    { initialValue: [] },
  );
  protected readonly sharedSummaryIds = toSignal(
    this.studysetId$.pipe(switchMap((id) => this.summariesStoreFacade.sharedSummaryIds(id))),
    { initialValue: [] },
  );
  /**
   * One list with entries is enough. onFailure reads this as well, to decide whether an alert is
   * needed.
   */
  protected readonly hasSummaries = computed(() => !!this.ownSummaryIds().length || !!this.sharedSummaryIds().length);
  protected readonly isOwn = computed(() => isOwnStudyset(this.studyset()));
  protected readonly isOffline = toSignal(this.appStoreFacade.showOfflineDisclaimer$, { initialValue: false });
  /**
   * Starts as true, so until the user has arrived from the store, the template treats them as
   * somebody who already knows the web app.
   */
  protected readonly hasVisitedWebApp = toSignal(inject(UserStoreFacade).user$.pipe(map(hasVisitedWebApp)), {
    initialValue: true,
  });
  /**
   * True even before a fetch has begun, since an empty list would otherwise pass for a studyset
   * without notes. It stays so until doRefresh first comes to its end.
   */
  protected readonly summariesLoading = signal(true);
  protected readonly hasFailed = signal(false);

  constructor() {
    inject(StudysetTabRefreshService).register(this);
    // Runs again whenever `active` changes, so leaving the tab and coming back counts as another
    // view.
    effect(() => {
      if (!this.active()) return;
      this.analyticsService.trackPageView('Summary');
      this.analyticsService.trackEvent({ action: 'summaries_open' });
    });
    // Made here and not inside the switchMap below, because toObservable needs an injection
    // context, which is gone when the callback runs. It replays its latest value, so a tab that is
    // already active doesn't wait.
    const active$ = toObservable(this.active);
    const isConnected$ = this.appStoreFacade.connectionInfo$.pipe(map(({ isConnected }) => isConnected));
    // Started offline, nothing is fetched; once connected, the stream waits for an active tab and
    // then fetches. distinctUntilChanged ignores changes of the connection info that leave
    // `isConnected` as it was. As the filter stands before switchMap, losing the connection
    // doesn't end a wait that has begun. Because of `take(1)`, switching tabs back and forth
    // doesn't fetch again.
    combineLatest([isConnected$.pipe(distinctUntilChanged()), this.studysetId$])
      .pipe(
        filter(([isConnected]) => isConnected),
        // Once somebody looks
        switchMap(() => active$.pipe(filter(Boolean), take(1))),
        switchMap(() => this.doRefresh()),
        takeUntilDestroyed(),
      )
      .subscribe();
  }

  /**
   * With an id such as -3 no request goes out: loading just ends, and the lists show what the
   * store holds.
   */
  async doRefresh(): Promise<void> {
    const id = this.studysetId();
    // Made without a connection, the server does not know it yet
    if (id > 0) {
      this.summariesLoading.set(true);
      // Cleared before each attempt, so that a former failure doesn't stand beside the new loading
      // state.
      this.hasFailed.set(false);
      // The catch turns a failed request into state, so the promise still resolves. Otherwise
      // loading would never end below, and the error would end the stream in the constructor,
      // after which a restored connection would fetch nothing.
      await firstValueOrNull(this.summaryService.fetchSummaries(id)).catch((error: unknown) => this.onFailure(error));
    }
    this.summariesLoading.set(false);
  }

  protected openSummary({ id }: Summary): void {
    void this.navigationService.navigateToSummary(this.studysetId(), id);
  }
  protected createSummary(templateItem?: SummaryTemplateItem): void {
    void this.summaryActionsService.createSummary(this.studyset(), templateItem);
  }
  protected openWebApp(): void {
    void this.navController.navigateForward('/code');
  }

  /**
   * The flag is set in either case. With three notes on screen from the store an alert reports the
   * failure too; with none, the flag alone has to.
   */
  private onFailure(error: unknown): void {
    this.loggerService.error(error);
    this.hasFailed.set(true);
    // Otherwise the failure stands in their place
    if (this.hasSummaries())
      void this.customDialogService.showAlertMessage(
        getSummaryTranslationKey(SummaryTranslationKey.ERROR_GET_MANY, this.studyset()),
      );
  }
}
