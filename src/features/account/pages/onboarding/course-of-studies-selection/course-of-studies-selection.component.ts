import { Component } from '@angular/core';

/** Still to be built. */
@Component({ selector: 'app-course-of-studies-selection', template: '' })
export class CourseOfStudiesSelectionComponent {}
