import { Component } from '@angular/core';

/** Still to be built. */
@Component({ selector: 'app-onboarding-completed', template: '' })
export class OnboardingCompletedComponent {}
