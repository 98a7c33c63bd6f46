/*
 * Shows one date input that can be edited and cleared, with its value printed beside it, and one
 * with a fixed date that cannot be cleared.
 */
import { Component, signal } from '@angular/core';
import { DateInputComponent } from '@/ui/widgets/date-time-input/date-input.component';
import { ExampleComponent } from '../example.component';

@Component({
  selector: 'app-date-input-example',
  imports: [DateInputComponent, ExampleComponent],
  template: `
    <app-example
      name="Date input"
      usage='<app-date-input minDate="today" [date]="examDate()" (dateChange)="examDate.set($event)" />'
    >
      <app-date-input
        minDate="today"
        placeholderTranslationKey="GLOBAL.CHOOSE_DATE"
        data-cy="date-input"
        [date]="date()"
        (dateChange)="date.set($event)"
        (dateClear)="date.set('')"
      />
      <output data-cy="date-log">{{ date() }}</output>
      <app-date-input date="2025-09-30" data-cy="fixed-date-input" [canClear]="false" />
    </app-example>
  `,
  styles: `
    app-date-input {
      justify-self: stretch;
    }
  `,
})
export class DateInputExample {
  /**
   * The input does not keep the date for itself: dateChange writes it here and the binding passes
   * it back. Clearing restores the value the signal starts with.
   */
  protected readonly date = signal('');
}
