/*
 * Holds at most one user, whom saveUser sets and deleteUser removes.
 */
import { Injectable } from '@angular/core';
import { OfflineErrorType, OfflineModeError } from '@/core/errors/offline-mode.error';
import { User } from '@/models/user';
import { UserRepository } from './user.repository';

/** Stands in for the device's database: in tests, and in a browser, which has none. */
@Injectable({ providedIn: 'root' })
export class InMemoryUserRepository extends UserRepository {
  private user: User | undefined;

  async getUser(): Promise<User> {
    // Without a saved user the caller gets an error, not undefined.
    if (!this.user) throw new OfflineModeError(OfflineErrorType.INTERNET_CONNECTION_REQUIRED);
    return this.user;
  }

  async saveUser(user: User): Promise<User> {
    this.user = user;
    return user;
  }

  async updateUser(user: User): Promise<User> {
    // Only the saved user can be updated; another id, or no saved user, changes nothing.
    if (this.user?.id === user.id) this.user = user;
    return user;
  }

  async deleteUser(): Promise<void> {
    this.user = undefined;
  }
}
