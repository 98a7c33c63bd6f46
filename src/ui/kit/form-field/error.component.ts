import { Component } from '@angular/core';

/** One error text below a form field. */
@Component({
  selector: 'ui-error',
  template: '<ng-content />',
  styleUrl: './message.css',
  styles: ':host { color: var(--clr-text-danger); }',
})
export class ErrorComponent {}
