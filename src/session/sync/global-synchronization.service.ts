/*
 * Sends the waiting changes that belong to no studyset in one request, and then leaves the patches
 * among them to `OfflinePatchesService`. Only a device does this. One `LoginWatch` spans both
 * steps, so that a logout on the way stops what is left. The user in the answer is mirrored on the
 * device first and shown through the store after that.
 */
import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { BaseService } from '@/core/http/base.service';
import { PlatformService } from '@/core/platform/platform.service';
import { Json } from '@/core/util/key-mapping';
import { User } from '@/models/user';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { DatabaseService } from '@/data/device/database/database.service';
import { LastSyncRepository } from '@/data/device/last-sync.repository';
import { OfflineActionType, PATCH_TYPES } from '@/data/device/offline-action';
import { OfflineActionsRepository } from '@/data/device/offline-actions.repository';
import { UserOfflineService } from '@/data/device/user-offline.service';
import { LoginWatch } from './login-watch';
import { OfflinePatchesService } from './offline-patches.service';

/** Tells the server what was done without a connection and belongs to no studyset. */
@Injectable({ providedIn: 'root' })
export class GlobalSynchronizationService {
  private readonly databaseService = inject(DatabaseService);
  private readonly offlineActionsRepository = inject(OfflineActionsRepository);
  private readonly lastSyncRepository = inject(LastSyncRepository);
  private readonly userOfflineService = inject(UserOfflineService);
  private readonly offlinePatchesService = inject(OfflinePatchesService);
  private readonly userStoreFacade = inject(UserStoreFacade);
  private readonly baseService = inject(BaseService);
  private readonly authStore = inject(AuthStore);
  private readonly platformService = inject(PlatformService);

  async synchronizeGlobalChanges(): Promise<void> {
    if (!this.platformService.isDevice) return;
    const login = new LoginWatch(this.authStore);
    try {
      await this.exchange(login);
      // Reached only when the exchange went through.
      await this.offlinePatchesService.sendGlobal(login);
    } finally {
      login.end();
    }
  }

  private async exchange(login: LoginWatch): Promise<void> {
    // Patches are left out here because `sendGlobal` sends them. The same list is deleted below,
    // so an action recorded during the request stays for the next time.
    const actions = (await this.offlineActionsRepository.getGlobal()).filter(({ type }) => !PATCH_TYPES.includes(type));
    const payloads = (wanted: OfflineActionType) =>
      actions.filter(({ type }) => type === wanted).map(({ json }) => json);
    const body = {
      last_sync: await this.lastSyncRepository.getLastGlobalSync(),
      user: {
        edited: payloads(OfflineActionType.USER_UPDATED).at(-1) ?? {},
        offline_actions: { timeslots: { created: payloads(OfflineActionType.TIMESLOT_CREATED) } },
      },
    };
    // Read before the request goes out, so that the time stored for the next `last_sync` does not
    // cover what happens while the answer is on its way.
    const time = Date.now();
    login.throwIfOver();
    const answer = await firstValueFrom(
      this.baseService
        .post<Json>(`users/${this.authStore.userId}/synchronize/`, body, { version: '3.0' })
        .pipe(this.authStore.untilLogout()),
    );
    // Thrown before anything is deleted, so the actions are still there for another attempt.
    if (!answer['user']) throw new Error('ERROR: user has been sent but response did not contain user key');

    await this.databaseService.transaction((transaction) => {
      // The login may have ended while the transaction was waiting for its turn.
      login.throwIfOver();
      transaction.write(
        ...this.offlineActionsRepository.deleteItems(actions),
        ...this.lastSyncRepository.insertOrUpdateLastGlobalSync(time),
      );
    });
    const { appUser, language } = await this.userOfflineService.mirror(User.fromJson(answer['user'] as Json));
    // Mirroring takes time too; without this check the user of an ended login could get into the
    // store.
    login.throwIfOver();
    this.userStoreFacade.updateUser({ appUser, language });
  }
}
