import { Injectable, inject } from '@angular/core';
import { LoggerService } from '@/core/errors/logger.service';
import { firstValueOrNull, mapToLatestFrom } from '@/core/util/stream-operators';
import { UserService } from '@/data/api/user/user.service';
import { User } from '@/models/user';
import { UserUpdateBuilder } from '@/models/user-update.builder';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';

/** Saves what people change on the profile pages. Answers with the user as stored then, or with null; never fails. */
@Injectable({ providedIn: 'root' })
export class ProfileUpdateService {
  private readonly userService = inject(UserService);
  private readonly userStoreFacade = inject(UserStoreFacade);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly loggerService = inject(LoggerService);

  /** Tells the user when it did not work. */
  async update(builder: UserUpdateBuilder): Promise<User | null> {
    try {
      return await this.send(builder);
    } catch (error) {
      this.loggerService.error(error);
      void this.customDialogService.showAlertMessage('ERROR.ERROR_PROFILE_UPDATE');
      return null;
    }
  }

  /** For controls that go back to what is stored by themselves. */
  updateQuietly(builder: UserUpdateBuilder): Promise<User | null> {
    return this.send(builder).catch(() => null);
  }

  private send(builder: UserUpdateBuilder): Promise<User | null> {
    return firstValueOrNull(this.userService.updateUser(builder).pipe(mapToLatestFrom(this.userStoreFacade.user$)));
  }
}
