import { Injectable, inject } from '@angular/core';
import { TranslationService } from '@/core/i18n/translation.service';
import type { ReportContentType } from '@/features/guidance/public/feedback.service';
import { ModalController, createForOneTap } from '@/ui/overlays/overlay-controllers';
import { presentForAnswer } from '@/ui/overlays/overlay-presentation';

/** What a report is about. */
export interface ContentReportInfo {
  readonly reportedContentId: number;
  readonly contentType: ReportContentType;
  /** The one that holds it. */
  readonly studysetId?: number;
  /** Nobody else sees it. */
  readonly isPrivate?: boolean;
}

/** Lets the user report something that others have made. */
@Injectable({ providedIn: 'root' })
export class ContentReportMenuService {
  private readonly modalController = inject(ModalController);
  private readonly translationService = inject(TranslationService);

  /** Answers when the menu closes. */
  async showModal(info: ContentReportInfo): Promise<void> {
    await presentForAnswer(
      await createForOneTap(async () => {
        const { ContentReportMenuComponent } = await import('./content-report-menu.component');
        return this.modalController.create({
          component: ContentReportMenuComponent,
          componentProps: { ...info },
          cssClass: 'auto-height-modal',
          htmlAttributes: { 'aria-label': this.translationService.get('FLASHCARD_REPORTS.REPORT_CONTENT') },
        });
      }),
    );
  }
}
