import { Component } from '@angular/core';
import { TransitionComponent } from '../transition/transition.component';

/** Before the questions about the university. */
@Component({
  selector: 'app-university-fullscreen-transition',
  imports: [TransitionComponent],
  template: `
    <app-transition textKey="ONBOARDING.TRANSITION.UNIVERSITY" continueEvent="onboarding_university_transition" />
  `,
})
export class UniversityFullscreenTransitionComponent {}
