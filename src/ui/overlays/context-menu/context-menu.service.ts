import { Injectable, inject } from '@angular/core';
import { TranslationService } from '@/core/i18n/translation.service';
import { ModalController } from '../overlay-controllers';
import { AutoHeightSheetOptions, presentForAnswer } from '../overlay-presentation';
import { ContextMenuComponent, ContextMenuOption } from './context-menu.component';

/** Asks what to do with a thing, in a sheet of actions. */
@Injectable({ providedIn: 'root' })
export class ContextMenuService {
  private readonly modalController = inject(ModalController);
  private readonly translationService = inject(TranslationService);

  /** Answers with the key of the chosen action as the sheet starts to close; with nothing when none was chosen. */
  async showContextMenu<Key>(options: readonly ContextMenuOption<Key>[]): Promise<Key | undefined> {
    const modal = await this.modalController.create({
      ...AutoHeightSheetOptions,
      component: ContextMenuComponent,
      componentProps: { options },
      htmlAttributes: { 'aria-label': this.translationService.get('GLOBAL.OPTIONS') },
    });
    return presentForAnswer(modal);
  }
}
