import { CUSTOM_ELEMENTS_SCHEMA, Component, booleanAttribute, input } from '@angular/core';
import { defineCustomElement } from '@ionic/core/components/ion-searchbar.js';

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
  readonly placeholder = input('');
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly debounce = input<number>();
}
