import { Component } from '@angular/core';

/** What stands in a form field after its control. */
@Component({ selector: 'ui-suffix', template: '<ng-content />', styleUrl: './affix.css' })
export class SuffixComponent {}
