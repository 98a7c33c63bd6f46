/*
 * Presents the result of a practice inside a popover: how many cards were studied, the progress as
 * a circle and, if there is any, the gain in percent. The numbers come in as inputs from whoever
 * opens the popover. After the first render a gain sets off confetti, and both the button and the
 * close event dismiss the surrounding popover.
 */
import { Component, ElementRef, afterNextRender, computed, inject, input, viewChild } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { CircleProgressbarComponent } from '@/ui/kit/circle-progressbar/circle-progressbar.component';
import { ConfettiCanvasComponent } from '@/ui/kit/confetti-canvas/confetti-canvas.component';
import { FlashcardResultPresentationComponent } from '../../public/flashcard-result-presentation/flashcard-result-presentation.component';

/** In milliseconds: the card has to be there first. */
const CONFETTI_DELAY = 500;

/** What a practice was good for. */
@Component({
  selector: 'app-flashcard-confirmation',
  imports: [CircleProgressbarComponent, ConfettiCanvasComponent, FlashcardResultPresentationComponent, TranslatePipe],
  template: `
    <app-flashcard-result-presentation
      buttonTranslationKey="FLASHCARD_CONFIRMATION.OKAY"
      data-cy="practice-result"
      headingTranslationKey="FLASHCARD_CONFIRMATION.GOOD_JOB"
      (buttonClick)="dismiss()"
      (close)="dismiss()"
    >
      <p class="count">
        {{ 'FLASHCARD_CONFIRMATION.YOU_STUDIED' | translate }}
        <b>{{ learnedFlashcardsCount() }}</b>
        {{ 'FLASHCARD_CONFIRMATION.FLASHCARDS' | translate }}
      </p>
      <ui-circle-progressbar
        [attr.aria-label]="'FLASHCARD_CONFIRMATION.COMPLETED' | translate"
        [progress]="progressInPercent()"
      >
        {{ 'FLASHCARD_CONFIRMATION.COMPLETED' | translate }}
        @if (delta(); as delta) {
          <b class="delta">+{{ delta }}%</b>
        }
      </ui-circle-progressbar>
    </app-flashcard-result-presentation>
    <ui-confetti-canvas />
  `,
  styleUrl: './flashcard-confirmation.component.css',
})
export class FlashcardConfirmationComponent {
  readonly progressInPercent = input(0);
  readonly learnedFlashcardsCount = input(0);
  readonly progressDeltaInPercent = input(0);

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);
  /**
   * Throws when read before the view exists, so it is read only after a render.
   */
  private readonly confetti = viewChild.required(ConfettiCanvasComponent);
  /**
   * A gain of 12.6 is shown as +13%. When it rounds to 0, the template leaves the figure out,
   * because 0 is falsy.
   */
  protected readonly delta = computed(() => Math.round(this.progressDeltaInPercent()));

  constructor() {
    // The inputs have no values from outside yet while the constructor runs, so the gain can be
    // read only here.
    afterNextRender(() => {
      if (this.progressDeltaInPercent() > 0) setTimeout(() => void this.confetti().triggerConfetti(), CONFETTI_DELAY);
    });
  }

  protected dismiss(): void {
    // The popover is found among the ancestors of the host element; outside of one, nothing
    // happens. Closing it is what ends the wait in showConfirmation.
    void this.host.nativeElement.closest('ion-popover')?.dismiss();
  }
}
