/*
 * Draws the bubble's content and works out where its pointer has to sit so that it meets the
 * middle of the target. Measuring waits for a timeout, and the results go into two signals that
 * the host bindings turn into a class and a CSS variable. The user's choices leave through three
 * outputs; Escape and the back button handler use the same one as closing.
 */
import { A11yModule } from '@angular/cdk/a11y';
import { Component, ElementRef, effect, inject, input, output, signal } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { goBackWithBackButton } from '@/ui/overlays/overlay-back-button';
import { ExplanationPosition } from '../contextual-tutorial';
import { findSide } from './explanation-placement';

/** In px; its width is twice that. */
const POINTER_HEIGHT = 10;

/** A bubble that points at what it explains. */
@Component({
  selector: 'app-explanation-overlay',
  imports: [A11yModule, ButtonComponent, IconButtonComponent, TranslatePipe],
  templateUrl: './explanation-overlay.component.html',
  styleUrl: './explanation-overlay.component.css',
  host: {
    'data-cy': 'explanation-overlay',
    '[class]': "'position-' + side()",
    '[style.--explanation-overlay-pointer-position.px]': 'pointerPosition()',
    '(keydown.escape)': 'closed.emit()',
  },
})
export class ExplanationOverlayComponent {
  readonly icon = input<string>();
  readonly titleTranslationKey = input('');
  readonly contentTranslationKey = input('');
  readonly explanationTarget = input<HTMLElement>();
  readonly continueButtonTranslationKey = input('GLOBAL.OK');
  readonly hasBackButton = input(false);
  readonly hasCloseButton = input(false);
  readonly currentStep = input<number>();
  readonly steps = input<number>();
  /** The side of the target on which the bubble lies; found out by itself when it is absent. */
  readonly position = input<ExplanationPosition>();
  readonly next = output();
  readonly back = output();
  readonly closed = output();

  protected readonly side = signal<ExplanationPosition | undefined>(undefined);
  protected readonly pointerPosition = signal(0);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    // Runs at the first target and whenever another element takes its place; a mere move of the
    // same element needs a direct call.
    effect(() => {
      if (this.explanationTarget()) this.updatePointerPosition();
    });
    goBackWithBackButton(() => {
      this.closed.emit();
      return true;
    });
  }

  /** Looks where the target is once the bubble has its place. */
  updatePointerPosition(): void {
    // Both rectangles are read in a later task, as the overlay may not have been laid out when
    // this is called. The target is read there too, so the latest one counts.
    setTimeout(() => {
      const target = this.explanationTarget();
      if (!target) return;
      const side = this.position() ?? findSide(target);
      this.side.set(side);
      const [from, to] = [this.host.getBoundingClientRect(), target.getBoundingClientRect()];
      const isAboveOrBelow = side === 'top' || side === 'bottom';
      // Measured from the bubble's own edge. With the bubble at 100 and a target at 200 that is 40
      // wide, 220 - 100 - 10 gives 110: half the pointer's width is taken off.
      const offset = isAboveOrBelow
        ? to.left + to.width / 2 - from.left - POINTER_HEIGHT
        : to.top + to.height / 2 - from.top;
      const length = isAboveOrBelow ? from.width : from.height;
      const middle = isAboveOrBelow ? length / 2 - POINTER_HEIGHT : length / 2;
      // A target whose middle lies beyond the bubble can't be met, so the pointer goes to the
      // bubble's middle instead.
      this.pointerPosition.set(offset < 0 || offset > length ? middle : offset);
    });
  }
}
