import { Injectable, inject } from '@angular/core';
import { combineLatest, filter, merge, switchMap, take, takeUntil, timer } from 'rxjs';
import { TrackedFeature } from '@/core/analytics/tracked-feature';
import { MessageService } from '@/core/bus/message.service';
import { LoggerService } from '@/core/errors/logger.service';
import { AbTestService } from '@/session/ab-test.service';
import { PlatformModalService } from '@/ui/overlays/platform-modal.service';
import { AdRewardCheckService } from './ad-reward-check.service';
import { AdsBaseService } from './ads.service';

const MIN_ANSWERS = 10;
/** In milliseconds: by then the user does something else. */
const PATIENCE = 5000;

/** Shows an offer on the whole screen after somebody has learned for a while, to those with whom this is tried out. */
@Injectable({ providedIn: 'root' })
export class FlashcardSessionAdService {
  private readonly abTestService = inject(AbTestService);
  private readonly adRewardCheckService = inject(AdRewardCheckService);
  private readonly adsService = inject(AdsBaseService);
  private readonly loggerService = inject(LoggerService);
  private readonly messageService = inject(MessageService);
  private readonly platformModalService = inject(PlatformModalService);

  /** To be called when a session ends. */
  validateFlashcardSessionAdEvent({
    sessionAnswerCount,
    feature,
  }: {
    readonly sessionAnswerCount: number;
    readonly feature: TrackedFeature;
  }): void {
    if (sessionAnswerCount < MIN_ANSWERS || this.adRewardCheckService.shouldHideAds()) return;
    const nextSession$ = this.messageService.onLearnFlashcardsPageOpenChange().pipe(filter(Boolean));
    combineLatest([this.abTestService.shouldShowInterstitialAds(), this.adsService.getAds()])
      .pipe(
        take(1),
        // An offer that is still on its way would cover the cards
        takeUntil(merge(nextSession$, timer(PATIENCE))),
        filter(([isTriedOut, ads]) => isTriedOut && ads.length > 0),
        switchMap(async ([, [ad]]) => {
          const { InterstitialNimbraComponent } = await import('../interstitial/interstitial-nimbra.component');
          return { component: InterstitialNimbraComponent, data: { ad, feature } };
        }),
      )
      .subscribe({
        next: (content) =>
          this.platformModalService.schedule({
            ...content,
            labelTranslationKey: 'ADS.AD_EXPLAINER',
            cssClasses: ['interstitial-ad-modal'],
            shouldDismissOnBackdropClick: false,
          }),
        error: (error: unknown) => this.loggerService.warn('No offer comes after the session', error),
      });
  }
}
