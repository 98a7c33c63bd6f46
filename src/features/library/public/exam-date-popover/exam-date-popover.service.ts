import { Injectable, inject } from '@angular/core';
import { TranslationService } from '@/core/i18n/translation.service';
import { Studyset } from '@/models/studyset';
import { PopoverController } from '@/ui/overlays/overlay-controllers';
import { CenteredPopoverOptions } from '@/ui/overlays/overlay-presentation';

/** Asks when the exam is. */
@Injectable({ providedIn: 'root' })
export class ExamDatePopoverService {
  private readonly popoverController = inject(PopoverController);
  private readonly translationService = inject(TranslationService);

  /** Answers once the popover has closed. */
  async showPopover(studyset: Studyset): Promise<void> {
    const { ExamDatePopoverComponent } = await import('./exam-date-popover.component');
    const popover = await this.popoverController.create({
      ...CenteredPopoverOptions,
      component: ExamDatePopoverComponent,
      componentProps: { studyset },
      backdropDismiss: false,
      htmlAttributes: { role: 'dialog', 'aria-label': this.translationService.get('STUDYPLAN.ADD_EXAM_DATE') },
    });
    await popover.present();
    await popover.onDidDismiss();
  }
}
