/*
 * Puts the list of countries into a bottom sheet and reports the outcome by dismissing the modal
 * around it. The close button and a choice in the list both end in close(), the one without a
 * country, the other with it.
 */
import { Component, ElementRef, inject, input } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { Country } from '@/models/country';
import { BottomSheetTemplateComponent } from '@/ui/overlays/sheet-template/bottom-sheet-template.component';
import { CountrySelectionComponent } from './country-selection.component';

/** The content of the modal that offers all countries. Open it with CountrySelectionModalService. */
@Component({
  selector: 'app-country-selection-modal',
  imports: [BottomSheetTemplateComponent, CountrySelectionComponent, TranslatePipe],
  template: `
    <app-bottom-sheet-template (closeButtonClicked)="close()">
      <ng-container slot="header-title">{{ 'COUNTRY_SELECTION.TITLE' | translate }}</ng-container>
      <app-country-selection
        class="sheet-rows"
        slot="content"
        [selectedCountry]="selectedCountry()"
        (countrySelected)="close($event)"
      />
    </app-bottom-sheet-template>
  `,
})
export class CountrySelectionModalComponent {
  readonly selectedCountry = input<Country>();

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);

  protected close(country?: Country): void {
    // The modal is found by climbing up from this element; outside of one, nothing happens.
    // Dismissing without a country is how the opener learns that none was chosen.
    void this.host.nativeElement.closest('ion-modal')?.dismiss(country);
  }
}
