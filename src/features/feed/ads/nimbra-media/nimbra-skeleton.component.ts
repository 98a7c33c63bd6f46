/*
 * Holds the place of an offer with an animated frame that takes its shape from the same ratios as
 * the media, so the page need not jump when the offer arrives. On request it also keeps a line
 * free for the label, below or above the frame, by means of host classes and a pseudo-element.
 */
import { Component, booleanAttribute, computed, input } from '@angular/core';
import { AdOrientation } from '@/models/advertisement';
import { SkeletonAnimationComponent } from '@/ui/kit/skeleton/skeleton-animation.component';
import { AdRatio } from './ad-media';

/** In place of an offer that is on its way. */
@Component({
  selector: 'app-nimbra-skeleton',
  imports: [SkeletonAnimationComponent],
  template: '<div class="frame" uiSkeletonAnimation></div>',
  styleUrl: './ad-shape.css',
  styles: `
    :host {
      display: block;
      width: 100%;
      border-radius: var(--border-radius-lg);
    }
    .frame {
      background: var(--clr-background-neutral-subtle);
    }
    /* As much as the label will take */
    :host(.with-text)::after {
      content: '\\a0';
      display: block;
      margin-top: var(--spacer-sm);
      font-size: var(--font-size-caption);
    }
    :host(.with-text.top) {
      display: flex;
      flex-direction: column-reverse;
    }
    :host(.with-text.top)::after {
      margin-block: 0 var(--spacer-sm);
    }
  `,
  host: {
    'aria-hidden': 'true',
    '[style.--ad-ratio]': 'ratio()',
    '[class.with-text]': 'shouldReserveTextSpace()',
    '[class.top]': "labelPosition() === 'top'",
  },
})
export class NimbraSkeletonComponent {
  /**
   * The transform lets the bare attribute in a template count as true.
   */
  readonly shouldReserveTextSpace = input(false, { transform: booleanAttribute });
  /**
   * Matters only together with `shouldReserveTextSpace`, because the styles for `top` ask for both
   * classes.
   */
  readonly labelPosition = input<'top' | 'bottom'>('bottom');
  readonly mediaOrientation = input<AdOrientation>('landscape');

  protected readonly ratio = computed(() => AdRatio[this.mediaOrientation()]);
}
