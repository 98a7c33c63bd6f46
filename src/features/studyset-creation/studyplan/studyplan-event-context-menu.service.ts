import { Injectable, inject } from '@angular/core';
import { LoggerService } from '@/core/errors/logger.service';
import { StudyplanEventService } from '@/data/api/studyplan/studyplan-event.service';
import { StudyplanEvent } from '@/models/studyplan-event';
import { AnalyticsService } from '@/session/analytics.service';
import { ContextMenuService } from '@/ui/overlays/context-menu/context-menu.service';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { CreateEditStudyplanEventModalService } from '../public/create-edit-studyplan-event-modal.service';

const StudyplanEventMenuAction = { EDIT: 0, DELETE: 1 } as const;

@Injectable({ providedIn: 'root' })
export class StudyplanEventContextMenuService {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly contextMenuService = inject(ContextMenuService);
  private readonly createEditStudyplanEventModalService = inject(CreateEditStudyplanEventModalService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly loggerService = inject(LoggerService);
  private readonly studyplanEventService = inject(StudyplanEventService);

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
    if (action === StudyplanEventMenuAction.EDIT) {
      this.analyticsService.trackEvent({ action: 'calendar_event_menu_edit_click' });
      await this.createEditStudyplanEventModalService.show({ studyplanEventToEdit: studyplanEvent });
    } else if (action === StudyplanEventMenuAction.DELETE) {
      this.analyticsService.trackEvent({ action: 'calendar_event_menu_delete_click' });
      await this.customDialogService.showSimpleDialog({
        textTranslationKey: 'STUDYPLAN.EVENT_CARD.DELETE_EVENT',
        confirmButtonTranslationKey: 'GLOBAL.YES',
        isDestructive: true,
        confirmHandler: () => this.delete(studyplanEvent),
      });
    }
  }

  /** A card that stays says by itself that it did not work. */
  private delete(studyplanEvent: StudyplanEvent): void {
    this.studyplanEventService.deleteStudyplanEvent(studyplanEvent).subscribe({
      next: () => this.analyticsService.trackEvent({ action: 'calendar_event_delete_complete' }),
      error: (error: unknown) => this.loggerService.error(error),
    });
  }
}
