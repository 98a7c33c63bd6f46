/*
 * Carries out what a user can do with a document: share, rename, download, delete or report it. A
 * key picked in the context menu passes through one switch to the method behind it, and renaming
 * and deleting first ask in a dialog whose confirm handler calls the method that sends the change.
 * Changes to the sharing, the name or the existence of a document all end in one private method
 * that subscribes, shows the loading state and reports failures. No document is remembered between
 * calls, so callers pass the studyset and slideset each time.
 */
import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { injectLazily } from '@/core/util/inject-lazily';
import { SlidesetsService } from '@/data/api/slidesets/slidesets.service';
import { ReportActionsService } from '@/features/flashcards/public/report-actions.service';
import { ReportContentType } from '@/features/guidance/public/feedback.service';
import {
  DeferredTutorialAction,
  DeferredTutorialBaseService,
} from '@/features/guidance/public/deferred-tutorial.service';
import {
  ShareSelectionPopoverService,
  SharedElementType,
} from '@/features/studyset-creation/public/share-selection-popover.service';
import { CreateEditMode } from '@/models/create-edit-mode';
import { Slideset, SlidesetUpdateBuilder } from '@/models/slideset';
import { Studyset } from '@/models/studyset';
import { AnalyticsService } from '@/session/analytics.service';
import { ContextMenuService } from '@/ui/overlays/context-menu/context-menu.service';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { UtilsService } from '@/ui/overlays/utils.service';
import { DocumentActionKey, DocumentContextMenuOptions } from './document-context-menu-options';

/** Offers what can be done with a document, and does it. */
@Injectable({ providedIn: 'root' })
export class DocumentContextActionsService {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly contextMenuService = inject(ContextMenuService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly deferredTutorialService = inject(DeferredTutorialBaseService);
  /**
   * The import sits in a callback so that the download code can be split off and fetched
   * separately from this root service.
   */
  private readonly documentDownloadService = injectLazily(() =>
    import('../download/document-download.service').then((m) => m.DocumentDownloadService),
  );
  private readonly loadingService = inject(LoadingService);
  private readonly loggerService = inject(LoggerService);
  private readonly reportActionsService = inject(ReportActionsService);
  private readonly shareSelectionPopoverService = inject(ShareSelectionPopoverService);
  private readonly slidesetsService = inject(SlidesetsService);
  private readonly utilsService = inject(UtilsService);

  /**
   * Catches what fails while the menu, a dialog or a download is awaited. Updates and deletions
   * are not awaited here; their errors are handled where they are subscribed to.
   */
  async showContextMenu(studyset: Studyset, slideset: Slideset): Promise<void> {
    try {
      const key = await this.contextMenuService.showContextMenu(DocumentContextMenuOptions);
      // The await keeps a rejection inside this try. Returning the promise without it would let a
      // failed download slip past the alert.
      await this.handleContextMenuAction(studyset, slideset, key);
    } catch (error) {
      this.loggerService.error(error);
      this.utilsService.alertAboutError(error);
    }
  }

  async handleContextMenuAction(
    studyset: Studyset,
    slideset: Slideset,
    key: DocumentActionKey | undefined,
  ): Promise<void> {
    // An undefined key matches no case, so the method ends without doing anything. A direct caller
    // has to handle rejections itself.
    switch (key) {
      case DocumentActionKey.CHANGE_PRIVACY:
        return this.shareSlideset(studyset, slideset);
      case DocumentActionKey.EDIT:
        return this.askForName(studyset, slideset);
      case DocumentActionKey.DOWNLOAD:
        return this.documentDownloadService.downloadSlideset(studyset.id, slideset);
      case DocumentActionKey.DELETE:
        return this.confirmDeletion(studyset, slideset, 'DOCUMENT_OVERVIEW.DELETE_CONFIRM');
    }
  }

  async shareSlideset(studyset: Studyset, slideset: Slideset): Promise<void> {
    // Counts as executed as soon as the choice is offered, even if the user then leaves the
    // sharing as it was.
    this.deferredTutorialService.onActionExecuted(DeferredTutorialAction.SHARE_DOCUMENT);
    const sharedState = await this.shareSelectionPopoverService.show({
      sharedElementType: SharedElementType.SLIDESET,
      studyset,
      sharedState: slideset.sharedState,
      createEditMode: CreateEditMode.EDIT,
    });
    // Nothing chosen, or the same state again, costs no request.
    if (sharedState === undefined || sharedState === slideset.sharedState) return;
    const builder = new SlidesetUpdateBuilder(slideset).sharedState(sharedState);
    // Passes no action name, so this change is not tracked from here.
    this.run(this.slidesetsService.updateSlideset(studyset.id, builder));
  }

  editSlideset(
    studyset: Studyset,
    { slideset, newTitle }: { readonly slideset: Slideset; readonly newTitle: string },
  ): void {
    const builder = new SlidesetUpdateBuilder(slideset).name(newTitle);
    this.run(this.slidesetsService.updateSlideset(studyset.id, builder), 'document_overview_edit');
  }

  /**
   * Deletes without asking. Go through confirmDeletion when the user has not agreed yet.
   */
  deleteSlideset(studyset: Studyset, slideset: Slideset): void {
    this.run(this.slidesetsService.deleteSlideset(studyset.id, slideset), 'document_overview_delete');
  }

  /** The question names the document. */
  confirmDeletion(studyset: Studyset, slideset: Slideset, textTranslationKey: string): Promise<void> {
    // The caller picks the text, so one dialog serves both the menu and the offer to delete a
    // document whose upload or conversion failed.
    return this.customDialogService.showSimpleDialog({
      textTranslationKey,
      textTranslationParams: { documentName: slideset.name },
      confirmButtonTranslationKey: 'GLOBAL.DELETE',
      isDestructive: true,
      confirmHandler: () => this.deleteSlideset(studyset, slideset),
    });
  }

  /** For documents of others. */
  reportSlideset(studyset: Pick<Studyset, 'id'>, slideset: Pick<Slideset, 'id'>): Promise<void> {
    // The ids are enough for a report, which is why callers need not have the full models.
    return this.reportActionsService.showReportMenu({
      reportedContentId: slideset.id,
      contentType: ReportContentType.DOCUMENT,
      studysetId: studyset.id,
    });
  }

  private askForName(studyset: Studyset, slideset: Slideset): Promise<void> {
    return this.customDialogService.showSimpleDialog({
      headingTranslationKey: 'EDIT_DOCUMENT.EDIT_TEXT',
      confirmButtonTranslationKey: 'GLOBAL.SAVE',
      input: { value: slideset.name, placeholderTranslationKey: 'EDIT_DOCUMENT.EDIT_TITLE_PLACEHOLDER' },
      confirmHandler: (newTitle) => {
        // A name left empty changes nothing, so a document cannot lose its name through this
        // dialog.
        if (newTitle) this.editSlideset(studyset, { slideset, newTitle });
      },
    });
  }

  /**
   * Subscribes at once and is not bound to a component, so a change goes on when the page that
   * began it is closed.
   */
  private run(change$: Observable<void>, action?: string): void {
    this.loadingService
      .whileLoading(() => change$)
      .subscribe({
        // Tracked when the change emits, so a failed one is not counted.
        next: () => action && this.analyticsService.trackEvent({ action }),
        error: (error: unknown) => {
          this.loggerService.error(error);
          this.utilsService.alertAboutError(error);
        },
      });
  }
}
