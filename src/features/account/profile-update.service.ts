import { Injectable, inject } from '@angular/core';
import { catchError, of } from 'rxjs';
import { firstValueOrNull, mapToLatestFrom } from '@/core/util/stream-operators';
import { UserService } from '@/data/api/user/user.service';
import { User } from '@/data/models/user';
import { UserUpdateBuilder } from '@/data/models/user-update.builder';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';

/** Saves what the user changes on the profile pages, and tells when that did not work. */
@Injectable({ providedIn: 'root' })
export class ProfileUpdateService {
  private readonly userService = inject(UserService);
  private readonly userStoreFacade = inject(UserStoreFacade);
  private readonly customDialogService = inject(CustomDialogService);

  /** Answers with the user after the change, or with null when there was none. Never fails. */
  update(builder: UserUpdateBuilder): Promise<User | null> {
    return firstValueOrNull(
      this.userService.updateUser(builder).pipe(
        mapToLatestFrom(this.userStoreFacade.user$),
        catchError(() => {
          void this.customDialogService.showAlertMessage('ERROR.ERROR_PROFILE_UPDATE');
          return of(null);
        }),
      ),
    );
  }
}
