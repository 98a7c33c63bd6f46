import { CUSTOM_ELEMENTS_SCHEMA, Component, ElementRef, inject, input } from '@angular/core';
import { defineCustomElement } from '@ionic/core/components/ion-datetime.js';
import { ButtonComponent } from '@/ui/kit/button/button.component';

defineCustomElement();

/** Ionic's calendar and its wheels. Its own class for Angular brings the forms package into the initial bundle. */
@Component({
  selector: 'ion-datetime',
  imports: [ButtonComponent],
  template: `
    <div slot="buttons">
      <button secondary type="button" uiButton (click)="picker.cancel(true)">{{ cancelText() }}</button>
      <button type="button" uiButton (click)="picker.confirm(true)">{{ doneText() }}</button>
    </div>
  `,
  styles: `
    div {
      display: grid;
      grid-template-columns: 1fr 1fr;
      gap: var(--spacer-sm);
      width: 100%;
    }
  `,
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
  host: {
    size: 'cover',
    '[presentation]': 'presentation()',
    '[value]': 'value()',
    '[min]': 'min()',
    '[yearValues]': 'yearValues()',
    '[minuteValues]': 'minuteValues()',
    '[locale]': 'locale()',
    // Monday, as in the app's own calendar
    'first-day-of-week': '1',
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

  protected readonly picker = inject<ElementRef<HTMLIonDatetimeElement>>(ElementRef).nativeElement;
}
