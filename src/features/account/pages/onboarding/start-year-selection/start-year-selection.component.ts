import { Component } from '@angular/core';

/** Still to be built. */
@Component({ selector: 'app-start-year-selection', template: '' })
export class StartYearSelectionComponent {}
