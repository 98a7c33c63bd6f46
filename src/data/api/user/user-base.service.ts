import { inject } from '@angular/core';
import { AsyncSubject, EMPTY, Observable, Subject, catchError, concatMap, defer, map, tap } from 'rxjs';
import { BaseService } from '@/core/http/base.service';
import { Json } from '@/core/util/key-mapping';
import { ProxyService } from '@/data/api/proxy.service';
import { User } from '@/models/user';
import { UserSettings } from '@/models/user-settings';
import { UserUpdateBuilder } from '@/models/user-update.builder';

interface QueuedUpdate {
  readonly builder: UserUpdateBuilder;
  readonly userId: number | undefined;
  readonly done$: AsyncSubject<void>;
}

/** Sends changes of the logged-in user one after the other, so that the last one wins on the server, too. */
export abstract class UserBaseService extends ProxyService {
  protected readonly baseService = inject(BaseService);
  private readonly updates$ = new Subject<QueuedUpdate>();

  constructor() {
    super();
    this.updates$.pipe(concatMap((update) => this.run(update))).subscribe();
  }

  protected get userPath(): string {
    return `users/${this.authStore.userId}/`;
  }

  /**
   * Queues the changes at once, whether or not somebody subscribes. Ends without a value when they are not applied: in a
   * maintenance, and after the user has logged out.
   */
  updateUser(builder: UserUpdateBuilder): Observable<void> {
    const done$ = new AsyncSubject<void>();
    this.updates$.next({ builder, userId: this.authStore.userId, done$ });
    return done$.asObservable();
  }

  /** Leaves the store alone. */
  patchSettings(settings: Partial<UserSettings>): Observable<User> {
    return defer(() => this.baseService.patch<Json>(this.userPath, { settings: UserSettings.toJson(settings) })).pipe(
      map(User.fromJson),
    );
  }

  protected abstract executeUpdateUser(builder: UserUpdateBuilder): Observable<void>;

  private run({ builder, userId, done$ }: QueuedUpdate): Observable<void> {
    return defer(() => (this.authStore.userId === userId ? this.executeUpdateUser(builder) : EMPTY)).pipe(
      tap({
        next: () => done$.next(),
        error: (error: unknown) => done$.error(error),
        complete: () => done$.complete(),
      }),
      catchError((error: unknown) => {
        this.loggerService.warn('The user could not be updated:', error);
        return EMPTY;
      }),
    );
  }
}
