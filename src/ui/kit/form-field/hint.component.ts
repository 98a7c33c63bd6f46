import { Component } from '@angular/core';

/** A hint below a form field; it makes room for an error text. */
@Component({
  selector: 'ui-hint',
  template: '<ng-content />',
  styleUrl: './message.css',
  styles: ':host { color: var(--clr-text-subtle); }',
})
export class HintComponent {}
