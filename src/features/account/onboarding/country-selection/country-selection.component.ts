/*
 * Fetches the countries once, when the component is created, and keeps them sorted for a list that
 * renders just the rows around the visible part. The constructor starts the request and shows that
 * something is loading, until success, failure or the end of the component takes that away.
 * Success fills allCountries; failure sets a flag and shows an alert, without another try. The
 * search text has its own signal, so the full list stays at hand while people type.
 */
import { CdkFixedSizeVirtualScroll, CdkVirtualForOf, CdkVirtualScrollViewport } from '@angular/cdk/scrolling';
import { Component, inject, input, output, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { finalize, take } from 'rxjs';
import { LocalizedPropertyName } from '@/core/i18n/localized-property';
import { LocalizedPropertyPipe } from '@/core/i18n/localized-property.pipe';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { TranslationService } from '@/core/i18n/translation.service';
import { PlatformService } from '@/core/platform/platform.service';
import { trackById } from '@/core/util/lists';
import { CountryService } from '@/data/api/countries/country.service';
import { Country } from '@/models/country';
import { IonSearchbar } from '@/ui/ionic/ion-searchbar';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { HideKeyboardOnSearchDirective } from '@/ui/widgets/hide-keyboard-on-search.directive';
import { LocalizedFilterPipe } from './localized-filter.pipe';

/** All countries in alphabetical order, with a search field. */
@Component({
  selector: 'app-country-selection',
  imports: [
    CdkFixedSizeVirtualScroll,
    CdkVirtualForOf,
    CdkVirtualScrollViewport,
    HideKeyboardOnSearchDirective,
    IonSearchbar,
    LocalizedFilterPipe,
    LocalizedPropertyPipe,
    TranslatePipe,
  ],
  templateUrl: './country-selection.component.html',
  styleUrls: ['../../../../ui/overlays/select-modal/option-row.css', './country-selection.component.css'],
  host: { '[style.--row-height.px]': 'rowHeight' },
})
export class CountrySelectionComponent {
  readonly selectedCountry = input<Country>();
  readonly countrySelected = output<Country>();

  protected readonly allCountries = signal<readonly Country[]>([]);
  protected readonly filterValue = signal('');
  protected readonly errorFetchingCountries = signal(false);
  /** In pixels: the list computes from it which rows are in view. */
  protected readonly rowHeight = inject(PlatformService).isTablet ? 58.8 : 45.5;
  protected readonly trackById = trackById;

  constructor() {
    const loadingService = inject(LoadingService);
    const translationService = inject(TranslationService);
    const customDialogService = inject(CustomDialogService);
    // Has to come before the request: an answer that is there at once would run hideLoading()
    // during subscribe(), and a later showLoading() would have nothing to end it.
    loadingService.showLoading();
    inject(CountryService)
      .getAllCountries()
      .pipe(
        take(1),
        takeUntilDestroyed(),
        // Also when the list is closed before the answer
        finalize(() => loadingService.hideLoading()),
      )
      .subscribe({
        // Sorted once, by the names in the language of this moment; a later change of language
        // does not sort again.
        next: (countries) =>
          this.allCountries.set(translationService.sortListByLocalizedProperty(countries, LocalizedPropertyName.NAME)),
        error: () => {
          // allCountries is empty both before the answer and after a failure, and this flag tells
          // the two apart.
          this.errorFetchingCountries.set(true);
          void customDialogService.showAlertMessage('ERROR.ERROR_COUNTRIES_GET');
        },
      });
  }
}
