/*
 * The swipe select writes the year under the user's finger to a signal and reads it back as its
 * active slide. The button then sends that year to analytics and to the onboarding store, which
 * saves it and moves on. No request is made here, as the years are computed once when the
 * component is created.
 */
import { Component, inject, signal } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { AnalyticsService } from '@/session/analytics.service';
import { getYearValues } from '@/core/util/dates';
import { LoadingButtonComponent } from '../../loading-button/loading-button.component';
import { SwipeSelectComponent } from '../../swipe-select/swipe-select.component';
import { OnboardingStore } from '../../../public/onboarding.store';

/** The step that asks students in which year they began. */
@Component({
  selector: 'app-start-year-selection',
  imports: [LoadingButtonComponent, SwipeSelectComponent, TranslatePipe],
  template: `
    <div class="step-container has-button">
      <div class="centered-scroll-wrapper">
        <h1>{{ 'ONBOARDING.STARTING_YEAR.HEADING' | translate }}</h1>
        <app-swipe-select
          [label]="'ONBOARDING.STARTING_YEAR.HEADING' | translate"
          [slides]="years"
          [activeSlide]="startYear()"
          (activeSlideChange)="startYear.set($event)"
        />
      </div>
      <app-loading-button (click)="continue()">{{ 'GLOBAL.CONTINUE' | translate }}</app-loading-button>
    </div>
  `,
  styles: `
    app-swipe-select {
      margin-block: auto;
    }
  `,
})
export class StartYearSelectionComponent {
  /** The newest first. */
  protected readonly years = getYearValues({ yearsIntoPast: 9, yearsIntoFuture: 0 }).reverse();
  /**
   * Undefined until the swipe select reports a slide; no year is preset here.
   */
  protected readonly startYear = signal<number | undefined>(undefined);

  private readonly onboardingStore = inject(OnboardingStore);
  private readonly analyticsService = inject(AnalyticsService);

  /**
   * The year is read once, so the tracked value and the stored one are the same even if the slide
   * changes meanwhile.
   */
  protected continue(): void {
    const startYear = this.startYear();
    this.analyticsService.trackEvent({ action: 'onboarding_select_start_year', properties: { startYear } });
    this.onboardingStore.patchUserSelectionAndContinue({ startYear });
  }
}
