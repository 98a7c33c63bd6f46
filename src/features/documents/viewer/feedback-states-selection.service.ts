/*
 * Opens a sheet with the rating filter and resolves to the filter the user applied, or to
 * undefined. The sheet is built inside createForOneTap, and its answer is awaited afterwards.
 */
import { Injectable, inject } from '@angular/core';
import { TranslationService } from '@/core/i18n/translation.service';
import { FeedbackStateFilter } from '@/models/feedback-state-filter';
import { ModalController, createForOneTap } from '@/ui/overlays/overlay-controllers';
import { AutoHeightSheetOptions, presentForAnswer } from '@/ui/overlays/overlay-presentation';

/** Asks which ratings are to be shown. */
@Injectable({ providedIn: 'root' })
export class FeedbackStatesSelectionService {
  private readonly modalController = inject(ModalController);
  private readonly translationService = inject(TranslationService);

  /** Answers with nothing when it was closed without applying. */
  async showModal(
    filter: FeedbackStateFilter,
    defaultFilter: FeedbackStateFilter,
  ): Promise<FeedbackStateFilter | undefined> {
    const modal = await createForOneTap(async () => {
      // Imported on demand, so the component is loaded with the first opening and not with this
      // root service.
      const { FeedbackStatesSelectionComponent } =
        await import('@/ui/widgets/feedback-states/feedback-states-selection.component');
      // The current filter goes in as a copy, so switches that are changed and then abandoned
      // leave the caller's object as it was.
      return this.modalController.create({
        ...AutoHeightSheetOptions,
        component: FeedbackStatesSelectionComponent,
        componentProps: { filter: { ...filter }, defaultFilter },
        htmlAttributes: { 'aria-label': this.translationService.get('SEARCH_FILTER.FILTERS') },
      });
    });
    return presentForAnswer(modal);
  }
}
