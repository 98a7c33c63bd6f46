/*
 * Gives the rest of the app the push registration of this device as streams, and changes it by
 * dispatching to the device slice.
 */
import { Injectable } from '@angular/core';
import { map } from 'rxjs';
import { StoreFacade } from '@/core/util/store.facade';
import { DeviceActions, deviceFeature } from './device.slice';

@Injectable({ providedIn: 'root' })
export class DeviceStoreFacade extends StoreFacade {
  readonly selectRegistrationId$ = this.store.select(deviceFeature.selectRegistrationId);
  /**
   * An empty id counts as disabled, like null. The field above has to be initialised first.
   */
  readonly selectNotificationsEnabled$ = this.selectRegistrationId$.pipe(map(Boolean));

  /** Null once the server sends this device nothing any more. */
  setRegistrationId(registrationId: string | null): void {
    this.dispatch(DeviceActions.setNotificationsRegistrationId({ registrationId }));
  }
}
