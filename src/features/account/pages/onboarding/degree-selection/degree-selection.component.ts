/*
 * Offers the degrees of the chosen country and hands the picked one to the onboarding store. The
 * country comes out of the store's user selection, and the list follows whenever another country
 * is set there. A pick goes back into the same store, which also moves the onboarding on, so this
 * component does no navigation itself.
 */
import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { distinctUntilChanged, map } from 'rxjs';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { AnalyticsService } from '@/core/user-aware/analytics.service';
import { Degree, getDegreesForCountry } from '@/data/models/degree';
import { DegreeOptions } from '@/data/models/degree-options';
import { ColoredIconLabelComponent } from '@/ui/kit/colored-icon-label/colored-icon-label.component';
import { ListOptionComponent } from '@/ui/kit/selection-list/list-option.component';
import { SelectionListComponent } from '@/ui/kit/selection-list/selection-list.component';
import { OnboardingStore } from '../../../public/onboarding.store';

/** The step that asks students for the degree they work towards. */
@Component({
  selector: 'app-degree-selection',
  imports: [ColoredIconLabelComponent, ListOptionComponent, SelectionListComponent, TranslatePipe],
  templateUrl: './degree-selection.component.html',
  styles: `
    ui-selection-list {
      --max-columns: 2;
    }
  `,
})
export class DegreeSelectionComponent {
  private readonly onboardingStore = inject(OnboardingStore);
  private readonly analyticsService = inject(AnalyticsService);

  /**
   * Undefined until the store emits its first selection. Comparing the country alone keeps the
   * list from being rebuilt when another part of the selection changes, such as the degree that
   * continue() patches in.
   */
  protected readonly degreeOptions = toSignal(
    this.onboardingStore.userSelection$.pipe(
      map(({ countryId }) => countryId),
      distinctUntilChanged(),
      map((countryId) => {
        const degrees = getDegreesForCountry(countryId);
        // Filtering the options, not mapping the degrees, keeps the order of DegreeOptions for
        // every country and drops degrees without an option.
        return DegreeOptions.filter(({ value }) => degrees.includes(value));
      }),
    ),
  );

  protected continue(degree: Degree): void {
    this.analyticsService.trackEvent({ action: 'onboarding_select_degree', properties: { degree } });
    this.onboardingStore.patchUserSelectionAndContinue({ degree });
  }
}
