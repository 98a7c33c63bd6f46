/*
 * Plays a Lottie animation from a given address, with a text and any projected content below it.
 */
import { Component, computed, input } from '@angular/core';
import { LottieViewComponent } from '@/ui/kit/lottie-view/lottie-view.component';

/** An animation above a text. What is placed inside stands below. */
@Component({
  selector: 'app-animated-disclaimer',
  imports: [LottieViewComponent],
  template: `
    <div class="animation"><app-lottie-view [options]="options()" /></div>
    <p>{{ text() }}</p>
    <ng-content />
  `,
  styles: `
    .animation {
      width: min(100%, 26rem);
      margin-bottom: var(--spacer-sm);
    }
    p {
      margin-bottom: var(--spacer-sm);
    }
  `,
  host: { class: 'empty-page' },
})
export class AnimatedDisclaimerComponent {
  /** Address of the animation's file. */
  readonly animationSource = input.required<string>();
  readonly text = input.required<string>();

  /**
   * A computed returns the same object until the address changes, so the Lottie view gets new
   * options only when there is another file to play.
   */
  protected readonly options = computed(() => ({ path: this.animationSource() }));
}
