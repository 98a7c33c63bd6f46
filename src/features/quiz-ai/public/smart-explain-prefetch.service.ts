/*
 * Waits until the onboarding is not running and a user is available, then requests recommended
 * topics, and does so again on each language change. A newer trigger replaces a request still
 * under way.
 */
import { Injectable, inject } from '@angular/core';
import { ReplaySubject, filter, startWith, switchMap } from 'rxjs';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { OnboardingStoreToken } from '@/features/account/public/onboarding-status.service';
import { SmartExplainService, SmartTopics } from './smart-explain.service';

/** Has topics ready when the user opens the explanations. */
@Injectable({ providedIn: 'root' })
export class SmartExplainPrefetchService {
  private readonly onboardingStore = inject(OnboardingStoreToken);
  private readonly smartExplainService = inject(SmartExplainService);
  private readonly userStoreFacade = inject(UserStoreFacade);

  /**
   * Keeps the latest topics for those who subscribe later. Before the first answer they get
   * nothing.
   */
  private readonly topics$ = new ReplaySubject<SmartTopics>(1);
  /** Recommended to the user, for the language of the app. */
  readonly prefetchedSmartTopics$ = this.topics$.asObservable();

  /**
   * The `startWith` makes the first request go out without a language change. Each call adds
   * another lasting subscription, so one call is enough.
   */
  init(): void {
    this.onboardingStore.isRunning$
      .pipe(
        filter((isRunning) => !isRunning),
        switchMap(() => this.userStoreFacade.userAvailable$),
        switchMap(() => this.smartExplainService.languageChange$.pipe(startWith(undefined))),
        switchMap(() => this.smartExplainService.getSmartTopics({ searchText: '', shouldSkipCache: true })),
      )
      .subscribe((topics) => this.topics$.next(topics));
  }
}
