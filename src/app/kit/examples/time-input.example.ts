/*
 * Shows the time input with a live value, a different icon, an accent background and disabled.
 * Only the first is tied to the signal: the time goes in by binding, and timeChange writes the new
 * one back, which the output prints.
 */
import { Component, signal } from '@angular/core';
import { TimeInputComponent } from '@/ui/widgets/date-time-input/time-input.component';
import { ExampleComponent } from '../example.component';

@Component({
  selector: 'app-time-input-example',
  imports: [ExampleComponent, TimeInputComponent],
  template: `
    <app-example name="Time input" usage='<app-time-input [time]="time()" (timeChange)="time.set($event)" />'>
      <app-time-input data-cy="time-input" [time]="time()" (timeChange)="time.set($event)" />
      <output data-cy="time-log">{{ time() }}</output>
      <app-time-input icon="app-icon-chevron-down" />
      <app-time-input accentBackground labelTranslationKey="STUDYPLAN.CREATE_EDIT.REMINDER_TIME_LABEL" time="07:00" />
      <app-time-input disabled time="18:00:00" />
    </app-example>
  `,
  styles: `
    app-time-input {
      justify-self: stretch;
    }
  `,
})
export class TimeInputExample {
  /**
   * Starts without leading zeros, unlike the fixed '07:00' and '18:00:00' in the template.
   */
  protected readonly time = signal('7:5');
}
