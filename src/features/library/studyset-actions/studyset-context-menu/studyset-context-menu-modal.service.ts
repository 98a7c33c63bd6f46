import { Injectable, inject } from '@angular/core';
import { TranslationService } from '@/core/i18n/translation.service';
import { Studyset } from '@/models/studyset';
import { ModalController, createForOneTap } from '@/ui/overlays/overlay-controllers';
import { AutoHeightSheetOptions, presentForAnswer } from '@/ui/overlays/overlay-presentation';
import { StudysetActionKey } from '../studyset-action-key';
import { SubjectCardSyncStore } from '../subject-card-sync.store';

@Injectable({ providedIn: 'root' })
export class StudysetContextMenuModalService {
  private readonly modalController = inject(ModalController);
  private readonly translationService = inject(TranslationService);

  /** Answers with what was chosen, or nothing, as the menu starts to close. Takes the store of the card or page. */
  async showModal(studyset: Studyset, syncStore?: SubjectCardSyncStore): Promise<StudysetActionKey | undefined> {
    const modal = await createForOneTap(async () => {
      const { StudysetContextMenuComponent } = await import('./studyset-context-menu.component');
      return this.modalController.create({
        ...AutoHeightSheetOptions,
        component: StudysetContextMenuComponent,
        componentProps: { studyset, syncStore },
        htmlAttributes: { 'aria-label': this.translationService.get('GLOBAL.OPTIONS') },
      });
    });
    return presentForAnswer(modal);
  }
}
