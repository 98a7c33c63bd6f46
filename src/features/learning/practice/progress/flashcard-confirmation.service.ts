/*
 * Compares what is known of a studyset now with what was known at the start and, only after a
 * gain, opens the confirmation popover and waits until it has closed.
 */
import { Injectable, inject } from '@angular/core';
import { TranslationService } from '@/core/i18n/translation.service';
import { Studyset } from '@/models/studyset';
import { PopoverController } from '@/ui/overlays/overlay-controllers';
import { learningProgressPercent } from './learning-progress';

/** Shows at the end of a practice what it was good for. */
@Injectable({ providedIn: 'root' })
export class FlashcardConfirmationService {
  private readonly popoverController = inject(PopoverController);
  private readonly translationService = inject(TranslationService);

  /** Answers once it has closed, or at once when less is known than before. */
  async showConfirmation(
    studyset: Studyset,
    initialPercentCompleted: number,
    studiedFlashcardsCount: number,
  ): Promise<void> {
    const progressInPercent = learningProgressPercent(studyset);
    const progressDeltaInPercent = progressInPercent - initialPercentCompleted;
    // Unchanged progress ends here too: from 44 to 44 is 0, and no popover opens.
    if (progressDeltaInPercent <= 0) return;
    // Loaded after the check, so a practice without a gain doesn't fetch the component.
    const { FlashcardConfirmationComponent } = await import('./flashcard-confirmation.component');
    // The keys of componentProps have to match the input names of the component.
    const popover = await this.popoverController.create({
      component: FlashcardConfirmationComponent,
      componentProps: { learnedFlashcardsCount: studiedFlashcardsCount, progressInPercent, progressDeltaInPercent },
      cssClass: 'transparent-popover centered-popover fullscreen-popover no-scrolling-popover',
      htmlAttributes: { role: 'dialog', 'aria-label': this.translationService.get('FLASHCARD_CONFIRMATION.GOOD_JOB') },
    });
    await popover.present();
    // Presenting ends once the popover is open; this second wait holds the caller until it is
    // dismissed.
    await popover.onDidDismiss();
  }
}
