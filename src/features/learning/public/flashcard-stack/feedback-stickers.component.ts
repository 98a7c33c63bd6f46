/*
 * Renders one icon for each sticker and sets its opacity straight on the element, without a
 * binding. A drag brings out the good or the bad icon by its distance, a chosen rating shows its
 * icon at once, and a reset hides them all. The fade after a cancelled drag runs on the host
 * around the icons instead, so a reset has to restore both levels.
 */
import { Component, ElementRef, inject, input, viewChildren } from '@angular/core';
import { animate, place } from '@/core/util/animations';
import { FeedbackState, FeedbackStateIconNames } from '@/models/feedback-state';

/** In milliseconds. */
const FADE_DURATION = 200;
/**
 * The order counts: the template renders the icons in it, and setOpacity finds an icon by its
 * index here.
 */
const Stickers = [
  { state: FeedbackState.GOOD, name: 'good' },
  { state: FeedbackState.BAD, name: 'bad' },
  { state: FeedbackState.MEDIUM, name: 'medium' },
  { state: FeedbackState.HIDDEN, name: 'trash' },
] as const;

/** Shows on the card which rating it gets when it is let go. */
@Component({
  selector: 'app-feedback-stickers',
  template: `
    @for (sticker of stickers; track sticker.state) {
      <i #icon aria-hidden="true" [class]="'flashcard-sticker ' + sticker.name + ' ' + icons[sticker.state]"></i>
    }
  `,
  styleUrl: './feedback-stickers.component.css',
})
export class FeedbackStickersComponent {
  /** Distance of the drag, in px, at which a sticker can be seen fully. */
  readonly fullOpacityThresholdPx = input(100);

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly iconElements = viewChildren<ElementRef<HTMLElement>>('icon');

  protected readonly stickers = Stickers;
  protected readonly icons = FeedbackStateIconNames;

  adjustStickerOpacity(offset: number): void {
    if (!offset) return;
    const [shown, other] =
      offset > 0 ? [FeedbackState.GOOD, FeedbackState.BAD] : [FeedbackState.BAD, FeedbackState.GOOD];
    this.setOpacity(shown, this.getOpacity(offset));
    // A drag that crosses its starting point would otherwise leave the sticker of the first side
    // visible.
    this.setOpacity(other, 0);
  }
  /** Not every rating has a sticker. */
  showSticker(state: FeedbackState | undefined): void {
    this.setOpacity(state, 1);
  }
  async reversePanAnimationForOpacity(offset: number): Promise<void> {
    await animate(this.host, { opacity: this.getOpacity(offset) }, { opacity: 0 }, FADE_DURATION);
    this.resetStickers();
  }
  resetStickers(): void {
    // The icons are hidden before the host is opaque again, or the sticker would flash up after
    // its fade.
    for (const { state } of Stickers) this.setOpacity(state, 0);
    place(this.host, { opacity: 1 });
  }

  private getOpacity(offset: number): number {
    // With a threshold of 100, a drag of -30 gives 0.3, and one of 250 is capped at 1.
    return Math.min(Math.abs(offset) / this.fullOpacityThresholdPx(), 1);
  }
  private setOpacity(state: FeedbackState | undefined, opacity: number): void {
    // A state without a sticker gives the index -1, at which there is no element, so nothing
    // changes.
    const icon = this.iconElements()[Stickers.findIndex((sticker) => sticker.state === state)];
    if (icon) icon.nativeElement.style.opacity = String(opacity);
  }
}
