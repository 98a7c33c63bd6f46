import { Injectable, inject } from '@angular/core';
import { TranslationService } from '@/core/i18n/translation.service';
import { Studyset } from '@/models/studyset';
import { ModalController, createForOneTap } from '@/ui/overlays/overlay-controllers';
import { AutoHeightSheetOptions, ModalId, presentForAnswer } from '@/ui/overlays/overlay-presentation';
import { LearnModeType } from '../learn-mode-type';

export interface LearnContextMenuOptions {
  readonly studyset: Studyset | undefined;
  readonly isOffline: boolean;
  readonly isStudysetSynchronized: boolean;
  /** Leaves the sides of a tablet free. */
  readonly hasMaxWidth?: boolean;
}

const loadMenu = () => import('./learn-context-menu.component');

/** The menu in which the user chooses how to learn. */
@Injectable({ providedIn: 'root' })
export class LearnContextMenuService {
  private readonly modalController = inject(ModalController);
  private readonly translationService = inject(TranslationService);

  /** Answers when the menu starts to close, and only for spaced repetition with what was chosen. */
  async showModal(options: LearnContextMenuOptions): Promise<LearnModeType | undefined> {
    return presentForAnswer<LearnModeType>(await this.createModal(options));
  }

  /** Fetches the code of the menu and of practice: both open at the first tap then, whatever the network does. */
  async preload(): Promise<void> {
    await Promise.allSettled([loadMenu(), import('../../learning.routes')]);
  }

  private createModal({ hasMaxWidth, ...inputs }: LearnContextMenuOptions): Promise<HTMLIonModalElement> {
    return createForOneTap(async () => {
      const { LearnContextMenuComponent } = await loadMenu();

      return this.modalController.create({
        ...AutoHeightSheetOptions,
        id: ModalId.LEARN_CONTEXT_MODAL,
        component: LearnContextMenuComponent,
        componentProps: inputs,
        cssClass: [AutoHeightSheetOptions.cssClass, ...(hasMaxWidth ? ['limited-width-modal'] : [])],
        htmlAttributes: { 'aria-label': this.translationService.get('CONSUMER_SUBJECT.CHOOSE_A_MODE') },
      });
    });
  }
}
