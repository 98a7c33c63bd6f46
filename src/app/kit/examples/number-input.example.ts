/*
 * Shows the number input in four setups: bounded with a log of its changes, buttons only, typing
 * only, and steps of one half.
 */
import { Component, signal } from '@angular/core';
import { NumberInputComponent } from '@/ui/widgets/number-input/number-input.component';
import { ExampleComponent } from '../example.component';

@Component({
  selector: 'app-number-input-example',
  imports: [ExampleComponent, NumberInputComponent],
  template: `
    <app-example
      name="Number input"
      usage='<app-number-input ariaLabel="Cards" [min]="5" [max]="20" [(value)]="count" />'
    >
      <app-number-input
        ariaLabel="Flashcards per cycle"
        data-cy="number-input"
        [min]="5"
        [max]="20"
        [value]="count()"
        (valueChange)="count.set($event); changes.set([...changes(), $event])"
      />
      <output data-cy="number-log">{{ changes().join(', ') }}</output>
      <app-number-input ariaLabel="Only to step through" [allowManualInput]="false" [showMax]="false" [value]="1" />
      <app-number-input ariaLabel="Only to type" [max]="128" [showButtons]="false" [value]="12" />
      <app-number-input ariaLabel="In halves" [step]="0.5" [showMax]="false" [(value)]="half" />
    </app-example>
  `,
})
export class NumberInputExample {
  /**
   * Bound as value and valueChange separately, not in the two-way form, because the handler also
   * has to log the number. 15 lies within the bounds 5 and 20.
   */
  protected readonly count = signal(15);
  protected readonly half = signal(1.5);
  /**
   * Replaced by a new array on each change, so the signal notifies. After 16 and 17 the output
   * reads "16, 17".
   */
  protected readonly changes = signal<readonly number[]>([]);
}
