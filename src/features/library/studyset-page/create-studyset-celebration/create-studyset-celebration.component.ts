/*
 * Puts confetti and a toast over the page when the studyset-creation feature asks for it. The
 * component hands itself to a celebration service while it is being built, and through that
 * service showCelebration() can be reached from outside. The method checks a flag in local
 * storage, then the number of own root studysets, and goes on to analytics and the two effects
 * when both let it pass.
 */
import { Component, DestroyRef, inject, viewChild } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { TranslationService } from '@/core/i18n/translation.service';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { CELEBRATION_DURATION_MS } from '@/features/guidance/public/celebration-duration';
import {
  CreateStudysetCelebrationService,
  StudysetCelebration,
} from '@/features/studyset-creation/public/create-studyset-celebration.service';
import { AnalyticsService } from '@/session/analytics.service';
import { ConfettiCanvasComponent } from '@/ui/kit/confetti-canvas/confetti-canvas.component';
import { ToastPosition, ToastType, UtilsService } from '@/ui/overlays/utils.service';

/** Celebrates the first studyset that somebody makes, once on each device. */
@Component({
  selector: 'app-create-studyset-celebration',
  imports: [ConfettiCanvasComponent],
  template: '<ui-confetti-canvas shouldPreventParallelConfetti />',
  styles: `
    :host {
      position: fixed;
      inset: 0;
      z-index: var(--layer-sticky);
      pointer-events: none;
    }
  `,
})
export class CreateStudysetCelebrationComponent implements StudysetCelebration {
  private readonly browserStorageService = inject(BrowserStorageService);
  private readonly studysetsStoreFacade = inject(StudysetsStoreFacade);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly utilsService = inject(UtilsService);
  private readonly translationService = inject(TranslationService);
  private readonly confetti = viewChild.required(ConfettiCanvasComponent);

  constructor() {
    const celebrationService = inject(CreateStudysetCelebrationService);
    celebrationService.register(this);
    inject(DestroyRef).onDestroy(() => celebrationService.reset());
  }

  async showCelebration(): Promise<void> {
    const key = AppStorageKey.HAS_SEEN_CREATE_STUDYSET_CELEBRATION;
    if (this.browserStorageService.getItemLocalStorage(key)) return;
    // Set before the wait below, so a second call that comes during that wait already finds the
    // flag and returns. It stays set when the count then ends the method, so somebody with several
    // studysets is not counted again while the flag is stored.
    this.browserStorageService.setItemLocalStorage(key, true);
    const ownStudysets = await firstValueFrom(this.studysetsStoreFacade.ownRootStudysets$);
    // The new studyset may already be in the list: one entry still celebrates, as does an empty
    // list, while two end it here.
    if (ownStudysets.length > 1) return;
    this.analyticsService.trackEvent({
      action: 'contextual_tutorial_celebration_view',
      properties: { category: 'create_study_set', type: 'confetti_and_toaster_message' },
    });
    void this.confetti().triggerConfetti();
    void this.utilsService.showToastMessage(
      this.translationService.get('CREATE_EDIT_SUBJECT.CREATE_FIRST_STUDYSET_CELEBRATION'),
      ToastType.SUCCESS,
      ToastPosition.BOTTOM,
      CELEBRATION_DURATION_MS,
    );
  }
}
