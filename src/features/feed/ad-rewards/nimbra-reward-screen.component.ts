/*
 * Makes the offer that opens the chain and hands the user's choice back through the dismissal of
 * its modal. The confirm button answers yes, while the close button and the back button answer no.
 * The checkbox is independent of that answer and goes to AdRewardCheckService as soon as it
 * changes.
 */
import { Component, ElementRef, inject, signal } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { CheckboxComponent } from '@/ui/kit/checkbox/checkbox.component';
import { goBackWithBackButton } from '@/ui/overlays/overlay-back-button';
import { AdRewardCheckService } from '../public/ad-reward-check.service';
import { AdRewardTrackingService } from './ad-reward-tracking.service';

/** Asks whether the user wants to watch advertisements now and none for a while. */
@Component({
  selector: 'app-nimbra-reward-screen',
  imports: [ButtonComponent, CheckboxComponent, IconButtonComponent, TranslatePipe],
  template: `
    <button
      class="close"
      type="button"
      uiIconButton
      [attr.aria-label]="'ADS.ARIA_LABEL_CLOSE_AD' | translate"
      (click)="answer(false)"
    >
      <i class="app-icon-close" aria-hidden="true"></i>
    </button>
    <div class="message">
      <img alt="" src="assets/advertisement/images/ad-rewards.svg" />
      <h2>{{ 'AD_REWARDS.WATCH_ADS_TO_EARN' | translate }}</h2>
    </div>
    <footer>
      <button size="lg" type="button" uiButton (click)="answer(true)">{{ 'AD_REWARDS.CONFIRM' | translate }}</button>
      <ui-checkbox
        [isChecked]="isPaused()"
        [label]="'AD_REWARDS.NOT_SHOW_AGAIN' | translate"
        (isCheckedChange)="setPaused($event)"
      />
    </footer>
  `,
  styleUrl: './ad-reward-screen.css',
})
export class NimbraRewardScreenComponent {
  private readonly adRewardCheckService = inject(AdRewardCheckService);
  private readonly adRewardTrackingService = inject(AdRewardTrackingService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);

  /**
   * Starts unticked, which agrees with the stored state: AdRewardModalService sets the pause to
   * false before it opens this screen.
   */
  protected readonly isPaused = signal(false);

  constructor() {
    goBackWithBackButton(() => {
      this.answer(false);
      return true;
    });
  }

  protected setPaused(isPaused: boolean): void {
    this.isPaused.set(isPaused);
    // Stored at once and not with the answer, so it holds whichever way the screen is left, even
    // when the user ticks the box and then agrees to watch. Unticking takes it back.
    this.adRewardCheckService.setOfferPaused(isPaused);
  }

  protected answer(shouldShowAds: boolean): void {
    // Tracked before the dismissal, together with the final state of the checkbox. The dismissed
    // value is what decides in AdRewardModalService whether the ads follow.
    this.adRewardTrackingService.trackAdRewardModalInteract(shouldShowAds ? 'continue' : 'close', this.isPaused());
    void this.host.nativeElement.closest('ion-modal')?.dismiss({ shouldShowAds });
  }
}
