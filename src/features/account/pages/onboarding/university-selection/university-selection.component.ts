import { Component } from '@angular/core';

/** Still to be built. */
@Component({ selector: 'app-university-selection', template: '' })
export class UniversitySelectionComponent {}
