import { Component, input } from '@angular/core';
import { LocalizedPropertyPipe } from '@/core/i18n/localized-property.pipe';
import { Country } from '@/data/models/country';
import { SelectButtonComponent } from '@/ui/widgets/select-button/select-button.component';

/** Shows the chosen country. Listen for `click` to offer others. */
@Component({
  selector: 'app-country-select-button',
  imports: [LocalizedPropertyPipe, SelectButtonComponent],
  template: `<app-select-button [text]="country() | localizedProperty: 'name'" [img]="country()?.logo" />`,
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
