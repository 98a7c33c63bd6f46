/*
 * Runs the effect against a small store with just the device slice and reads the id back through
 * its selector.
 */
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { Store, provideStore } from '@ngrx/store';
import { firstValueFrom } from 'rxjs';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { deviceFeature } from '@/data/store/device/device.slice';
import { NotificationRegistrationEffects } from './notification-registration.effects';

it.each(['4711', null])('knows at the start under which id the device gets notifications (%s)', async (id) => {
  localStorage.clear();
  // Nothing is written for null, which leaves the key absent as on a fresh device.
  if (id) localStorage.setItem(AppStorageKey.REGISTRATION_ID_FOR_NOTIFICATIONS, id);
  TestBed.configureTestingModule({
    providers: [
      provideStore({ [deviceFeature.name]: deviceFeature.reducer }),
      provideEffects(NotificationRegistrationEffects),
    ],
  });
  TestBed.inject(AppStoreFacade).setPlatformReady();
  // Compares strictly: the digits have to come back as the text "4711", not as a number.
  expect(await firstValueFrom(TestBed.inject(Store).select(deviceFeature.selectRegistrationId))).toBe(id);
});
