/*
 * Turns what happens around the reward offer into analytics events. Opening the offer has an event
 * name of its own, while every later action goes through trackInteraction under one shared name
 * and is told apart by its step. The service holds no state: the screens and AdRewardModalService
 * pass in whatever an event needs.
 */
import { Injectable, inject } from '@angular/core';
import { TrackedFeature } from '@/core/analytics/tracked-feature';
import { EventProperties } from '@/core/analytics/analytics-event';
import { AnalyticsService } from '@/session/analytics.service';

/** What the user is about to do. */
export interface AdRewardOccasion {
  readonly mode: string;
  readonly feature: TrackedFeature;
  /** Where the user came from. */
  readonly source?: string;
}

/**
 * These strings are what the analytics receive, so a changed one counts as a different event
 * there.
 */
const AdRewardEvent = {
  AD_REWARD_MODAL_VIEW: 'ad_reward_modal_view',
  AD_REWARD_MODAL_INTERACT: 'ad_reward_modal_interact',
} as const;

@Injectable({ providedIn: 'root' })
export class AdRewardTrackingService {
  private readonly analyticsService = inject(AnalyticsService);

  trackAdRewardModalOpen({ mode, source, feature }: AdRewardOccasion): void {
    // A missing or empty source is left out altogether instead of being sent as an empty property.
    const properties = { mode, ...(source && { source }), feature };
    this.analyticsService.trackEvent({ action: AdRewardEvent.AD_REWARD_MODAL_VIEW, properties });
  }
  trackAdRewardModalInteract(action: 'continue' | 'close', checked: boolean): void {
    // The second value says whether "do not show again" was ticked at the moment of the answer.
    this.trackInteraction({ step: 'start_prompt', action, checked });
  }
  trackAdRewardAdWatchingInteract(
    action: 'learn_more' | 'close',
    ad: { readonly runtime: number; readonly secondsLeft: number; readonly number: number },
  ): void {
    // The click time is counted from the start of the ad: with a runtime of 10 and 7 seconds left
    // it is 3.
    this.trackInteraction({
      step: 'ad_watching',
      action,
      ad_runtime_secs: ad.runtime,
      ad_click_time_secs: ad.runtime - ad.secondsLeft,
      adNumber: ad.number,
    });
  }
  trackAdRewardCloseModalInteract(action: 'resume' | 'close'): void {
    this.trackInteraction({ step: 'close_offer', action });
  }
  trackAdRewardCelebrationScreenClosing(): void {
    this.trackInteraction({ step: 'celebration_screen', action: 'close' });
  }

  private trackInteraction(properties: EventProperties): void {
    this.analyticsService.trackEvent({ action: AdRewardEvent.AD_REWARD_MODAL_INTERACT, properties });
  }
}
