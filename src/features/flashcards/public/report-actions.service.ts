import { Injectable, inject } from '@angular/core';
import { LoggerService } from '@/core/errors/logger.service';
import { ContextMenuService } from '@/ui/overlays/context-menu/context-menu.service';
import { ContentReportInfo, ContentReportMenuService } from '../content-report-menu/content-report-menu.service';

/** The answer of a menu that offers to report something. */
export const ReportContextMenuSelection = { REPORT: 'report' } as const;
export type ReportContextMenuSelection = (typeof ReportContextMenuSelection)[keyof typeof ReportContextMenuSelection];

const ReportMenuOptions = [
  { key: ReportContextMenuSelection.REPORT, translationKey: 'GLOBAL.REPORT', iconClass: 'app-icon-report' },
];

/** For the menus of documents, notes and exercises. */
@Injectable({ providedIn: 'root' })
export class ReportActionsService {
  private readonly contentReportMenuService = inject(ContentReportMenuService);
  private readonly contextMenuService = inject(ContextMenuService);
  private readonly loggerService = inject(LoggerService);

  /** The menu of what somebody else has made, and what follows from it. */
  async showReportMenu(info: ContentReportInfo): Promise<void> {
    try {
      const selection = await this.contextMenuService.showContextMenu(ReportMenuOptions);
      await this.handleContextMenuAction({ ...info, selection });
    } catch (error) {
      this.loggerService.error(error);
    }
  }

  /** Other selections are none of its business. */
  async handleContextMenuAction({
    selection,
    ...info
  }: ContentReportInfo & { readonly selection?: string }): Promise<void> {
    if (selection !== ReportContextMenuSelection.REPORT) return;
    await this.contentReportMenuService.showModal(info).catch((error: unknown) => this.loggerService.error(error));
  }
}
