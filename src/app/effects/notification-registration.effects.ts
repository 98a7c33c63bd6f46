/*
 * Copies the stored notification id into the device slice as soon as the platform is reported
 * ready.
 */
import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { map } from 'rxjs';
import { AppActions } from '@/core/app-state/app-state.slice';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { DeviceActions } from '@/data/store/device/device.slice';

@Injectable()
export class NotificationRegistrationEffects {
  private readonly actions$ = inject(Actions);

  /**
   * Storage is read when the action arrives, not when the effect is created. Without a stored id
   * the result is null, which goes to the store like any other value.
   */
  readonly restoreRegistrationIdFromLocalStorage$ = createEffect(() => {
    return this.actions$.pipe(
      ofType(AppActions.setPlatformReady),
      map(() =>
        DeviceActions.setNotificationsRegistrationId({
          // Plain text: the storage service would make a number of an id of digits
          registrationId: localStorage.getItem(AppStorageKey.REGISTRATION_ID_FOR_NOTIFICATIONS),
        }),
      ),
    );
  });
}
