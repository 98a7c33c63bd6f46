import { Component } from '@angular/core';

/** Still to be built. */
@Component({ selector: 'app-subject-selection', template: '' })
export class SubjectSelectionComponent {}
