import { Component } from '@angular/core';
import { of } from 'rxjs';
import { OfflineDisclaimerComponent } from '@/ui/widgets/offline-disclaimer/offline-disclaimer.component';
import { SyncInfoBaseService } from '@/ui/widgets/offline-disclaimer/sync-info-base.service';
import { ExampleComponent } from '../example.component';

/** As on a device that holds a studyset. */
@Component({
  selector: 'app-synchronized-device',
  imports: [OfflineDisclaimerComponent],
  template: '<app-offline-disclaimer />',
  providers: [
    {
      provide: SyncInfoBaseService,
      useValue: { hasSynchronizedStudysets$: of(true), isSynchronized: async () => true },
    },
  ],
})
class SynchronizedDeviceComponent {}

/**
 * The wrapper's provider reaches only its own view, so the first disclaimer is untouched by it.
 * The stub has just two members; a disclaimer that used a third would find it undefined.
 */
@Component({
  selector: 'app-offline-disclaimer-example',
  imports: [ExampleComponent, OfflineDisclaimerComponent, SynchronizedDeviceComponent],
  template: `
    <app-example name="Offline disclaimer" usage='<app-offline-disclaimer [studysetId]="studysetId()" />'>
      <app-offline-disclaimer />
      <app-synchronized-device />
    </app-example>
  `,
})
export class OfflineDisclaimerExample {}
