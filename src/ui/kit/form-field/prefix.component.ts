import { Component } from '@angular/core';

/** What stands in a form field before its control. */
@Component({ selector: 'ui-prefix', template: '<ng-content />', styleUrl: './affix.css' })
export class PrefixComponent {}
