import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { IonSearchbar } from '@/ui/ionic/ion-searchbar';
import { OfflineDisclaimerComponent } from '@/ui/widgets/offline-disclaimer/offline-disclaimer.component';
import { TextbookSearchComponent } from '../textbook-search/textbook-search.component';
import { SearchPageStore } from './search-page.store';

@Component({
  selector: 'app-search-page',
  imports: [
    IonContent,
    IonHeader,
    IonSearchbar,
    IonToolbar,
    OfflineDisclaimerComponent,
    TextbookSearchComponent,
    TranslatePipe,
  ],
  templateUrl: './search-page.component.html',
})
export class SearchPageComponent {
  protected readonly searchPageStore = inject(SearchPageStore);
  protected readonly isOffline = toSignal(inject(AppStoreFacade).showOfflineDisclaimer$);

  protected onEnterPressed(event: Event): void {
    this.searchPageStore.setSearchText(this.searchPageStore.visibleSearchText());
    // Hides the keyboard
    (event.target as HTMLElement).blur();
  }

  protected onSearchbarCleared(): void {
    this.searchPageStore.setVisibleSearchText('');
    this.searchPageStore.setSearchText('');
  }
}
