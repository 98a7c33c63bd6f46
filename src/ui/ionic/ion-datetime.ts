import { CUSTOM_ELEMENTS_SCHEMA, Component, input } from '@angular/core';
import { defineCustomElement } from '@ionic/core/components/ion-datetime.js';

defineCustomElement();

/** Ionic's calendar and its wheels. Its own class for Angular brings the forms package into the initial bundle. */
@Component({
  selector: 'ion-datetime',
  template: '',
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
  host: {
    size: 'cover',
    'show-default-buttons': 'true',
    '[presentation]': 'presentation()',
    '[value]': 'value()',
    '[min]': 'min()',
    '[yearValues]': 'yearValues()',
    '[minuteValues]': 'minuteValues()',
    '[locale]': 'locale()',
    // Monday, as in the app's own calendar
    'first-day-of-week': '1',
    '[cancelText]': 'cancelText()',
    '[doneText]': 'doneText()',
  },
})
export class IonDatetime {
  readonly presentation = input.required<'date' | 'time'>();
  /** Days and times as they read on the wall, such as "2025-05-07T20:15:00". */
  readonly value = input<string | null>();
  readonly min = input<string>();
  readonly yearValues = input<number[]>();
  readonly minuteValues = input<number[]>();
  readonly locale = input.required<string>();
  readonly cancelText = input.required<string>();
  readonly doneText = input.required<string>();
}
