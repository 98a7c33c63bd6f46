import { Component } from '@angular/core';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';

/** Frames the steps that ask for a selection. Its header with the progress is still to be built. */
@Component({ selector: 'app-onboarding', imports: [IonRouterOutlet], template: '<ion-router-outlet />' })
export class OnboardingComponent {}
