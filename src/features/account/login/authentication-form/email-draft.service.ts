import { Injectable, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AuthStore } from '@/core/auth/auth.store';

/** The address that somebody types to get in. It outlives the form: going back and in again must not cost it. */
@Injectable({ providedIn: 'root' })
export class EmailDraftService {
  email = '';

  constructor() {
    // The next user must not find it
    inject(AuthStore)
      .isUserLoggedIn$.pipe(takeUntilDestroyed())
      .subscribe(() => (this.email = ''));
  }
}
