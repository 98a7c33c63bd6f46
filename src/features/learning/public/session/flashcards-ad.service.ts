import { Injectable, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { LoggerService } from '@/core/errors/logger.service';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { AdRewardCheckService } from '@/features/feed/public/ad-reward-check.service';
import { AdsBaseService } from '@/features/feed/public/ads.service';
import { AdCategory, Advertisement } from '@/models/advertisement';
import { Flashcard } from '@/models/flashcard';
import { AdFlashcardProvider } from '@/models/flashcard.factory';
import { AD_FLASHCARD_ID, isAdFlashcard } from '@/models/flashcard-type';

const DEFAULT_OFFSET = 10;
const DEFAULT_INTERVAL = 50;

/** When an advertisement comes between the cards of one session, and which. The page of the session provides it. */
@Injectable()
export class FlashcardsAdService {
  private readonly adRewardCheckService = inject(AdRewardCheckService);
  private readonly user = toSignal(inject(UserStoreFacade).userUnfiltered$);
  private ads: readonly Advertisement[] = [];
  private adIndex = -1;
  private nextAdFlashcard: Flashcard | undefined;
  /** Steps since the last one. */
  private flashcardAdCounter = 1;
  private hasShownAds = false;

  constructor() {
    const loggerService = inject(LoggerService);
    inject(AdsBaseService)
      .getAds(AdCategory.FLASHCARDS)
      .pipe(takeUntilDestroyed())
      .subscribe({
        next: (ads) => {
          this.ads = ads;
          this.setNextAd();
        },
        error: (error: unknown) => loggerService.warn('The session goes on without advertisements', error),
      });
  }

  /** For the next session on the same page. */
  reset(): void {
    this.flashcardAdCounter = 1;
    this.hasShownAds = false;
  }

  /** To be called once for each step. True twice in a row: they come in pairs. */
  isTimeForNextAd(): boolean {
    if (!this.isDue() || this.flashcardAdCounter !== this.getCurrentInterval()) return this.isTimeForNextSingleAd();
    this.flashcardAdCounter++;
    return true;
  }
  /** The same for a session in which they come one by one. */
  isTimeForNextSingleAd(): boolean {
    if (!this.isDue()) {
      this.flashcardAdCounter++;
      return false;
    }
    this.flashcardAdCounter = 0;
    this.hasShownAds = true;
    return true;
  }

  getAdFlashcard(id: number | undefined): Flashcard | undefined {
    return id === AD_FLASHCARD_ID ? this.nextAdFlashcard : undefined;
  }

  /** To be called with every card that is shown. */
  setNextAdIfNecessary(flashcard: Flashcard): void {
    if (isAdFlashcard(flashcard)) this.setNextAd();
  }

  private setNextAd(): void {
    this.adIndex = (this.adIndex + 1) % (this.ads.length || 1);
    const ad = this.ads[this.adIndex];
    if (ad) this.nextAdFlashcard = AdFlashcardProvider.getFlashcardForAd(ad);
  }

  private isDue(): boolean {
    if (this.adRewardCheckService.shouldHideAds()) return false;
    return !!this.nextAdFlashcard && this.flashcardAdCounter >= this.getCurrentInterval();
  }
  private getCurrentInterval(): number {
    const settings = this.user()?.settings;
    return this.hasShownAds
      ? (settings?.flashcardAdInterval ?? DEFAULT_INTERVAL)
      : (settings?.flashcardAdOffset ?? DEFAULT_OFFSET);
  }
}
