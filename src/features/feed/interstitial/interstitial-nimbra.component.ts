/*
 * Shows one offer that holds the user until a countdown has ended. Two paths lead to `start`: the
 * loaded media, which also counts as a view, and the timeout of `LOAD_PATIENCE`, which does not.
 * Whichever comes first sets `hasStarted` and emits `countdownStart`; the other finds the same id
 * and does nothing. The back button waits for `isTimerFinished`, while a tap on the offer does
 * not.
 */
import { Component, ElementRef, computed, effect, inject, input, output, signal } from '@angular/core';
import { TrackedFeature } from '@/core/analytics/tracked-feature';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { AdLocation, AdTrackingSource } from '@/models/ad-location';
import { Advertisement } from '@/models/advertisement';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { goBackWithBackButton } from '@/ui/overlays/overlay-back-button';
import { AdMediaOrientationService } from '../ads/ad-media-orientation.service';
import { NimbraMediaComponent } from '../ads/nimbra-media/nimbra-media.component';
import { NimbraSkeletonComponent } from '../ads/nimbra-media/nimbra-skeleton.component';
import { AdsBaseService } from '../public/ads.service';
import { TimerComponent } from './timer.component';

/** In milliseconds: what does not load must not keep anybody. */
const LOAD_PATIENCE = 10_000;

/** One offer on the whole screen. It can be closed soon after it has come; a `header` inside it replaces its own one. */
@Component({
  selector: 'app-interstitial-nimbra',
  imports: [
    ButtonComponent,
    IconButtonComponent,
    NimbraMediaComponent,
    NimbraSkeletonComponent,
    TimerComponent,
    TranslatePipe,
  ],
  templateUrl: './interstitial-nimbra.component.html',
  styleUrl: './interstitial-nimbra.component.css',
})
export class InterstitialNimbraComponent {
  readonly ad = input<Advertisement>();
  /** After which it came. */
  readonly feature = input<TrackedFeature>();
  readonly adLocation = input<AdLocation>(AdLocation.INTERSTITIAL_AFTER_LEARNING);
  readonly trackingSource = input<AdTrackingSource>();
  readonly shouldDismissModalAfterClick = input(true);

  readonly isMediaLoaded = output<true>();
  /** Once for each offer: it has loaded, or has had its time to. */
  readonly countdownStart = output();
  readonly learnMoreClick = output();

  private readonly adMediaOrientationService = inject(AdMediaOrientationService);
  private readonly adsService = inject(AdsBaseService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);

  protected readonly mediaOrientation = computed(
    () => this.adMediaOrientationService.getAdMediaOrientation(this.ad()).mediaOrientation,
  );
  protected readonly hasStarted = signal(false);
  protected readonly isTimerFinished = signal(false);
  private startedId?: number;
  private hasClosed = false;

  constructor() {
    // Each change of `ad` clears the timeout of the one before, so an offer that has been replaced
    // cannot start the countdown late. Without an ad no timeout is set, and clearing `undefined`
    // does nothing.
    effect((onCleanup) => {
      const ad = this.ad();
      const patience = ad && setTimeout(() => this.start(ad), LOAD_PATIENCE);
      onCleanup(() => clearTimeout(patience));
    });
    goBackWithBackButton(() => {
      // During the countdown nothing closes and the handler returns false; afterwards it closes
      // and returns true.
      if (this.isTimerFinished()) this.close();
      return this.isTimerFinished();
    });
  }

  protected onIsMediaLoaded(ad: Advertisement): void {
    this.isMediaLoaded.emit(true);
    this.adsService.sendImpressionEvent(ad, { location: this.adLocation() });
    // A load after the 10 seconds still sends its impression above, but `start` then returns
    // early.
    this.start(ad);
  }

  protected onAdClick(ad: Advertisement): void {
    // While it moves out, a second tap would open the same once more
    if (this.hasClosed) return;
    this.learnMoreClick.emit();
    // With `shouldDismissModalAfterClick` false, `hasClosed` stays unset, so a further tap is sent
    // and opened again.
    if (this.shouldDismissModalAfterClick()) this.close();
    const location = this.adLocation();
    this.adsService.sendClickEvent(ad, location);
    this.adsService.handleAdClick({ ad, location, trackingSource: this.trackingSource() });
  }

  protected close(): void {
    this.hasClosed = true;
    void this.host.nativeElement.closest('ion-modal')?.dismiss();
  }

  private start({ id }: Advertisement): void {
    // If the media loads at 2 s, the timeout at 10 s calls with the same id and ends here. A new
    // id emits `countdownStart` once more, while `hasStarted` simply stays true.
    if (id === this.startedId) return;
    this.startedId = id;
    this.hasStarted.set(true);
    this.countdownStart.emit();
  }
}
