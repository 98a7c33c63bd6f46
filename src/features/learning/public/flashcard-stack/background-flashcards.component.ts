import { Component, DestroyRef, ElementRef, inject, input, output, viewChild } from '@angular/core';
import { animate, place } from '@/core/util/animations';
import { SpinnerComponent } from '@/ui/kit/spinner/spinner.component';

/** Where a card lies in the stack, as seen from the front. */
const Positions = [
  { transform: 'translateY(0%) scale(1)' },
  { transform: 'translateY(2%) scale(0.94)' },
  { transform: 'translateY(4%) scale(0.88)' },
] as const;
/** In milliseconds. */
const SETTLING_DURATION = 500;
/** In milliseconds: the next card is there before the last one has gone. */
const ZOOM_LEAD = 50;

/** The cards below the one that is learned. The first of them shows what comes next. */
@Component({
  selector: 'app-background-flashcards',
  imports: [SpinnerComponent],
  template: `
    <div #third class="card-surface" [class.hidden]="!showSecondBackFlashcard()"></div>
    <div #second class="card-surface second" [class.hidden]="!showSecondBackFlashcard()"></div>
    <div #first class="card-surface" [class.hidden]="!showFirstBackFlashcard()">
      <div #content class="content">
        <ng-content />
        @if (showNextFlashcardSpinner()) {
          <ui-spinner />
        }
      </div>
    </div>
  `,
  styleUrls: ['../../../flashcards/public/flashcard-view/card-surface.css', './background-flashcards.component.css'],
  host: { inert: '' },
})
export class BackgroundFlashcardsComponent {
  readonly showFirstBackFlashcard = input(true);
  readonly showSecondBackFlashcard = input(true);
  readonly showNextFlashcardSpinner = input(false);
  readonly animatedToInitialPosition = output();

  private readonly destroyRef = inject(DestroyRef);
  private readonly first = viewChild.required<ElementRef<HTMLElement>>('first');
  private readonly second = viewChild.required<ElementRef<HTMLElement>>('second');
  private readonly third = viewChild.required<ElementRef<HTMLElement>>('third');
  private readonly content = viewChild.required<ElementRef<HTMLElement>>('content');
  private isZoomed = false;

  /** Lets them come out from below the first card. */
  async animateBackFlashcardsToInitialPosition(): Promise<void> {
    void animate(this.first().nativeElement, Positions[0], Positions[1], SETTLING_DURATION);
    void animate(this.second().nativeElement, Positions[0], Positions[2], SETTLING_DURATION);
    await animate(this.third().nativeElement, Positions[0], Positions[2], SETTLING_DURATION);
    if (!this.destroyRef.destroyed) this.animatedToInitialPosition.emit();
  }

  /** Moves them up into the place of the card that leaves. */
  zoomBackFlashcardsIn(duration: number): void {
    if (this.isZoomed) return;
    this.isZoomed = true;
    this.second().nativeElement.style.opacity = '1';
    void animate(this.first().nativeElement, Positions[1], Positions[0], duration - ZOOM_LEAD);
    void animate(this.second().nativeElement, Positions[2], Positions[1], duration - ZOOM_LEAD);
  }
  /** At once: the card above shows what the first one has shown until now. */
  zoomBackFlashcardsOut(): void {
    if (!this.isZoomed) return;
    this.isZoomed = false;
    place(this.first().nativeElement, Positions[1]);
    place(this.second().nativeElement, { ...Positions[2], opacity: 0 });
  }

  enableBlur(): void {
    this.content().nativeElement.classList.remove('clear');
  }
  disableBlur(): void {
    this.content().nativeElement.classList.add('clear');
  }
}
