import { Component } from '@angular/core';

/** Still to be built. */
@Component({ selector: 'app-school-type-selection', template: '' })
export class SchoolTypeSelectionComponent {}
