import { Component } from '@angular/core';
import { TransitionComponent } from '../transition/transition.component';

/** Between the subjects of the AP exams and all others. */
@Component({
  selector: 'app-fullscreen-transition-subjects',
  imports: [TransitionComponent],
  template: `
    <app-transition textKey="ONBOARDING.TRANSITION.SUBJECTS" continueEvent="onboarding_subjects_transition" />
  `,
})
export class FullscreenTransitionSubjectsComponent {}
