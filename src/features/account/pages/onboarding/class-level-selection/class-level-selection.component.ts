import { Component } from '@angular/core';

/** Still to be built. */
@Component({ selector: 'app-class-level-selection', template: '' })
export class ClassLevelSelectionComponent {}
