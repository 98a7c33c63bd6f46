import { Injectable } from '@angular/core';
import { injectLazily } from '@/core/util/inject-lazily';
import { User } from '@/models/user';
import { fromDeviceDatabase } from './device-database';

/** The record of the logged-in user, for a start without a connection. */
@Injectable({ providedIn: 'root', useFactory: () => fromDeviceDatabase(UserRepository) })
export abstract class UserRepository {
  private readonly offlineActionsService = injectLazily(() =>
    import('./offline-actions.service').then((m) => m.OfflineActionsService),
  );

  /** Rejects with an offline error when nobody is stored. */
  abstract getUser(): Promise<User>;
  /** Leaves no other user behind, also when an earlier deletion has failed. */
  abstract saveUser(user: User): Promise<User>;
  /** Changes nothing when the user is not stored. */
  abstract updateUser(user: User): Promise<User>;
  abstract deleteUser(): Promise<void>;

  /** The next synchronisation sends the first name and the language. */
  async updateUserOffline(user: User): Promise<User> {
    await this.updateUser(user);
    await this.offlineActionsService.onUserUpdatedOffline(user.appUser.firstName, user.language);
    return user;
  }
}
