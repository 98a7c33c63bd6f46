/*
 * Shows three selection lists: a single choice bound to a form control, a grid of tiles that
 * reports through events, and a multiple choice of weekdays made from plain buttons. The outputs
 * below the last two lists print what came out of them. The tiles have no control behind them, so
 * two counters are their only record here.
 */
import { Component, signal } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { ListOptionComponent } from '@/ui/kit/selection-list/list-option.component';
import { ListOptionDirective } from '@/ui/kit/selection-list/list-option.directive';
import { SelectionListComponent } from '@/ui/kit/selection-list/selection-list.component';
import { ExampleComponent } from '../example.component';

@Component({
  selector: 'app-selection-list-example',
  imports: [ExampleComponent, ListOptionComponent, ListOptionDirective, ReactiveFormsModule, SelectionListComponent],
  template: `
    <app-example
      name="Selection list"
      usage='<ui-selection-list [formControl]="level"><ui-list-option check [value]="1">…'
    >
      <ui-selection-list aria-label="One of several" data-cy="single-list" [formControl]="subject">
        <ui-list-option check value="biology">Biology</ui-list-option>
        <ui-list-option check value="history">History</ui-list-option>
        <ui-list-option check value="statistics">
          Wahrscheinlichkeitsverteilungen und Hypothesentests für Fortgeschrittene
        </ui-list-option>
        <ui-list-option check disabled value="latin">Disabled</ui-list-option>
      </ui-selection-list>

      <ui-selection-list
        type="grid"
        aria-label="Tiles that act at once"
        data-cy="tile-list"
        (selected)="selections.set(selections() + 1)"
      >
        @for (group of ['Pupil', 'Student', 'Teacher']; track group) {
          <ui-list-option selectionTimeout [value]="group" (selectedChange)="taps.set(taps() + 1)">
            {{ group }}
          </ui-list-option>
        }
      </ui-selection-list>
      <output data-cy="tile-log">{{ taps() }} taps, {{ selections() }} selections</output>

      <ui-selection-list
        class="weekdays"
        multiple
        aria-label="Several"
        data-cy="multiple-list"
        [formControl]="weekdays"
      >
        @for (weekday of ['M', 'T', 'W', 'T', 'F', 'S', 'S']; track $index) {
          <button type="button" uiListOption [value]="$index + 1">{{ weekday }}</button>
        }
      </ui-selection-list>
      <output data-cy="weekdays">{{ weekdays.value }}</output>
    </app-example>
  `,
  styles: `
    .weekdays {
      --gap: var(--spacer-xs);
      grid-template-columns: repeat(7, minmax(0, var(--tap-size)));
    }
    .weekdays button {
      aspect-ratio: 1;
      padding: 0;
      border: 1px solid var(--clr-border-bold);
      border-radius: var(--border-radius-max);
      background: none;
      color: inherit;
      font: inherit;
    }
    .weekdays button[selected] {
      border-color: transparent;
      background: var(--clr-background-active-bold);
      color: var(--clr-text-inverse-stable);
    }
  `,
})
export class SelectionListExample {
  /**
   * Preselects an option by its value, so it has to match one of the value attributes in the
   * template.
   */
  protected readonly subject = new FormControl('history');
  /**
   * An array, because this list allows several choices. The values are $index + 1, so they run
   * from 1 to 7, and 7 preselects the last S. The buttons are tracked by position since the
   * letters T and S occur twice. With 1 and 7 chosen in that order the output prints "1,7".
   */
  protected readonly weekdays = new FormControl([7]);
  /**
   * Raised by selectedChange of a single tile, whereas selections is raised by the selected event
   * of the whole list. Kept apart, they show in the log whether both events come equally often.
   */
  protected readonly taps = signal(0);
  protected readonly selections = signal(0);
}
