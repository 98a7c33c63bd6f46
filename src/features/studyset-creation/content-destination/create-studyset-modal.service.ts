import { Injectable, inject } from '@angular/core';
import { TranslationService } from '@/core/i18n/translation.service';
import { Studyset } from '@/models/studyset';
import { ModalController, createForOneTap } from '@/ui/overlays/overlay-controllers';
import { presentForAnswer } from '@/ui/overlays/overlay-presentation';
import { StudysetCreationData } from '../public/studyset-creation.types';

interface CreateStudysetModal {
  readonly studysetCreationData: StudysetCreationData;
  readonly trackingSource?: string;
  readonly hideExamDate?: boolean;
}

/** Lets the user create a studyset for something, in a sheet. */
@Injectable({ providedIn: 'root' })
export class CreateStudysetModalService {
  private readonly modalController = inject(ModalController);
  private readonly translationService = inject(TranslationService);

  /** Answers with the new studyset when it is for an exam; everything else is done in the sheet. */
  async show(props: CreateStudysetModal): Promise<Studyset | undefined> {
    return presentForAnswer(await createForOneTap(() => this.createModal(props)));
  }

  private async createModal(props: CreateStudysetModal): Promise<HTMLIonModalElement> {
    const { CreateStudysetPageComponent } = await import('../create-studyset-page/create-studyset-page.component');
    return this.modalController.create({
      component: CreateStudysetPageComponent,
      componentProps: { ...props, isModal: true },
      breakpoints: [0, 1],
      initialBreakpoint: 1,
      // The framework's own is a button that screen readers read in English; the styles draw one
      handle: false,
      htmlAttributes: { 'aria-label': this.translationService.get('CREATE_SUBJECT_TAB.HEADING') },
    });
  }
}
