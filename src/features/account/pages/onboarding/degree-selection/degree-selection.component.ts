import { Component } from '@angular/core';

/** Still to be built. */
@Component({ selector: 'app-degree-selection', template: '' })
export class DegreeSelectionComponent {}
