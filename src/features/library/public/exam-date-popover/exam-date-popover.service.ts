import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { TranslationService } from '@/core/i18n/translation.service';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { Studyset } from '@/models/studyset';
import { PopoverController, createForOneTap } from '@/ui/overlays/overlay-controllers';
import { CenteredPopoverOptions } from '@/ui/overlays/overlay-presentation';

/** After so many cards of a session it is time to ask. */
export const EXAM_DATE_POPOVER_ANSWER_THRESHOLD = 10;

/** Asks when the exam is. */
@Injectable({ providedIn: 'root' })
export class ExamDatePopoverService {
  private readonly appStoreFacade = inject(AppStoreFacade);
  private readonly popoverController = inject(PopoverController);
  private readonly translationService = inject(TranslationService);

  /** Asks unprompted, and therefore once on a device. */
  async showExamDatePopoverIfApplicable(studyset: Studyset): Promise<void> {
    const key = AppStorageKey.FLASHCARD_OVERVIEW_TUTORIAL_FLAG;
    if (studyset.examDate || localStorage.getItem(key)) return;
    const { isConnected } = await firstValueFrom(this.appStoreFacade.connectionInfo$);
    if (!isConnected) return;
    localStorage.setItem(key, 'true');
    await this.showPopover(studyset);
  }

  /** Answers once the popover has closed. */
  async showPopover(studyset: Studyset): Promise<void> {
    const popover = await createForOneTap(async () => {
      const { ExamDatePopoverComponent } = await import('./exam-date-popover.component');
      return this.popoverController.create({
        ...CenteredPopoverOptions,
        component: ExamDatePopoverComponent,
        componentProps: { studyset },
        backdropDismiss: false,
        htmlAttributes: { role: 'dialog', 'aria-label': this.translationService.get('STUDYPLAN.ADD_EXAM_DATE') },
      });
    });
    await popover.present();
    await popover.onDidDismiss();
  }
}
