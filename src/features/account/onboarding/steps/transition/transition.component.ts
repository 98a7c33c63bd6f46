/*
 * Shows a text and a button, both configured by the parent through inputs, and lets the user go on
 * or back through the onboarding store. The continue button reports the parent's event first and
 * then advances; going back reports nothing here.
 */
import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { AnalyticsService } from '@/session/analytics.service';
import { FullscreenComponent } from '@/ui/widgets/fullscreen/fullscreen.component';
import { LoadingButtonComponent } from '../../loading-button/loading-button.component';
import { OnboardingStore } from '../../../public/onboarding.store';

/** A pause between two groups of questions that says what comes next. */
@Component({
  selector: 'app-transition',
  imports: [FullscreenComponent, LoadingButtonComponent, TranslatePipe],
  template: `
    <app-fullscreen
      canGoBack
      headerImageSource="assets/illustrations/svgs/onboarding-selectnon-AP-subjects.svg"
      [hasSubtitle]="false"
      (back)="onboardingStore.back()"
    >
      <span title>{{ 'ONBOARDING.TRANSITION.HEADING' | translate }}</span>
      <p content>{{ textKey() | translate }}</p>
      <app-loading-button footer (click)="continue()">{{ 'GLOBAL.CONTINUE' | translate }}</app-loading-button>
    </app-fullscreen>
  `,
  styles: `
    app-fullscreen {
      --title-margin-top: 7vh;
      --title-margin-bottom: 5vh;
    }
  `,
})
export class TransitionComponent {
  /**
   * A translation key, not the text itself: the template translates it. The university transition
   * passes 'ONBOARDING.TRANSITION.UNIVERSITY'.
   */
  readonly textKey = input.required<string>();
  /** Name of the event that tells of the tap on the button. */
  readonly continueEvent = input.required<string>();

  protected readonly onboardingStore = inject(OnboardingStore);
  private readonly analyticsService = inject(AnalyticsService);

  /**
   * The event name is read at the tap, so each transition is told apart in analytics by its own
   * name.
   */
  protected continue(): void {
    this.analyticsService.trackEvent({ action: this.continueEvent() });
    this.onboardingStore.next();
  }
}
