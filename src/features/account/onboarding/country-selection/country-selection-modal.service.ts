import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { TranslationService } from '@/core/i18n/translation.service';
import { Country } from '@/models/country';
import { ModalController } from '@/ui/overlays/overlay-controllers';
import { presentModalAsObservable } from '@/ui/overlays/overlay-presentation';
import { CountrySelectionModalComponent } from './country-selection-modal.component';

/** Lets the user choose a country. */
@Injectable({ providedIn: 'root' })
export class CountrySelectionModalService {
  private readonly modalController = inject(ModalController);
  private readonly translationService = inject(TranslationService);

  /** Opens the list at each subscription; emits the chosen country, or nothing when it was closed without a choice. */
  show(selectedCountry?: Country): Observable<Country | undefined> {
    return presentModalAsObservable<Country>(() =>
      this.modalController.create({
        component: CountrySelectionModalComponent,
        componentProps: { selectedCountry },
        cssClass: 'move-up-modal',
        htmlAttributes: { 'aria-label': this.translationService.get('COUNTRY_SELECTION.TITLE') },
      }),
    );
  }
}
