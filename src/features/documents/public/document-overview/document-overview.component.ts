/*
 * Connects the documents tab to its store: the studyset input flows into the store through an
 * effect, and the store's view model flows back to the template. It also registers itself for
 * refreshes of the studyset's tabs and reports a page view when it becomes the active tab.
 * Fetching, loading flags and failures are left to the store.
 */
import { Component, computed, effect, inject, input, viewChild } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { ElementId } from '@/core/util/element-ids';
import { firstValueOrNull } from '@/core/util/stream-operators';
import { StudysetTabRefreshService } from '@/features/library/public/studyset-tab-refresh.service';
import { Slideset } from '@/models/slideset';
import { Studyset } from '@/models/studyset';
import { isOwnStudyset } from '@/models/studyset-predicates';
import { AnalyticsService } from '@/session/analytics.service';
import { NavigationService } from '@/session/navigation.service';
import { GRID_LAYOUT_TABLET_LIST_ITEM, GridColumnDirective } from '@/ui/kit/grid/grid-column.directive';
import { GRID_LAYOUT_TABLET_GAPS, GridDirective } from '@/ui/kit/grid/grid.directive';
import { InfoCardComponent } from '@/ui/kit/info-card/info-card.component';
import { ListStateComponent } from '@/ui/widgets/list-state/list-state.component';
import { OfflineDisclaimerComponent } from '@/ui/widgets/offline-disclaimer/offline-disclaimer.component';
import { DocumentUploadButtonComponent } from '../document-upload-button.component';
import { DocumentUploadService } from '../document-upload.service';
import { SlidesetCardComponent } from '../slideset-card/slideset-card.component';
import { DocumentOverviewStore } from './document-overview.store';

/** The documents tab of a studyset's page. */
@Component({
  selector: 'app-document-overview',
  imports: [
    DocumentUploadButtonComponent,
    GridColumnDirective,
    GridDirective,
    InfoCardComponent,
    ListStateComponent,
    OfflineDisclaimerComponent,
    SlidesetCardComponent,
    TranslatePipe,
  ],
  templateUrl: './document-overview.component.html',
  styleUrl: './document-overview.component.css',
  providers: [DocumentOverviewStore],
})
export class DocumentOverviewComponent {
  readonly studyset = input.required<Studyset>();
  /** Whether the tab is the one on screen. */
  readonly active = input(false);

  private readonly analyticsService = inject(AnalyticsService);
  private readonly navigationService = inject(NavigationService);
  /**
   * Provided by this component, so each tab has its own store, which ends together with it.
   */
  private readonly store = inject(DocumentOverviewStore);

  protected readonly gaps = GRID_LAYOUT_TABLET_GAPS;
  protected readonly columns = GRID_LAYOUT_TABLET_LIST_ITEM;
  protected readonly emptyPictureId = ElementId.UPLOAD_DOCUMENT_ANIMATION;
  protected readonly isOwnStudyset = computed(() => isOwnStudyset(this.studyset()));
  protected readonly viewModel = this.store.viewModel;
  /**
   * Undefined as long as the template renders no upload button.
   */
  protected readonly uploadButton = viewChild(DocumentUploadButtonComponent);

  constructor() {
    inject(StudysetTabRefreshService).register(this);
    // The scan number lives in a service for the whole app and outlasts this component. Resetting
    // it here makes the next scan start again from "Scan 01".
    inject(DocumentUploadService).resetScannedDocumentsCount();
    // An effect, because a required input cannot be read yet in the constructor. It also passes on
    // every later studyset.
    effect(() => this.store.setStudyset(this.studyset()));
    // Runs again when the active input changes, and sends only on the change to true: going from
    // false to true, back to false and to true again reports two visits.
    effect(() => {
      if (!this.active()) return;
      this.analyticsService.trackPageView('Documents');
      this.analyticsService.trackEvent({ action: 'documents_open' });
    });
  }

  async doRefresh(): Promise<void> {
    // The fetch starts only with this subscription. The store turns a failed fetch into a normal
    // value, so the caller waits for the end of the fetch, not for its success.
    await firstValueOrNull(this.store.getDocuments());
  }

  protected reload(): void {
    // Nobody waits here, since the outcome reaches the template through the view model.
    void this.doRefresh();
  }
  protected openSlideset({ id }: Slideset): void {
    void this.navigationService.navigateToDocumentViewer(this.studyset().id, id);
  }
}
