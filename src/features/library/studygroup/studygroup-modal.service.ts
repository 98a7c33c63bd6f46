/*
 * Opens two overlays in the same three steps: load, create, present. The component's code is
 * imported only when its overlay is asked for, inside the callback given to createForOneTap, and
 * the props are meant for the component's inputs. Both promises settle with present(), so a caller
 * is not told when or how the overlay is closed.
 */
import { Injectable, inject } from '@angular/core';
import { TranslationService } from '@/core/i18n/translation.service';
import { Studygroup } from '@/models/studygroup';
import { Studyset } from '@/models/studyset';
import { ModalController, createForOneTap } from '@/ui/overlays/overlay-controllers';
import { AutoHeightSheetOptions } from '@/ui/overlays/overlay-presentation';

/** Opens what there is about the study group of a studyset. */
@Injectable({ providedIn: 'root' })
export class StudygroupModalService {
  private readonly modalController = inject(ModalController);
  private readonly translationService = inject(TranslationService);

  /**
   * The studyset is enough, as the modal looks up the group by itself.
   */
  async openStudygroupModal({ studyset }: { readonly studyset: Studyset }): Promise<void> {
    const modal = await createForOneTap(async () => {
      const { StudygroupModalComponent } = await import('./studygroup-modal/studygroup-modal.component');
      return this.modalController.create({
        component: StudygroupModalComponent,
        componentProps: { studyset },
        cssClass: 'modal-default fullscreen-modal show-modal',
        htmlAttributes: { 'aria-label': this.translationService.get('STUDYGROUP.SHARING_SETTINGS') },
      });
    });
    await modal.present();
  }

  /**
   * The settings component declares both inputs as required, so the group has to be loaded before
   * this is called.
   */
  async openSettingsModal(componentProps: {
    readonly studyset: Studyset;
    readonly studygroup: Studygroup;
  }): Promise<void> {
    const modal = await createForOneTap(async () => {
      const { StudygroupSettingsComponent } = await import('./studygroup-settings/studygroup-settings.component');
      return this.modalController.create({
        ...AutoHeightSheetOptions,
        component: StudygroupSettingsComponent,
        componentProps,
        htmlAttributes: { 'aria-label': this.translationService.get('STUDYGROUP.COLLABORATOR_SETTINGS') },
      });
    });
    await modal.present();
  }
}
