/*
 * Shows the branded greeting with a single button that advances the onboarding store. It collects
 * no answer and sends no event of its own.
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { FullscreenComponent } from '@/ui/widgets/fullscreen/fullscreen.component';
import { LoadingButtonComponent } from '../../loading-button/loading-button.component';
import { OnboardingStore } from '../../../public/onboarding.store';

/** The first thing that a newcomer sees after the sign-up. */
@Component({
  selector: 'app-welcome',
  imports: [FullscreenComponent, LoadingButtonComponent, TranslatePipe],
  template: `
    <app-fullscreen isBranded headerImageSource="assets/illustrations/svgs/welcome.svg">
      <span title>{{ 'GLOBAL.WELCOME_TO_QUILLORA' | translate }}</span>
      <span subtitle>{{ 'ONBOARDING.WELCOME_HEADING' | translate }}</span>
      <p content>{{ 'ONBOARDING.WELCOME_TEXT' | translate }}</p>
      <app-loading-button footer (click)="getStarted()">{{ 'ONBOARDING.GET_STARTED' | translate }}</app-loading-button>
    </app-fullscreen>
  `,
})
export class WelcomeComponent {
  private readonly onboardingStore = inject(OnboardingStore);

  /**
   * The only way on from here. The template sets no canGoBack and listens to no back event, in
   * contrast to the transitions between the questions.
   */
  protected getStarted(): void {
    this.onboardingStore.next();
  }
}
