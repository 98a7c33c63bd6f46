/*
 * Closes the chain of reward screens with a message and confetti. The button and the back button
 * both lead to close, which dismisses the surrounding modal. AdRewardModalService waits for that
 * dismissal before it starts the ad-free time.
 */
import { Component, ElementRef, afterNextRender, inject, viewChild } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { ConfettiCanvasComponent } from '@/ui/kit/confetti-canvas/confetti-canvas.component';
import { goBackWithBackButton } from '@/ui/overlays/overlay-back-button';

/** Says that no advertisements come for a while. */
@Component({
  selector: 'app-nimbra-reward-celebration-screen',
  imports: [ButtonComponent, ConfettiCanvasComponent, TranslatePipe],
  template: `
    <span></span>
    <div class="message">
      <img alt="" src="assets/advertisement/images/party.svg" />
      <h2>{{ 'AD_REWARDS.CELEBRATION.TITLE' | translate }}</h2>
      <p>{{ 'AD_REWARDS.CELEBRATION.TEXT' | translate }}</p>
    </div>
    <footer>
      <button size="lg" type="button" uiButton (click)="close()">
        {{ 'AD_REWARDS.CELEBRATION.CONTINUE_STUDYING' | translate }}
      </button>
    </footer>
    <ui-confetti-canvas />
  `,
  styleUrl: './ad-reward-screen.css',
})
export class NimbraRewardCelebrationScreenComponent {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);
  private readonly confetti = viewChild.required(ConfettiCanvasComponent);

  constructor() {
    // The canvas is a required view child, and reading it in the constructor would throw because
    // the view does not exist yet. After the first render it is there.
    afterNextRender(() => void this.confetti().triggerConfetti());
    goBackWithBackButton(() => {
      this.close();
      return true;
    });
  }

  protected close(): void {
    // Passes no data: the user has earned the reward by now, and there is nothing left to choose.
    void this.host.nativeElement.closest('ion-modal')?.dismiss();
  }
}
