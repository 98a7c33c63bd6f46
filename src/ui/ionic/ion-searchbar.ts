import { CUSTOM_ELEMENTS_SCHEMA, Component, ElementRef, booleanAttribute, effect, inject, input } from '@angular/core';
import { defineCustomElement } from '@ionic/core/components/ion-searchbar.js';
import { TranslationService } from '@/core/i18n/translation.service';

defineCustomElement();

/** Ionic's search field. Its own class for Angular brings the forms package into the initial bundle. */
@Component({
  selector: 'ion-searchbar',
  template: '',
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
  host: {
    '[value]': 'value()',
    '[placeholder]': 'placeholder()',
    '[disabled]': 'disabled()',
    '[debounce]': 'debounce()',
  },
})
export class IonSearchbar {
  readonly value = input('');
  /** Also the field's name for screen readers. */
  readonly placeholder = input('');
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly debounce = input<number>();

  constructor() {
    const searchbar = inject<ElementRef<HTMLIonSearchbarElement>>(ElementRef).nativeElement;
    const translationService = inject(TranslationService);
    effect(() => void nameParts(searchbar, this.placeholder(), translationService.get('GLOBAL.CLEAR')));
  }
}

/** Ionic names them in English, whatever the language. */
async function nameParts(searchbar: HTMLIonSearchbarElement, field: string, clearButton: string): Promise<void> {
  (await searchbar.getInputElement()).ariaLabel = field;
  searchbar.querySelector('.searchbar-clear-button')!.ariaLabel = clearButton;
}
