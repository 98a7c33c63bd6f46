import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@/core/i18n/translate.pipe';

/** Stands in place of the whole app while its servers are being worked on. */
@Component({
  selector: 'app-system-maintenance-page',
  imports: [IonContent, TranslatePipe],
  template: `
    <ion-content>
      <div class="empty-page">
        <h1>{{ 'SYSTEM_MAINTENANCE.PLANNED_MAINTENANCE' | translate }}</h1>
      </div>
    </ion-content>
  `,
})
export class SystemMaintenancePageComponent {}
