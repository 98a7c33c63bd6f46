import { Injectable, inject } from '@angular/core';
import { LoggerService } from '@/core/errors/logger.service';
import { ContentReportInfo, ContentReportMenuService } from '../content-report-menu/content-report-menu.service';

/** The answer of a menu that offers to report something. */
export const ReportContextMenuSelection = { REPORT: 'report' } as const;
export type ReportContextMenuSelection = (typeof ReportContextMenuSelection)[keyof typeof ReportContextMenuSelection];

/** For the menus of documents, notes and exercises. */
@Injectable({ providedIn: 'root' })
export class ReportActionsService {
  private readonly contentReportMenuService = inject(ContentReportMenuService);
  private readonly loggerService = inject(LoggerService);

  /** Other selections are none of its business. */
  async handleContextMenuAction({
    selection,
    ...info
  }: ContentReportInfo & { readonly selection?: string }): Promise<void> {
    if (selection !== ReportContextMenuSelection.REPORT) return;
    await this.contentReportMenuService.showModal(info).catch((error: unknown) => this.loggerService.error(error));
  }
}
