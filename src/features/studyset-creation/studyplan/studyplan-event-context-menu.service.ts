/*
 * Offers to edit or delete one study plan event. The menu is awaited first; its answer leads
 * either to the edit modal or to a question for confirmation, whose handler alone starts the
 * deletion. The deletion runs under the loading service and ends in an analytics event, or in a
 * log entry and an error toast. The event is handed along as a parameter, so nothing is kept
 * between two calls.
 */
import { Injectable, inject } from '@angular/core';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { StudyplanEventService } from '@/data/api/studyplan/studyplan-event.service';
import { StudyplanEvent } from '@/models/studyplan-event';
import { AnalyticsService } from '@/session/analytics.service';
import { ContextMenuService } from '@/ui/overlays/context-menu/context-menu.service';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { ToastType, UtilsService } from '@/ui/overlays/utils.service';
import { CreateEditStudyplanEventModalService } from '../public/create-edit-studyplan-event-modal.service';

/**
 * EDIT is 0, which is falsy, so an answer has to be compared with these keys by ===; a plain truth
 * check would take EDIT for no choice.
 */
const StudyplanEventMenuAction = { EDIT: 0, DELETE: 1 } as const;

@Injectable({ providedIn: 'root' })
export class StudyplanEventContextMenuService {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly contextMenuService = inject(ContextMenuService);
  private readonly createEditStudyplanEventModalService = inject(CreateEditStudyplanEventModalService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly loadingService = inject(LoadingService);
  private readonly loggerService = inject(LoggerService);
  private readonly studyplanEventService = inject(StudyplanEventService);
  private readonly translationService = inject(TranslationService);
  private readonly utilsService = inject(UtilsService);

  async openContextMenu(studyplanEvent: StudyplanEvent): Promise<void> {
    const action = await this.contextMenuService.showContextMenu([
      { key: StudyplanEventMenuAction.EDIT, translationKey: 'GLOBAL.EDIT', iconClass: 'app-icon-edit' },
      {
        key: StudyplanEventMenuAction.DELETE,
        translationKey: 'GLOBAL.DELETE',
        iconClass: 'app-icon-trash',
        isDestructive: true,
      },
    ]);
    // An answer that is neither key passes both branches, and then nothing is tracked or opened.
    if (action === StudyplanEventMenuAction.EDIT) {
      this.analyticsService.trackEvent({ action: 'calendar_event_menu_edit_click' });
      await this.createEditStudyplanEventModalService.show({ studyplanEventToEdit: studyplanEvent });
    } else if (action === StudyplanEventMenuAction.DELETE) {
      // Counts the tap on the menu entry, not the deletion. A deletion that succeeds is tracked on
      // its own in delete, so a declined question leaves only this event.
      this.analyticsService.trackEvent({ action: 'calendar_event_menu_delete_click' });
      await this.customDialogService.showSimpleDialog({
        textTranslationKey: 'STUDYPLAN.EVENT_CARD.DELETE_EVENT',
        confirmButtonTranslationKey: 'GLOBAL.YES',
        isDestructive: true,
        // Wrapped in a function, so that nothing is deleted until the dialog calls it; the arrow
        // also keeps this and the event at hand.
        confirmHandler: () => this.delete(studyplanEvent),
      });
    }
  }

  /**
   * Subscribes by itself and returns at once, so the dialog's handler learns nothing of the
   * outcome. Success and failure are both dealt with here.
   */
  private delete(studyplanEvent: StudyplanEvent): void {
    this.loadingService
      .whileLoading(() => this.studyplanEventService.deleteStudyplanEvent(studyplanEvent))
      .subscribe({
        next: () => this.analyticsService.trackEvent({ action: 'calendar_event_delete_complete' }),
        error: (error: unknown) => {
          // The log gets the error itself, while the user sees a general text.
          this.loggerService.error(error);
          void this.utilsService.showToastMessage(this.translationService.get('ERROR.ERROR_GENERIC'), ToastType.ERROR);
        },
      });
  }
}
