/*
 * Puts an optional detour in front of a learning session: the user is asked to watch ads, watches
 * them, sees a celebration and then has a while without ads. One stream carries it all:
 * getAdsIfDue decides whether there is something to offer, offer opens the screens in turn, and
 * the answer of one decides whether the next opens. A refusal, an empty list, a timeout or an
 * error ends the chain early, yet the caller still gets its signal. Between sessions the service
 * remembers the user's ads and where the next pick begins.
 */
import { Injectable, Type, inject } from '@angular/core';
import {
  Observable,
  catchError,
  endWith,
  filter,
  from,
  ignoreElements,
  of,
  shareReplay,
  switchMap,
  take,
  tap,
  timeout,
} from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { MessageService } from '@/core/bus/message.service';
import { LoggerService } from '@/core/errors/logger.service';
import { orElse } from '@/core/util/stream-operators';
import { Advertisement } from '@/models/advertisement';
import { AbTestService } from '@/session/ab-test.service';
import { PlatformModalService } from '@/ui/overlays/platform-modal.service';
import { AdRewardCheckService } from '../public/ad-reward-check.service';
import { AdsBaseService } from '../public/ads.service';
import { AdRewardOccasion, AdRewardTrackingService } from './ad-reward-tracking.service';
import { pickAds } from './pick-ads';

/** In milliseconds: somebody who has tapped "practise" waits for this. */
const PATIENCE = 2000;

/** Offers a while without advertisements to those who watch two at once. */
@Injectable({ providedIn: 'root' })
export class AdRewardModalService {
  private readonly abTestService = inject(AbTestService);
  private readonly adRewardCheckService = inject(AdRewardCheckService);
  private readonly adRewardTrackingService = inject(AdRewardTrackingService);
  private readonly adsService = inject(AdsBaseService);
  private readonly authStore = inject(AuthStore);
  private readonly loggerService = inject(LoggerService);
  private readonly platformModalService = inject(PlatformModalService);
  /** Asked for once for each user; an answer that comes too late serves the next session. */
  private known?: { readonly userId?: number; readonly ads$: Observable<readonly Advertisement[]> };
  /**
   * Moves on only when ads are really handed out, and lives in memory, so a fresh start of the app
   * begins at the first ad again.
   */
  private currentAdStartIndex = 0;
  private isLearning = false;

  constructor() {
    inject(MessageService)
      .onLearnFlashcardsPageOpenChange()
      .subscribe((isLearning) => (this.isLearning = isLearning));
  }

  /** Emits once, when the user can go on: at once when there is nothing to offer. Never fails. */
  openModalIfApplicable(occasion: AdRewardOccasion): Observable<void> {
    // Whoever has edited a card in between comes back to the same session
    if (this.isLearning) return of(undefined);
    // The limit covers the A/B test and the loading of the ads together, but only up to the first
    // value; after that the screens may stay open as long as the user likes. The answers of the
    // screens are dropped, and the closing value is added on completion, so that every way out
    // looks the same to the caller.
    return this.getAdsIfDue().pipe(
      timeout({ first: PATIENCE, with: () => of([]) }),
      filter((ads) => ads.length > 0),
      switchMap((ads) => this.offer(occasion, ads)),
      catchError((error: unknown) => {
        this.loggerService.error('The offer to watch advertisements failed', error);
        return of(undefined);
      }),
      ignoreElements(),
      endWith(undefined),
    );
  }

  /**
   * Completes without a value when the offer is not due, which the caller handles like an empty
   * list.
   */
  private getAdsIfDue(): Observable<readonly Advertisement[]> {
    return this.abTestService.shouldShowAdRewardScreen().pipe(
      take(1),
      filter(
        (isTriedOut) =>
          isTriedOut && !this.adRewardCheckService.isOfferPaused() && !this.adRewardCheckService.shouldHideAds(),
      ),
      tap(() => this.adRewardCheckService.setOfferPaused(false)),
      switchMap(() => this.getAds()),
    );
  }

  private getAds(): Observable<readonly Advertisement[]> {
    const { userId } = this.authStore;
    if (!this.known || this.known.userId !== userId) {
      // The replay does not count its subscribers, so a request goes on after the time limit has
      // unsubscribed, and its result is kept. A different userId replaces the entry, so nobody
      // gets the ads loaded for somebody else.
      const ads$ = this.adsService.getAds().pipe(orElse<readonly Advertisement[]>([]), shareReplay(1));
      this.known = { userId, ads$ };
    }
    return this.known.ads$;
  }

  /**
   * Each filter lets only a clear yes through; a screen closed without an answer counts as no, and
   * nothing after it runs. The ads are picked after the user has agreed, so a refusal uses up
   * nobody's turn.
   */
  private offer(occasion: AdRewardOccasion, ads: readonly Advertisement[]): Observable<unknown> {
    this.adRewardTrackingService.trackAdRewardModalOpen(occasion);
    return this.show<{ readonly shouldShowAds: boolean }>('AD_REWARDS.WATCH_ADS_TO_EARN', () =>
      import('./nimbra-reward-screen.component').then((m) => m.NimbraRewardScreenComponent),
    ).pipe(
      filter((answer) => !!answer?.shouldShowAds),
      switchMap(() =>
        this.show<{ readonly didUserEarnReward: boolean }>(
          'ADS.AD_EXPLAINER',
          () => import('./multiple-interstitial-nimbra.component').then((m) => m.MultipleInterstitialNimbraComponent),
          { feature: occasion.feature, ads: this.takeNextAds(ads) },
        ),
      ),
      filter((answer) => !!answer?.didUserEarnReward),
      switchMap(() =>
        this.show('AD_REWARDS.CELEBRATION.TITLE', () =>
          import('./nimbra-reward-celebration-screen.component').then((m) => m.NimbraRewardCelebrationScreenComponent),
        ),
      ),
      tap(() => {
        // The celebration closes without data, so its answer is not looked at. The reward starts
        // here and not when the last ad ends, so the ad-free time begins once the user has left
        // the celebration.
        this.adRewardTrackingService.trackAdRewardCelebrationScreenClosing();
        this.adRewardCheckService.startReward();
      }),
    );
  }

  private takeNextAds(ads: readonly Advertisement[]): readonly Advertisement[] {
    // With three ads the first session gets 0 and 1 and the next start is 2; the second gets 2 and
    // 0, and the next start is (2 + 2) % 3 = 1.
    const { picked, nextStart } = pickAds(ads, this.currentAdStartIndex);
    this.currentAdStartIndex = nextStart;
    return picked;
  }

  private show<Answer>(
    labelTranslationKey: string,
    load: () => Promise<Type<unknown>>,
    data?: Record<string, unknown>,
  ): Observable<Answer | undefined> {
    // Each screen's code is loaded only when its turn comes. A failed import becomes an error of
    // this stream and ends in the catchError of openModalIfApplicable.
    return from(load()).pipe(
      switchMap((component) =>
        this.platformModalService.schedule<Answer>({
          component,
          data,
          labelTranslationKey,
          id: 'ad-reward-modal',
          cssClasses: ['interstitial-ad-modal'],
          shouldDismissOnBackdropClick: false,
        }),
      ),
    );
  }
}
