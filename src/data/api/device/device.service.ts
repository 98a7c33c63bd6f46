/*
 * Keeps the registration of this phone at the backend in step with the id it is given. Each update
 * joins a chain of promises and runs three steps in turn: remove a stored id that differs,
 * register the new one, and fill in a missing time zone of the user. The browser storage holds an
 * id from just before its registration is sent, while the store gets it only after success. The
 * token is chosen when an update is asked for, not when its turn comes.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Observable, defer, filter, firstValueFrom, takeUntil } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { LoggerService } from '@/core/errors/logger.service';
import { SentryService } from '@/core/errors/sentry.service';
import { BaseService, RequestOptions } from '@/core/http/base.service';
import { PlatformService } from '@/core/platform/platform.service';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { filterDefined, firstValueOrNull, voidOnce$ } from '@/core/util/stream-operators';
import { UserUpdateBuilder } from '@/models/user-update.builder';
import { DeviceStoreFacade } from '@/data/store/device/device-store.facade';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { UserService } from '../user/user.service';

const { REGISTRATION_ID_FOR_NOTIFICATIONS: STORED_ID } = AppStorageKey;

/** Tells the backend where its push notifications reach this phone, and in which time zone. */
@Injectable({ providedIn: 'root' })
export class DeviceService {
  private readonly authStore = inject(AuthStore);
  private readonly baseService = inject(BaseService);
  private readonly deviceStoreFacade = inject(DeviceStoreFacade);
  private readonly loggerService = inject(LoggerService);
  private readonly platformService = inject(PlatformService);
  private readonly sentryService = inject(SentryService);
  private readonly userService = inject(UserService);
  private readonly userStoreFacade = inject(UserStoreFacade);

  /** Outlives the logout, since only its owner may remove a phone. */
  private latestToken?: string;
  /**
   * End of the chain that the next update is attached to. It must not reject, because `then` would
   * skip the callbacks of the updates that follow.
   */
  private latestUpdate = Promise.resolve();

  constructor() {
    // A logout gives no auth data and is filtered out here, so the last token stays until another
    // login replaces it.
    this.authStore.authData$.pipe(filterDefined()).subscribe(({ token }) => (this.latestToken = token));
  }

  /**
   * Registers the phone under the id, or not at all without one. Never fails. Updates wait for each other: switched off
   * and on again quickly, notifications would else end as whichever request came last.
   */
  updateDeviceNotificationRegistrationId(newId?: string): Observable<void> {
    return defer(() => {
      // Read on subscription, before waiting. A removal asked for at logout thus keeps the token
      // of the old account, even if another user logs in before its turn.
      const { latestToken: useToken } = this;
      // Nobody has been logged in since the start
      if (!useToken) return voidOnce$;
      return (this.latestUpdate = this.latestUpdate.then(() => this.update(newId, { useToken })));
    });
  }

  /**
   * With "old" stored and "new" given, this sends DELETE old, GET new, POST new. With the same id
   * on both sides nothing is deleted, and a GET that finds the phone is the only device request.
   */
  private async update(newId: string | undefined, options: RequestOptions): Promise<void> {
    const oldId = localStorage.getItem(STORED_ID);
    if (oldId && oldId !== newId) await this.unregister(oldId, options);
    if (newId) await this.register(newId, options);
    await this.saveTimeZone();
  }

  private async unregister(id: string, options: RequestOptions): Promise<void> {
    try {
      // `firstValueFrom` also rejects when the stream ends without a value, so a request that was
      // held back does not count as a removal, and the id stays stored for a later try.
      await firstValueFrom(this.baseService.delete(pathOf(id), undefined, options));
    } catch (error) {
      return this.loggerService.error('ERROR deleting the device notification registration', error);
    }
    localStorage.removeItem(STORED_ID);
    this.deviceStoreFacade.setRegistrationId(null);
  }

  private async register(id: string, options: RequestOptions): Promise<void> {
    try {
      const isRegistered = await this.isRegistered(id, options);
      // Before the request, which may reach the backend although its answer never comes
      localStorage.setItem(STORED_ID, id);
      const device = { registration_id: id, type: this.platformService.platform };
      // A failure here skips the next line: the id stays in the storage, so that a later update
      // can remove it, but the store does not show it as registered.
      if (!isRegistered) await firstValueFrom(this.baseService.post('devices/', device, options));
      this.deviceStoreFacade.setRegistrationId(id);
    } catch (error) {
      this.loggerService.error('ERROR registering the device notification token', error);
    }
  }

  private async isRegistered(id: string, options: RequestOptions): Promise<boolean> {
    try {
      await firstValueFrom(this.baseService.get(pathOf(id), options));
      return true;
    } catch (error) {
      if (isNotFound(error)) return false;
      // Other failures say nothing about the phone. They end up in the `catch` of `register`,
      // before anything is stored or posted.
      throw error;
    }
  }

  /** Reminders come at an hour of the day. */
  private async saveTimeZone(): Promise<void> {
    // Ends the wait for the user at a logout. Without it an update after the logout could wait for
    // a user who does not come, and hold up the updates behind it.
    const loggedOut$ = this.authStore.isUserLoggedIn$.pipe(filter((isLoggedIn) => !isLoggedIn));
    const user = await firstValueOrNull(this.userStoreFacade.user$.pipe(takeUntil(loggedOut$)));
    // A time zone that the user already has is kept, even if the phone is in another one.
    if (!user || user.timeZone) return;
    const { timeZone } = Intl.DateTimeFormat().resolvedOptions();
    try {
      await firstValueOrNull(this.userService.updateUser(new UserUpdateBuilder().timeZone(timeZone)));
    } catch (error) {
      // Reported but not thrown on, since the update counts as done without the time zone.
      this.sentryService.reportToSentry('Error patching timezone!', error);
    }
  }
}

/**
 * Encoded because an id may contain characters such as a colon: "a:1" gives "devices/a%3A1/".
 */
function pathOf(registrationId: string): string {
  return `devices/${encodeURIComponent(registrationId)}/`;
}

function isNotFound(error: unknown): boolean {
  return error instanceof HttpErrorResponse && error.status === 404;
}
