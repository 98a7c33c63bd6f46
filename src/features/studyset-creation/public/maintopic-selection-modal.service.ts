import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { TranslationService } from '@/core/i18n/translation.service';
import { ModalController, createForOneTap } from '@/ui/overlays/overlay-controllers';
import { presentModalAsObservable } from '@/ui/overlays/overlay-presentation';
import { MaintopicSelectionConfig, MaintopicSelectionResult } from './maintopic-selection';

/** Lets the user choose one or several subjects. */
@Injectable({ providedIn: 'root' })
export class MaintopicSelectionModalService {
  private readonly modalController = inject(ModalController);
  private readonly translationService = inject(TranslationService);

  /** Opens the list at each subscription; emits nothing but undefined when a tap beside it has closed it. */
  show(config: Partial<MaintopicSelectionConfig>): Observable<MaintopicSelectionResult | undefined> {
    return presentModalAsObservable<MaintopicSelectionResult>(() => createForOneTap(() => this.createModal(config)));
  }

  private async createModal(config: Partial<MaintopicSelectionConfig>): Promise<HTMLIonModalElement> {
    const { MaintopicSelectionModalComponent } =
      await import('../maintopics/maintopic-selection-modal/maintopic-selection-modal.component');
    return this.modalController.create({
      component: MaintopicSelectionModalComponent,
      componentProps: { config },
      cssClass: ['move-up-modal', 'maintopic-selection-modal'],
      htmlAttributes: {
        'aria-label': this.translationService.get(config.titleTranslationKey ?? 'SEARCH_FILTER.SUBJECTS'),
      },
    });
  }
}
