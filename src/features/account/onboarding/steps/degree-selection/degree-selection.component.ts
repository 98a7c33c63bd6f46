/*
 * Asks for the degree and offers only those that the chosen country has. The tiles follow the
 * country in the selection, and an answer is reported and then stored.
 */
import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { distinctUntilChanged, map } from 'rxjs';
import { AnalyticsService } from '@/session/analytics.service';
import { Degree, getDegreesForCountry } from '@/models/degree';
import { DegreeOptions } from '@/models/degree-options';
import { TileQuestionComponent } from '../../tile-question/tile-question.component';
import { OnboardingStore } from '../../../public/onboarding.store';

/** The step that asks students for the degree they work towards. */
@Component({
  selector: 'app-degree-selection',
  imports: [TileQuestionComponent],
  template: `
    <div class="step-container">
      <app-tile-question
        headingTranslationKey="ONBOARDING.DEGREE.HEADING"
        [tiles]="degreeOptions()"
        (answered)="continue($event)"
      />
    </div>
  `,
  styles: `
    app-tile-question {
      --tile-question-max-columns: 2;
    }
  `,
})
export class DegreeSelectionComponent {
  private readonly onboardingStore = inject(OnboardingStore);
  private readonly analyticsService = inject(AnalyticsService);

  /**
   * Comparing the country alone keeps the tiles in place when the chosen degree is stored, while a
   * new country rebuilds them. A missing country is passed on as undefined.
   */
  protected readonly degreeOptions = toSignal(
    this.onboardingStore.userSelection$.pipe(
      map(({ countryId }) => countryId),
      distinctUntilChanged(),
      map((countryId) => {
        const degrees = getDegreesForCountry(countryId);
        // Filtering the options, not mapping the degrees, keeps the order of the tiles the same
        // for each country: options A, B, C and degrees [C, A] give A, C. A degree without an
        // option gets no tile.
        return DegreeOptions.filter(({ value }) => degrees.includes(value));
      }),
    ),
  );

  protected continue(degree: Degree): void {
    this.analyticsService.trackEvent({ action: 'onboarding_select_degree', properties: { degree } });
    // The course list compares this degree by identity, so a different one makes it load again.
    this.onboardingStore.patchUserSelectionAndContinue({ degree });
  }
}
