/*
 * Keeps the session number in a subject and mirrors it to local storage. The stored number seeds
 * the subject, startNewSession raises it once the platform is ready, and the subscription in the
 * constructor writes it back. The getters read the storage and the streams read the subject, so a
 * change has to go through count$ to keep both alike.
 */
import { Injectable, inject } from '@angular/core';
import { BehaviorSubject, Observable, filter } from 'rxjs';
import { EventPriority } from '@/core/analytics/analytics-event';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { LoggerService } from '@/core/errors/logger.service';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { SharedStorageKey } from '@/core/storage/storage-keys';
import { AnalyticsService } from './analytics.service';

/** Counts how often the app was begun anew on this device: at its start, and after a long pause. */
@Injectable({ providedIn: 'root' })
export class SessionService {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly browserStorageService = inject(BrowserStorageService);
  private readonly loggerService = inject(LoggerService);

  /**
   * Field initializers run from top to bottom and this one reads the storage, so
   * browserStorageService has to be declared above it.
   */
  private readonly count$ = new BehaviorSubject(this.getNumberOfSessions());
  /** The number of the session; 0 before the very first. */
  readonly session$ = this.count$.asObservable();

  constructor() {
    // Runs at once with the current number, and as the first subscriber, so the storage is up to
    // date before others hear of a change.
    this.count$.subscribe((count) =>
      this.browserStorageService.setItemLocalStorage(SharedStorageKey.NUMBER_OF_SESSIONS, count),
    );
    inject(AppStoreFacade)
      .platformReady$.pipe(filter((isReady) => isReady))
      .subscribe(() => this.startNewSession());
  }

  get session(): number {
    return this.getNumberOfSessions();
  }
  getNumberOfSessions(): number {
    return this.browserStorageService.getItemLocalStorage<number>(SharedStorageKey.NUMBER_OF_SESSIONS) ?? 0;
  }
  isSession(session: number): boolean {
    return this.session === session;
  }
  /** Emits at once during that session. */
  onSession(session: number): Observable<number> {
    // Stays open after a match and can emit again, for example for 1 after reset().
    return this.session$.pipe(filter((current) => current === session));
  }

  startNewSession(): void {
    this.loggerService.debug('### START SESSION');
    this.track('start_session', EventPriority.HIGH);
    // With 1 stored this gives 2, which sends the second event as well. After a reset the numbers
    // 2 and 3 are announced anew.
    const session = this.session + 1;
    this.count$.next(session);
    if (session === 2) this.track('start_second_session', EventPriority.MEDIUM);
    if (session === 3) this.track('start_third_session', EventPriority.MEDIUM);
  }

  /** A new account begins with its first session. */
  reset(): void {
    this.count$.next(1);
  }

  private track(action: string, priority: EventPriority): void {
    this.analyticsService.trackEvent({ action, priority });
    this.analyticsService.trackSingularEvent(action);
    this.analyticsService.trackFacebookEvent(action);
  }
}
