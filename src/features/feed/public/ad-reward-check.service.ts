/*
 * Keeps two moments in local storage, the start of a reward of 10 minutes and that of a pause of
 * 24 hours, and compares them with the clock whenever it is asked, so no timer has to run.
 */
import { Injectable, inject } from '@angular/core';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { AppStorageKey } from '@/core/storage/storage-keys';

/** In milliseconds, like the next one. */
const REWARD_DURATION = 600_000;
const OFFER_PAUSE = 86_400_000;

interface Moment {
  readonly timestamp?: number;
}

/** Whether the user has earned some time without offers, or wants to hear nothing of it. */
@Injectable({ providedIn: 'root' })
export class AdRewardCheckService {
  private readonly browserStorageService = inject(BrowserStorageService);

  shouldHideAds(): boolean {
    return this.isWithin(AppStorageKey.AD_REWARDS_TIMESTAMP, REWARD_DURATION);
  }
  startReward(): void {
    this.browserStorageService.setItemLocalStorage(AppStorageKey.AD_REWARDS_TIMESTAMP, { timestamp: Date.now() });
  }

  isOfferPaused(): boolean {
    return this.isWithin(AppStorageKey.SHOULD_HIDE_AD_REWARD_SCREEN, OFFER_PAUSE);
  }
  setOfferPaused(isPaused: boolean): void {
    const key = AppStorageKey.SHOULD_HIDE_AD_REWARD_SCREEN;
    if (isPaused) this.browserStorageService.setItemLocalStorage(key, { timestamp: Date.now() });
    else this.browserStorageService.removeItemLocalStorage(key);
  }

  private isWithin(key: string, duration: number): boolean {
    const timestamp = this.browserStorageService.getItemLocalStorage<Moment>(key)?.timestamp;
    // The end is included: a reward started at 1 000 000 still holds at 1 600 000 and is over one
    // millisecond later. Without a stored moment the answer is false.
    return !!timestamp && Date.now() <= timestamp + duration;
  }
}
