import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Observable, catchError, map, of, switchMap, throwError, timeout } from 'rxjs';
import { OfflineErrorType, OfflineModeError } from '@/core/errors/offline-mode.error';
import { NetworkService } from '@/core/platform/network.service';
import { orElse, voidOnce$ } from '@/core/util/stream-operators';
import { UserService } from '@/data/api/user/user.service';
import { OnboardingUserSelection } from './onboarding-user-selection';
import { toUserUpdate } from './user-selection-update';

/** For updates that are still under way, in milliseconds: behind a silent server they would queue up for minutes. */
const LONGEST_WAIT = 30_000;

type Answers = Partial<OnboardingUserSelection>;

/** Brings the answers into the user's record, and keeps those that have not arrived there. */
@Injectable({ providedIn: 'root' })
export class OnboardingAnswersService {
  private readonly networkService = inject(NetworkService);
  private readonly userService = inject(UserService);

  private missing: Answers = {};
  private lastUpdate$: Observable<void> = voidOnce$;

  /** For a new run. */
  reset(): void {
    this.missing = {};
  }

  /** Nobody has to wait for it: what fails is sent again at the end. */
  send(answers: Answers): Observable<void> {
    this.missing = { ...this.missing, ...answers };
    this.lastUpdate$ = this.userService.updateUser(toUserUpdate(answers));
    this.lastUpdate$.subscribe({
      // Without a connection an update ends well, too, and is gone
      next: () => this.networkService.isConnected() && this.forget(answers),
      error: () => undefined,
    });
    return this.lastUpdate$;
  }

  /** Answers whether the server has everything now. Fails when it is worth another try. */
  sendMissing(): Observable<boolean> {
    // Updates run one after the other, so all have ended with the last one
    return this.lastUpdate$.pipe(
      orElse<void>(undefined),
      timeout(LONGEST_WAIT),
      switchMap(() => {
        const { missing } = this;
        if (!Object.keys(toUserUpdate(missing).getBackendBody()).length) return of(true);
        if (!this.networkService.isConnected())
          return throwError(() => new OfflineModeError(OfflineErrorType.INTERNET_CONNECTION_REQUIRED));
        return this.send(missing).pipe(
          map(() => true),
          catchError((error: unknown) => {
            if (!isRefusal(error)) return throwError(() => error);
            // No further try would change that, and nobody must stay here for ever
            return of(false);
          }),
        );
      }),
    );
  }

  /** An answer that has changed meanwhile is still on its way. */
  private forget(answers: Answers): void {
    const missing = Object.entries(this.missing).filter(([name, value]) => answers[name as keyof Answers] !== value);
    this.missing = Object.fromEntries(missing);
  }
}

/** The server has understood the request and does not want it. */
function isRefusal(error: unknown): boolean {
  return error instanceof HttpErrorResponse && error.status >= 400 && error.status < 500;
}
