/*
 * Opens the hint sheet, loading its component on first use, and lets callers wait for it. The hint
 * and the step go to the component's inputs unchanged.
 */
import { Injectable, inject } from '@angular/core';
import { TranslationService } from '@/core/i18n/translation.service';
import { ModalController, createForOneTap } from '@/ui/overlays/overlay-controllers';
import { AutoHeightSheetOptions, presentForAnswer } from '@/ui/overlays/overlay-presentation';

@Injectable({ providedIn: 'root' })
export class ExerciseHintModalService {
  private readonly modalController = inject(ModalController);
  private readonly translationService = inject(TranslationService);

  /** Until it starts to close. Steps count from 1. */
  async showModal(hint: string, stepNumber?: number): Promise<void> {
    // Import and creation share one callback, so createForOneTap spans both.
    const modal = await createForOneTap(async () => {
      const { ExerciseHintModalComponent } = await import('./exercise-hint-modal.component');
      return this.modalController.create({
        ...AutoHeightSheetOptions,
        component: ExerciseHintModalComponent,
        componentProps: { hint, stepNumber },
        htmlAttributes: { 'aria-label': this.translationService.get('EXERCISE.HINT') },
      });
    });
    // What the sheet answers is ignored. When no modal was created, the promise resolves without
    // showing anything.
    if (modal) await presentForAnswer(modal);
  }
}
