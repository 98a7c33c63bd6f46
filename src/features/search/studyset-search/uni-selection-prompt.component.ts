/*
 * Shows a heading, a short text and a button that takes students to the update of their profile.
 * The click is tracked first, then the onboarding store takes over; the component keeps no state
 * and does not learn the outcome. It has no condition of its own: showUniSelection in
 * StudysetSearchStore holds the rule for when it is wanted.
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { OnboardingStore } from '@/features/account/public/onboarding.store';
import { OnboardingType } from '@/features/account/public/onboarding-type';
import { AnalyticsService } from '@/session/analytics.service';
import { ButtonComponent } from '@/ui/kit/button/button.component';

/** Asks students for their university, by which the search finds more that suits them. */
@Component({
  selector: 'app-uni-selection-prompt',
  imports: [ButtonComponent, TranslatePipe],
  template: `
    <h2>{{ 'SUBJECT_SEARCH.SELECT_UNI_HEADING' | translate }}</h2>
    <p>{{ 'SUBJECT_SEARCH.SELECT_UNI_TEXT' | translate }}</p>
    <button type="button" uiButton (click)="selectUniversity()">
      {{ 'SUBJECT_SEARCH.SELECT_UNI_BUTTON' | translate }}
    </button>
  `,
  styles: `
    :host {
      display: grid;
      justify-items: center;
      gap: var(--spacer-sm);
      padding: var(--spacer-lg) var(--spacer-md);
      text-align: center;
    }
    h2 {
      font-size: var(--font-size-lg);
    }
    p {
      color: var(--clr-text-subtle);
      text-wrap: balance;
    }
    button {
      margin-top: var(--spacer-sm);
    }
  `,
})
export class UniSelectionPromptComponent {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly onboardingStore = inject(OnboardingStore);

  protected selectUniversity(): void {
    // Sent before the onboarding starts, so it counts the click even if the user breaks off later.
    this.analyticsService.trackEvent({ action: 'subject_search_click_uni_selection' });
    this.onboardingStore.startOnboarding(OnboardingType.PROFILE_UPDATE, 'on_demand');
  }
}
