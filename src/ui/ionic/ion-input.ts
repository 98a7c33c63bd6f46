import { CUSTOM_ELEMENTS_SCHEMA, Component, input } from '@angular/core';
import { defineCustomElement } from '@ionic/core/components/ion-input.js';

defineCustomElement();

/** Ionic's text field. Its own class for Angular brings the forms package into the initial bundle. */
@Component({
  selector: 'ion-input',
  template: '',
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
  host: {
    '[type]': 'type()',
    '[value]': 'value()',
    '[placeholder]': 'placeholder()',
  },
})
export class IonInput {
  readonly type = input<string>();
  readonly value = input<string>();
  readonly placeholder = input('');
}
