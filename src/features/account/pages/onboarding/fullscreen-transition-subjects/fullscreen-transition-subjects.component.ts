import { Component } from '@angular/core';

/** Still to be built. */
@Component({ selector: 'app-fullscreen-transition-subjects', template: '' })
export class FullscreenTransitionSubjectsComponent {}
