/*
 * Stages a celebration in two timed steps after construction: confetti at 500 ms, then the
 * progress ring at 800 ms. The ring first shows the initial sections of the studyset, and setting
 * isRingFull makes the computed sections switch to the real ones. The other computed values follow
 * the studyset input directly.
 */
import { Component, booleanAttribute, computed, input, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { timer } from 'rxjs';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { Studyset } from '@/models/studyset';
import { CircleMultipleProgressbarComponent } from '@/ui/kit/circle-multiple-progressbar/circle-multiple-progressbar.component';
import { ConfettiCanvasComponent } from '@/ui/kit/confetti-canvas/confetti-canvas.component';
import { InfoCardComponent } from '@/ui/kit/info-card/info-card.component';
import { FormatDateDifferencePipe } from '@/ui/widgets/format-date-difference.pipe';
import { NumberWithUnitsPipe } from '@/ui/widgets/number-with-units.pipe';
import { SpacedRepetitionUtilService } from '../../public/spaced-repetition-util.service';

/** The frame of a celebration. Its content goes into slots: header, progress-image, stats and buttons. */
@Component({
  selector: 'app-celebration-screen-template',
  imports: [
    CircleMultipleProgressbarComponent,
    ConfettiCanvasComponent,
    FormatDateDifferencePipe,
    InfoCardComponent,
    NumberWithUnitsPipe,
    TranslatePipe,
  ],
  templateUrl: './celebration-screen-template.component.html',
  styleUrl: './celebration-screen-template.component.css',
})
export class CelebrationScreenTemplateComponent {
  /**
   * Required, as the computed values here pass it on without checking for undefined. The base
   * class has an optional one, so the studyset must be there before this is rendered.
   */
  readonly studyset = input.required<Studyset>();
  readonly shouldHideProgressNumber = input(false, { transform: booleanAttribute });
  readonly showMoreConfetti = input(false, { transform: booleanAttribute });
  readonly updateErrorCount = input(0);

  /**
   * Reading it before the view exists would throw, so it is read only inside the timer callback.
   */
  private readonly confettiCanvas = viewChild.required(ConfettiCanvasComponent);
  /**
   * Goes from false to true once and never back.
   */
  private readonly isRingFull = signal(false);
  protected readonly progressSections = computed(() =>
    this.isRingFull()
      ? SpacedRepetitionUtilService.getProgressSections(this.studyset())
      : SpacedRepetitionUtilService.getInitialProgressSections(this.studyset()),
  );
  protected readonly flashcardCount = computed(() => SpacedRepetitionUtilService.getFlashcardCount(this.studyset()));
  protected readonly learnedCount = computed(() =>
    SpacedRepetitionUtilService.getAllLearnedFlashcardsCount(this.studyset()),
  );
  protected readonly isNextReviewInTheFuture = computed(() =>
    SpacedRepetitionUtilService.isReviewDateInTheFuture(this.studyset()),
  );

  /**
   * Here takeUntilDestroyed finds the DestroyRef by itself, as a constructor is an injection
   * context. It cancels both timers if the screen goes away early, so no callback reaches for a
   * canvas that is gone.
   */
  constructor() {
    // The input showMoreConfetti is read when the timer fires, not at construction, when inputs
    // are not set yet.
    timer(500)
      .pipe(takeUntilDestroyed())
      .subscribe(
        () => void this.confettiCanvas().triggerConfetti({ particleCount: this.showMoreConfetti() ? 200 : 80 }),
      );
    timer(800)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.isRingFull.set(true));
  }
}
