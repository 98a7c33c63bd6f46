/*
 * Opens the settings dialog for one studyset and reports that it was asked for. The code of the
 * dialog is loaded on demand, and its creation runs through createForOneTap.
 */
import { Injectable, inject } from '@angular/core';
import { TranslationService } from '@/core/i18n/translation.service';
import { Studyset } from '@/models/studyset';
import { AnalyticsService } from '@/session/analytics.service';
import { ModalController, createForOneTap } from '@/ui/overlays/overlay-controllers';
import { AutoHeightSheetOptions, presentForAnswer } from '@/ui/overlays/overlay-presentation';

/** The dialog with the settings of spaced repetition, and the ways to pause it or begin anew. */
@Injectable({ providedIn: 'root' })
export class FlashcardDashboardSettingsModalService {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly modalController = inject(ModalController);
  private readonly translationService = inject(TranslationService);

  /** Ends when the dialog starts to close. */
  async showModal(studyset: Studyset): Promise<void> {
    // Sent before anything is loaded, so the event counts the request even if the dialog then
    // fails to appear.
    this.analyticsService.trackEvent({ action: 'spaced-repetition_settings_open' });
    await presentForAnswer(await this.createModal(studyset));
  }

  private createModal(studyset: Studyset): Promise<HTMLIonModalElement> {
    return createForOneTap(async () => {
      // A dynamic import keeps the component out of the code that is loaded together with this
      // service.
      const { FlashcardDashboardSettingsModalComponent } =
        await import('../learn-modes/flashcard-dashboard-settings-modal/flashcard-dashboard-settings-modal.component');
      // The shared sheet options come first in the object, so the entries after them win where
      // both have the same key.
      return this.modalController.create({
        ...AutoHeightSheetOptions,
        component: FlashcardDashboardSettingsModalComponent,
        componentProps: { studyset },
        htmlAttributes: { 'aria-label': this.translationService.get('FLASHCARD_DASHBOARD.SPACED_REPETITION_SETTINGS') },
      });
    });
  }
}
