import { Component, Directive, ElementRef, inject, input, numberAttribute, signal, viewChild } from '@angular/core';
import { animate, place } from '@/core/util/animations';

/** In milliseconds. */
const FLIP_DURATION = 500;
const Front = { transform: 'rotateY(0deg)' };
const Back = { transform: 'rotateY(180deg)' };

@Directive({ selector: '[appFlippableCardFront]' })
export class FlippableCardFrontDirective {}
@Directive({ selector: '[appFlippableCardBack]' })
export class FlippableCardBackDirective {}

/** A card with two faces that turns like paper. Its host puts content on both and says when it turns. */
@Component({
  selector: 'app-flippable-card',
  template: `
    <div #flipper class="flipper">
      <div class="front" [inert]="isFlipped()">
        <div class="card-surface"><ng-content select="[appFlippableCardFront]" /></div>
      </div>
      <div class="back" [inert]="!isFlipped()">
        <div class="card-surface"><ng-content select="[appFlippableCardBack]" /></div>
      </div>
    </div>
    <div class="shadow"></div>
  `,
  styleUrls: ['./card-surface.css', './flippable-card.component.css'],
})
export class FlippableCardComponent {
  /** In milliseconds. */
  readonly flipDuration = input(FLIP_DURATION, {
    transform: (duration: unknown) => numberAttribute(duration, FLIP_DURATION),
  });

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly flipper = viewChild.required<ElementRef<HTMLElement>>('flipper');

  /** Whether the back is shown. */
  readonly isFlipped = signal(false);
  /** False during a turn, in which nobody may start another one. */
  readonly canFlip = signal(true);

  /** Answers when the card has turned. */
  async flip(): Promise<void> {
    const flipper = this.flipper().nativeElement;
    const [from, to] = this.isFlipped() ? [Back, Front] : [Front, Back];
    this.canFlip.set(false);
    flipper.classList.remove('back-visible');
    flipper.classList.add('animated');
    const hasTurned = await animate(flipper, from, to, this.flipDuration());
    if (hasTurned) this.setFlipped(!this.isFlipped());
    this.canFlip.set(true);
    flipper.classList.remove('animated');
    flipper.classList.toggle('back-visible', this.isFlipped());
  }

  /** Shows the front at once, also in the middle of a turn: the next card must not show its answer. */
  resetCardFlip(): void {
    if (!this.isFlipped() && this.canFlip()) return;
    place(this.flipper().nativeElement, Front);
    this.setFlipped(false);
  }

  private setFlipped(isFlipped: boolean): void {
    this.isFlipped.set(isFlipped);
    // Not by a binding: the next card must not show its back for the moment until the view is drawn
    this.host.classList.toggle('flipped', isFlipped);
  }
}
