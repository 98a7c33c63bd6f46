/*
 * Shows which ad of how many is running and how many seconds are left, beside a close button. It
 * neither counts nor closes anything itself: the numbers come in from the parent, and a click only
 * goes out as an event, so that the parent can ask first.
 */
import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';

/** How much is left to watch. */
@Component({
  selector: 'app-nimbra-counter',
  imports: [IconButtonComponent, TranslatePipe],
  template: `
    <span>{{ 'AD_COUNTER.AD_X_OF_Y' | translate: { currentAd: currentAd(), totalAds: numberOfAds() } }}</span>
    <span aria-hidden="true">·</span>
    <span>{{ 'AD_COUNTER.X_SEC_LEFT' | translate: { secondsLeft: secondsLeft() ?? '' } }}</span>
    <button
      type="button"
      uiIconButton
      [attr.aria-label]="'ADS.ARIA_LABEL_CLOSE_AD' | translate"
      (click)="closeClick.emit()"
    >
      <i class="app-icon-close" aria-hidden="true"></i>
    </button>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      justify-content: flex-end;
      gap: var(--spacer-sm);
      font-size: var(--font-size-body-small);
      font-variant-numeric: tabular-nums;
    }
  `,
})
export class NimbraCounterComponent {
  readonly numberOfAds = input.required<number>();
  /**
   * Counts from 1, as it is shown to the user unchanged.
   */
  readonly currentAd = input.required<number>();
  /**
   * May be missing, and the text then has an empty place for the number; a 0 is still shown as 0.
   */
  readonly secondsLeft = input<number>();
  readonly closeClick = output();
}
