import { Subscription, filter, take } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';

/** For work that belongs to one login: once that has ended, nothing more of it is sent or written. */
export class LoginWatch {
  private readonly subscription: Subscription;
  isOver = false;

  constructor({ authData$, userId }: AuthStore) {
    this.subscription = authData$
      .pipe(
        filter((data) => data?.id !== userId),
        take(1),
      )
      .subscribe(() => (this.isOver = true));
  }

  throwIfOver(): void {
    if (this.isOver) throw new Error('The login has ended');
  }

  end(): void {
    this.subscription.unsubscribe();
  }
}
