/*
 * Reads the two session settings from the user in the store and writes them through the API. A
 * saved change reaches the getters by way of the store, where the user from the server's answer is
 * put.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, map, tap } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { SentryService } from '@/core/errors/sentry.service';
import { UserService } from '@/data/api/user/user.service';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { User } from '@/models/user';

/** How long a session of the user is, and which cards come first. */
@Injectable({ providedIn: 'root' })
export class SpacedRepetitionSettingsService {
  private readonly userStoreFacade = inject(UserStoreFacade);
  private readonly userService = inject(UserService);
  private readonly loggerService = inject(LoggerService);
  private readonly sentryService = inject(SentryService);

  getChunkSize(): Observable<number | undefined> {
    return this.userStoreFacade.user$.pipe(map(({ settings }) => settings.spacedRepetitionChunkSize));
  }
  /** "random" or "created". */
  getOrderMode(): Observable<string | undefined> {
    return this.userStoreFacade.user$.pipe(map(({ settings }) => settings.spacedRepetitionOrderMode));
  }

  /** Emits the user as the server answers it, which tells whether it has kept the size. */
  patchChunkSizeAndOrderMode(chunkSize: number, orderMode: string): Observable<User> {
    const settings = { spacedRepetitionChunkSize: chunkSize, spacedRepetitionOrderMode: orderMode };
    return this.userService.patchSettings(settings).pipe(
      tap((user) => {
        // Only the chunk size is compared, not the order mode. If 20 was asked for and the answer
        // holds 10, the store is left as it was and the mismatch is logged and reported. As this
        // happens in a tap, the caller still receives the answer with 10, and no error.
        if (user.settings.spacedRepetitionChunkSize === chunkSize) return this.userStoreFacade.setUser(user);
        const message = 'Front-End new Spaced Repetition chunk size was not correctly saved by the API!';
        this.loggerService.error(message);
        this.sentryService.reportToSentry(message);
      }),
    );
  }
}
