import { Component } from '@angular/core';

/** Still to be built. */
@Component({ selector: 'app-exam-selection', template: '' })
export class ExamSelectionComponent {}
