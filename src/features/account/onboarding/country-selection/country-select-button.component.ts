import { Component, input } from '@angular/core';
import { LocalizedPropertyPipe } from '@/core/i18n/localized-property.pipe';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { Country } from '@/models/country';
import { SelectButtonComponent } from '@/ui/widgets/select-button/select-button.component';

/** Shows the chosen country, or what to do while there is none. Listen for `click` to offer others. */
@Component({
  selector: 'app-country-select-button',
  imports: [LocalizedPropertyPipe, SelectButtonComponent, TranslatePipe],
  template: `
    <app-select-button
      [text]="(country() | localizedProperty: 'name') || ('COUNTRY_SELECTION.COUNTRY_SEARCH_PLACEHOLDER' | translate)"
      [img]="country()?.logo"
    />
  `,
  styles: `
    :host {
      display: block;
    }
    app-select-button {
      width: 100%;
    }
  `,
})
export class CountrySelectButtonComponent {
  readonly country = input<Country>();
}
