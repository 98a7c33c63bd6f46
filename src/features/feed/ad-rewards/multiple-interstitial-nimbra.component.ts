/*
 * Plays the picked ads in turn inside a modal and reports through its dismissal whether the user
 * has watched them to the end. Everything hangs on numberOfAdsSeen: raising it changes the current
 * ad, which resets the remaining time and waits for the new ad to report its start. A timer runs
 * only while isCounting holds, and at zero finishAd moves on or closes with the reward. Asking to
 * close stops the clock, and the answer either lets it run on or closes without the reward.
 */
import { Component, ElementRef, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { EMPTY, interval, map, merge, switchMap } from 'rxjs';
import { TrackedFeature } from '@/core/analytics/tracked-feature';
import { EnvironmentBase } from '@/core/config/environment.base';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { TranslationService } from '@/core/i18n/translation.service';
import { PlatformService } from '@/core/platform/platform.service';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { SharedStorageKey } from '@/core/storage/storage-keys';
import { AdLocation, AdTrackingSource } from '@/models/ad-location';
import { Advertisement } from '@/models/advertisement';
import { DialogConfirmService } from '@/ui/kit/dialog/dialog-confirm.service';
import { followCover } from '@/ui/overlays/follow-cover';
import { goBackWithBackButton } from '@/ui/overlays/overlay-back-button';
import { AdMediaOrientationService } from '../ads/ad-media-orientation.service';
import { InterstitialNimbraComponent } from '../interstitial/interstitial-nimbra.component';
import { AdRewardTrackingService } from './ad-reward-tracking.service';
import { NimbraCounterComponent } from './nimbra-counter.component';

/** In seconds. */
const AdDuration = { IMAGE: 10, VIDEO: 15 } as const;

/** One offer after the other, each for its time, which stands still while the user is elsewhere. */
@Component({
  selector: 'app-multiple-interstitial-nimbra',
  imports: [InterstitialNimbraComponent, NimbraCounterComponent, TranslatePipe],
  template: `
    <app-interstitial-nimbra
      [ad]="currentAd()"
      [adLocation]="adLocation()"
      [feature]="feature()"
      [shouldDismissModalAfterClick]="false"
      [trackingSource]="AdTrackingSource.REWARDED"
      (countdownStart)="hasStarted.set(true)"
      (learnMoreClick)="trackWatching('learn_more')"
    >
      <header>
        <app-nimbra-counter
          [currentAd]="numberOfAdsSeen()"
          [numberOfAds]="ads().length"
          [secondsLeft]="secondsLeft()"
          (closeClick)="askToClose()"
        />
        @if (media().mediaOrientation !== 'portrait') {
          <p>{{ 'ADS.AD_EXPLAINER' | translate }}</p>
        }
      </header>
    </app-interstitial-nimbra>
  `,
  styles: `
    p {
      color: var(--clr-text-subtle);
      font-size: var(--font-size-caption);
    }
  `,
})
export class MultipleInterstitialNimbraComponent {
  /**
   * Must hold at least one ad, since currentAd reads the first at once; AdRewardModalService drops
   * empty lists before it opens the modal.
   */
  readonly ads = input.required<readonly Advertisement[]>();
  readonly feature = input<TrackedFeature>();

  private readonly adMediaOrientationService = inject(AdMediaOrientationService);
  private readonly adRewardTrackingService = inject(AdRewardTrackingService);
  private readonly browserStorageService = inject(BrowserStorageService);
  private readonly dialogConfirmService = inject(DialogConfirmService);
  private readonly environment = inject(EnvironmentBase);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);
  private readonly platformService = inject(PlatformService);
  private readonly translationService = inject(TranslationService);

  protected readonly AdTrackingSource = AdTrackingSource;
  /**
   * Counts from 1 and includes the ad on screen, hence the minus one when currentAd reads the
   * list.
   */
  protected readonly numberOfAdsSeen = signal(1);
  protected readonly currentAd = computed(() => this.ads()[this.numberOfAdsSeen() - 1]!);
  /**
   * The first ad has a place of its own; whatever follows is reported as the second.
   */
  protected readonly adLocation = computed(() =>
    this.numberOfAdsSeen() === 1 ? AdLocation.REWARDED_AD1 : AdLocation.REWARDED_AD2,
  );
  protected readonly media = computed(() => this.adMediaOrientationService.getAdMediaOrientation(this.currentAd()));

  /** In seconds, with the one in which the offer arrives. */
  private readonly duration = computed(
    () =>
      this.getDurationOfDevelopers() ?? (this.media().mediaType === 'video' ? AdDuration.VIDEO : AdDuration.IMAGE) + 1,
  );
  /**
   * The timer counts this down, and a new ad or a new duration sets it back to the full time.
   * Without that it would stay at 0 after the first ad, and isCounting could not become true
   * again.
   */
  private readonly remaining = linkedSignal({
    // Also for an offer that takes as long as the one before
    source: () => ({ ad: this.currentAd(), duration: this.duration() }),
    computation: ({ duration }) => duration,
  });
  /**
   * Hides the extra second: an image starts with 11 remaining but shows 10, and still shows 10
   * after the first tick. From then on both numbers are the same.
   */
  protected readonly secondsLeft = computed(() => Math.min(this.remaining(), this.duration() - 1));

  /**
   * Falls back to false with each new ad, so that its time does not run before the ad itself has
   * reported its start.
   */
  protected readonly hasStarted = linkedSignal({ source: this.currentAd, computation: () => false });
  /**
   * Starts as true because the platform reports only changes, and the app is in front when the
   * modal opens.
   */
  private readonly isAppActive = toSignal(
    merge(this.platformService.paused$().pipe(map(() => false)), this.platformService.resumed$().pipe(map(() => true))),
    { initialValue: true },
  );
  /** By the form of an offer, or by what came of it. */
  private readonly isCovered = toSignal(followCover(this.host.nativeElement), { initialValue: false });
  private readonly isAsking = signal(false);
  /**
   * All conditions must hold at once. As remaining is one of them, the timer also stops by itself
   * after the last ad, while the modal is still closing.
   */
  private readonly isCounting = computed(
    () => this.hasStarted() && this.remaining() > 0 && this.isAppActive() && !this.isCovered() && !this.isAsking(),
  );

  constructor() {
    // Each stop throws the interval away and each start begins a new one. The whole seconds
    // already counted are kept in remaining, but a second that was interrupted is counted from its
    // beginning again.
    toObservable(this.isCounting)
      .pipe(
        switchMap((isCounting) => (isCounting ? interval(1000) : EMPTY)),
        takeUntilDestroyed(),
      )
      .subscribe(() => {
        this.remaining.update((seconds) => seconds - 1);
        if (!this.remaining()) this.finishAd();
      });
    goBackWithBackButton(() => {
      this.askToClose();
      return true;
    });
  }

  protected trackWatching(action: 'learn_more' | 'close'): void {
    // Leaves out the second of arrival, so that runtime and secondsLeft are on the same scale: an
    // image has a runtime of 10, not 11.
    this.adRewardTrackingService.trackAdRewardAdWatchingInteract(action, {
      runtime: this.duration() - 1,
      secondsLeft: this.secondsLeft(),
      number: this.numberOfAdsSeen(),
    });
  }

  protected askToClose(): void {
    // The close button and the back button both lead here, and a second press must not open a
    // second dialog or be tracked twice.
    if (this.isAsking()) return;
    this.trackWatching('close');
    this.isAsking.set(true);
    const translate = (name: string) => this.translationService.get(`AD_REWARDS.CLOSE_DIALOG.${name}`);
    this.dialogConfirmService
      .open({
        mainText: translate('TITLE'),
        helpText: translate('TEXT'),
        cancelButtonText: translate('CANCEL'),
        confirmButtonText: translate('CONFIRM'),
        disableClose: true,
      })
      .afterClosed.subscribe((isResuming) => {
        // A truthy result means that the user wants to go on watching; anything else gives up the
        // reward. In that case isAsking stays true, so the clock cannot reach the end while the
        // modal goes away.
        this.adRewardTrackingService.trackAdRewardCloseModalInteract(isResuming ? 'resume' : 'close');
        if (isResuming) this.isAsking.set(false);
        else this.close(false);
      });
  }

  private finishAd(): void {
    if (this.numberOfAdsSeen() < this.ads().length) this.numberOfAdsSeen.update((number) => number + 1);
    else this.close(true);
  }

  /** This one and no other: something may lie above it. */
  private close(didUserEarnReward: boolean): void {
    // AdRewardModalService reads this answer and opens the celebration only when it is true.
    void this.host.nativeElement.closest('ion-modal')?.dismiss({ didUserEarnReward });
  }

  /**
   * A stored duration counts outside production only and replaces the whole time, with no second
   * added: 5 shows 4 at first. Text that is no number, or 0, gives 10.
   */
  private getDurationOfDevelopers(): number | undefined {
    const key = SharedStorageKey.AD_DURATION_IN_SECONDS;
    const seconds = this.environment.production ? undefined : this.browserStorageService.getItemLocalStorage(key);
    return seconds === undefined ? undefined : Number(seconds) || AdDuration.IMAGE;
  }
}
