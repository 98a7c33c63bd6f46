/*
 * Wraps the shared user group question with a button that opens the country selection. The country
 * signal is bound both ways to the question, so a preselection there appears on the button and a
 * choice made here reaches the question. Alerts that the question requests are shown as dialogs.
 */
import { Component, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filterDefined } from '@/core/util/stream-operators';
import { AnalyticsService } from '@/session/analytics.service';
import { Country } from '@/models/country';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { CountrySelectButtonComponent } from '../../country-selection/country-select-button.component';
import { CountrySelectionModalService } from '../../country-selection/country-selection-modal.service';
import { UserGroupSelectionSharedComponent } from './user-group-selection-shared.component';

/** The step that asks where the user learns, and in which country. */
@Component({
  selector: 'app-user-group-selection',
  imports: [CountrySelectButtonComponent, UserGroupSelectionSharedComponent],
  template: `
    <app-user-group-selection-shared [(country)]="country" (alertMessageRequest)="showAlert($event)">
      <app-country-select-button [country]="country()" (click)="openCountrySelectionModal()" />
    </app-user-group-selection-shared>
  `,
})
export class UserGroupSelectionComponent {
  protected readonly country = signal<Country | undefined>(undefined);

  private readonly countrySelectionModalService = inject(CountrySelectionModalService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly analyticsService = inject(AnalyticsService);
  /**
   * Needed because the modal is opened by a tap, outside the injection context in which
   * takeUntilDestroyed could find it by itself.
   */
  private readonly destroyRef = inject(DestroyRef);

  protected showAlert(textKey: string): void {
    void this.customDialogService.showAlertMessage(textKey);
  }

  /**
   * The modal starts from the current country. An undefined result is filtered out, so the earlier
   * country stays and no event is sent.
   */
  protected openCountrySelectionModal(): void {
    this.countrySelectionModalService
      .show(this.country())
      .pipe(filterDefined(), takeUntilDestroyed(this.destroyRef))
      .subscribe((country) => {
        this.analyticsService.trackEvent({
          action: 'onboarding_select_country',
          properties: { countryId: country.id, name: country.nameLocalized['en'] },
        });
        // If the question is still loading its lists, this choice makes it skip its preselection.
        this.country.set(country);
      });
  }
}
