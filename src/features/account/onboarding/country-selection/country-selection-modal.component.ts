import { Component, ElementRef, inject, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Country } from '@/models/country';
import { CountrySelectionComponent } from './country-selection.component';

/** The content of the modal that offers all countries. Open it with CountrySelectionModalService. */
@Component({
  selector: 'app-country-selection-modal',
  imports: [CountrySelectionComponent, IonContent],
  template: `
    <ion-content [scrollY]="false">
      <app-country-selection [selectedCountry]="selectedCountry()" (countrySelected)="choose($event)" />
    </ion-content>
  `,
  // The list has its own height, and the search field is at the top
  styles: 'ion-content { --keyboard-offset: 0px !important }',
})
export class CountrySelectionModalComponent {
  readonly selectedCountry = input<Country>();

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);

  protected choose(country: Country): void {
    void this.host.nativeElement.closest('ion-modal')?.dismiss(country);
  }
}
