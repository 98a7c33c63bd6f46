/*
 * Offers its template the maintenance info of the store as a signal, and leaves navigation to
 * others.
 */
import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { LocaleDateStringPipe } from '@/core/util/locale-date-string.pipe';

/** Stands in place of the whole app while its servers are being worked on. */
@Component({
  selector: 'app-system-maintenance-page',
  imports: [IonContent, LocaleDateStringPipe, TranslatePipe],
  templateUrl: './system-maintenance-page.component.html',
  styleUrl: './system-maintenance-page.component.css',
})
export class SystemMaintenancePageComponent {
  /**
   * With `requireSync` the value is there from the first rendering; a stream that did not emit on
   * subscription would make the creation of the component throw.
   */
  protected readonly info = toSignal(inject(AppStoreFacade).systemMaintenanceInfo$, { requireSync: true });
}
