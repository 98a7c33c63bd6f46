import { Injectable, InjectionToken, inject } from '@angular/core';
import { TranslationService } from '@/core/i18n/translation.service';
import { Maintopic } from '@/models/maintopic';
import { ModalController, createForOneTap } from '@/ui/overlays/overlay-controllers';

export interface MaintopicDropdownData {
  readonly selectedMaintopics: readonly Maintopic[];
  /** The list then stays open after a tap. */
  readonly allowMultiple: boolean;
  /** Offers "all subjects" and "only my subjects", too. */
  readonly showCustomMaintopics: boolean;
  /** Hears of every selection while the list is open, and of the first one. */
  readonly delegate: { setSelectedMaintopics(maintopics: readonly Maintopic[]): void };
}

/** For whoever has opened the list. */
export class MaintopicDropdownRef {
  private modal?: HTMLIonModalElement;

  setModal(modal: HTMLIonModalElement): void {
    this.modal = modal;
  }
  close(result?: unknown): void {
    void this.modal?.dismiss(result);
  }
}

/** Opens the list of subjects of a form's field. */
@Injectable({ providedIn: 'root' })
export class MaintopicDropdownService {
  private readonly modalController = inject(ModalController);
  private readonly translationService = inject(TranslationService);

  /** Resolves once the list is shown. */
  async show(_origin: HTMLElement, maintopicDropdownData: MaintopicDropdownData): Promise<MaintopicDropdownRef> {
    const maintopicDropdownRef = new MaintopicDropdownRef();
    const modal = await createForOneTap(async () => {
      const { MaintopicPopupComponent } = await import('../maintopics/maintopic-dropdown/maintopic-popup.component');
      return this.modalController.create({
        component: MaintopicPopupComponent,
        componentProps: { maintopicDropdownData, maintopicDropdownRef },
        cssClass: ['move-up-modal', 'maintopic-selection-modal'],
        htmlAttributes: { 'aria-label': this.translationService.get('MAINTOPIC.SUBJECTS') },
      });
    });
    maintopicDropdownRef.setModal(modal);
    await modal.present();
    return maintopicDropdownRef;
  }
}

export const MaintopicDropdownServiceToken = new InjectionToken<MaintopicDropdownService>('MaintopicDropdownService', {
  providedIn: 'root',
  factory: () => inject(MaintopicDropdownService),
});
