import { Component } from '@angular/core';

/** Still to be built. */
@Component({ selector: 'app-university-fullscreen-transition', template: '' })
export class UniversityFullscreenTransitionComponent {}
