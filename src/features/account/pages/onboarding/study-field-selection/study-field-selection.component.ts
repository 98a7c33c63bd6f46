import { Component } from '@angular/core';

/** Still to be built. */
@Component({ selector: 'app-study-field-selection', template: '' })
export class StudyFieldSelectionComponent {}
