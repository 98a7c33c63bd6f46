import { NgTemplateOutlet } from '@angular/common';
import { Component, ElementRef, inject, input, model } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { BottomSheetTemplateComponent } from '../sheet-template/bottom-sheet-template.component';

export interface SelectModalOption<Value = unknown> {
  readonly value: Value;
  readonly translationKey: string;
  /** Address of a picture before the label. */
  readonly img?: string;
  /** An icon of the screen framework; gives way to the picture. */
  readonly icon?: string;
  readonly isDisabled?: boolean;
  readonly cssClass?: string;
  readonly dataCy?: string;
}

/** The content of a sheet that offers a choice. Open it with SelectModalService. */
@Component({
  selector: 'app-select-modal',
  imports: [BottomSheetTemplateComponent, IonIcon, NgTemplateOutlet, TranslatePipe],
  templateUrl: './select-modal.component.html',
  styleUrls: ['./option-row.css', './select-modal.component.css'],
  host: {
    class: 'ion-content-scroll-host',
    '[attr.data-cy]': 'dataCy()',
    '[style.--select-modal-bottom-margin.px]': 'radioButtonBottomMargin()',
  },
})
export class SelectModalComponent {
  readonly dataCy = input<string>();
  readonly value = model<unknown>();
  readonly options = input<readonly SelectModalOption[]>([]);
  readonly titleTranslationKey = input<string>();
  readonly radioButtonBottomMargin = input(0);

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);

  protected choose(option: SelectModalOption): void {
    // Whoever asked acts on an answer: what is chosen already is none
    const answer = option.value === this.value() ? undefined : option;
    // Ticked while the sheet goes down
    this.value.set(option.value);
    this.close(answer);
  }

  protected close(answer?: SelectModalOption): void {
    void this.host.nativeElement.closest('ion-modal')?.dismiss(answer);
  }
}
