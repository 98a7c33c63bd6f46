/*
 * Decides for each user who arrives whether a run is due, and keeps the flag that tells the rest
 * of the app about it. User and flag are watched together: while the flag is true nothing new
 * starts, and once it falls the question is asked again. The flag stays undefined until the first
 * decision, which is why `isRunning$` is silent at first.
 */
import { Injectable, InjectionToken, Injector, inject } from '@angular/core';
import { ComponentStore } from '@ngrx/component-store';
import { EMPTY, Observable, combineLatest, distinctUntilChanged, filter, from, map, pairwise, switchMap } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { SharedStorageKey } from '@/core/storage/storage-keys';
import { SessionService } from '@/session/session.service';
import { filterDefined } from '@/core/util/stream-operators';
import { User } from '@/models/user';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { OnboardingType } from './onboarding-type';

/** A run that was put off. */
export interface OnboardingSchedule {
  readonly onboardingType: OnboardingType;
  /** The first session in which it is due. */
  readonly session: number;
}

/**
 * Starts the onboarding for whoever has still to go through it. Everything else about it is in `OnboardingStore`, which
 * most users never load.
 */
@Injectable({ providedIn: 'root' })
export class OnboardingStatusService extends ComponentStore<{ readonly isRunning: boolean | undefined }> {
  private readonly browserStorageService = inject(BrowserStorageService);
  private readonly injector = inject(Injector);
  private readonly sessionService = inject(SessionService);
  private readonly userStoreFacade = inject(UserStoreFacade);

  /** Silent until it is known. */
  readonly isRunning$ = this.select(({ isRunning }) => isRunning).pipe(filterDefined());
  /**
   * A pair needs two values, so an app that starts logged out does not count as a logout.
   */
  readonly loggedOut$ = inject(AuthStore).isUserLoggedIn$.pipe(
    pairwise(),
    filter(([, isLoggedIn]) => !isLoggedIn),
    map(() => undefined),
  );

  constructor() {
    super({ isRunning: undefined });
    // Without this the flag of an interrupted run would stay true, and the next user would never
    // be asked.
    this.loggedOut$.subscribe(() => this.setIsRunning(false));
    // Just these three fields bear on the decision. Other changes to the user must not pass, since
    // `switchMap` would drop a start that is still loading and begin anew.
    const user$ = this.userStoreFacade.userUnfiltered$.pipe(
      distinctUntilChanged(
        (previous, user) =>
          previous?.id === user?.id &&
          previous?.isAnonymous === user?.isAnonymous &&
          previous?.onboardingCompleted === user?.onboardingCompleted,
      ),
    );
    combineLatest([user$, this.select(({ isRunning }) => isRunning)])
      .pipe(switchMap(([user, isRunning]) => (user && !isRunning ? this.startDueRun(user) : EMPTY)))
      .subscribe();
  }

  get schedule(): OnboardingSchedule | undefined {
    return this.browserStorageService.getItemLocalStorage(SharedStorageKey.ONBOARDING_SCHEDULE);
  }
  isOnboardingRescheduled(): boolean {
    return !!this.schedule;
  }

  init(): void {
    // Its work starts with the service
  }

  setIsRunning(isRunning: boolean): void {
    this.patchState({ isRunning });
  }

  /** To the next session unless told otherwise. */
  rescheduleOnboarding(overrides: Partial<OnboardingSchedule> = {}): void {
    const schedule: OnboardingSchedule = {
      onboardingType: OnboardingType.PROFILE_COMPLETE,
      session: this.sessionService.session + 1,
      ...overrides,
    };
    this.browserStorageService.setItemLocalStorage(SharedStorageKey.ONBOARDING_SCHEDULE, schedule);
  }
  removeSchedule(): void {
    this.browserStorageService.removeItemLocalStorage(SharedStorageKey.ONBOARDING_SCHEDULE);
  }

  private startDueRun(user: User): Observable<unknown> {
    const type = this.getDueRun(user);
    if (!type) {
      // Turns undefined into false, so that whoever waits for `isRunning$` can go on. The watcher
      // in the constructor then asks once more, but setting false again changes nothing, and it
      // comes to rest.
      this.setIsRunning(false);
      return EMPTY;
    }
    // If the user logs out while the store is loading, `switchMap` unsubscribes and nobody is sent
    // into a run.
    return from(import('./onboarding.store')).pipe(
      map((m) => this.injector.get(m.OnboardingStore).startOnboarding(type, 'forced')),
    );
  }

  private getDueRun({ isAnonymous, onboardingCompleted }: User): OnboardingType | undefined {
    if (isAnonymous || onboardingCompleted) return undefined;
    const { schedule } = this;
    if (!schedule) return OnboardingType.ONBOARDING;
    // Put off in session 1, a run is stored for session 2: a login in session 1 gets nothing, one
    // in session 2 or later gets the stored type.
    return this.sessionService.session >= schedule.session ? schedule.onboardingType : undefined;
  }
}

/** Whether a newcomer is still answering the first questions: much else waits for that. */
export const OnboardingStoreToken = new InjectionToken<Pick<OnboardingStatusService, 'init' | 'isRunning$'>>(
  'Onboarding Store',
  { providedIn: 'root', factory: () => inject(OnboardingStatusService) },
);
