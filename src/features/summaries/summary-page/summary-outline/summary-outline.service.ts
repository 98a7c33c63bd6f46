/*
 * Opens the outline in a modal sheet and waits for the answer given on dismissal. The modal is
 * created inside createForOneTap() and then handed to presentForAnswer().
 */
import { Injectable, inject } from '@angular/core';
import { TranslationService } from '@/core/i18n/translation.service';
import { ModalController, createForOneTap } from '@/ui/overlays/overlay-controllers';
import { presentForAnswer } from '@/ui/overlays/overlay-presentation';
import { SummaryHeadline } from '../summary-elements';

/** Lets the reader of a long note jump to one of its headings. */
@Injectable({ providedIn: 'root' })
export class SummaryOutlineService {
  private readonly modalController = inject(ModalController);
  private readonly translationService = inject(TranslationService);

  /** Answers with the index of the chosen one. */
  async show(headlines: readonly SummaryHeadline[], selectedIndex?: number): Promise<number | undefined> {
    return presentForAnswer(
      await createForOneTap(async () => {
        // Loaded on demand, so the component is not needed before somebody opens an outline.
        const { SummaryOutlineComponent } = await import('./summary-outline.component');
        // The sheet opens at half height. It can be dragged up to full height, or down to 0, which
        // dismisses it.
        return this.modalController.create({
          component: SummaryOutlineComponent,
          componentProps: { headlines, selectedIndex },
          breakpoints: [0, 0.5, 1],
          initialBreakpoint: 0.5,
          handle: false,
          htmlAttributes: { 'aria-label': this.translationService.get('SUMMARY.SUMMARY_OUTLINE_CONTENT_TITLE') },
        });
      }),
    );
  }
}
