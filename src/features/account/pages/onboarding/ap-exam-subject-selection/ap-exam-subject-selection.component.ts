import { Component } from '@angular/core';

/** Still to be built. */
@Component({ selector: 'app-ap-ap-exam-subject-selection', template: '' })
export class ApExamSubjectSelectionComponent {}
