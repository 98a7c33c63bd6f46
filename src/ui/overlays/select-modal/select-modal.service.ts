import { Injectable, inject } from '@angular/core';
import { TranslationService } from '@/core/i18n/translation.service';
import { ModalController } from '../overlay-controllers';
import { AutoHeightSheetOptions, presentForAnswer } from '../overlay-presentation';
import { SelectModalComponent, SelectModalOption } from './select-modal.component';

export interface BottomSheetSelection<Value> {
  readonly options: readonly SelectModalOption<Value>[];
  readonly selectedValue?: Value;
  readonly titleTranslationKey?: string;
  readonly dataCy?: string;
  /** In px. */
  readonly radioButtonBottomMargin?: number;
  readonly cssClass?: string;
}

/** Lets the user choose one of a few options, in a sheet with the current one ticked. */
@Injectable({ providedIn: 'root' })
export class SelectModalService {
  private readonly modalController = inject(ModalController);
  private readonly translationService = inject(TranslationService);

  /** Answers with the chosen option as the sheet starts to close; with nothing when the choice stays as it was. */
  async showBottomSheetSelection<Value>({
    selectedValue,
    cssClass = 'bottom-sheet-modal',
    ...props
  }: BottomSheetSelection<Value>): Promise<SelectModalOption<Value> | undefined> {
    const modal = await this.modalController.create({
      ...AutoHeightSheetOptions,
      cssClass,
      component: SelectModalComponent,
      componentProps: { ...props, value: selectedValue },
      htmlAttributes: { 'aria-label': this.translationService.get(props.titleTranslationKey ?? 'GLOBAL.OPTIONS') },
    });
    return presentForAnswer(modal);
  }
}
