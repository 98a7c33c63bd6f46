/*
 * Loads the Lottie player on demand and plays one animation in the component's own element. After
 * the first render `load` fetches the player, reads the options once, starts the animation and
 * hands it to the parent through `animCreated`. Options that change later do not reach an
 * animation that has been created.
 */
import {
  Component,
  DestroyRef,
  ElementRef,
  NgZone,
  afterNextRender,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';
import type { AnimationItem, SVGRendererConfig } from 'lottie-web';

export interface LottieViewOptions {
  /** Address of the animation file. */
  readonly path?: string;
  readonly renderer?: 'svg';
  readonly loop?: boolean;
  readonly autoplay?: boolean;
  readonly rendererSettings?: SVGRendererConfig;
}

/** Plays a vector animation, as large as its parent. */
@Component({
  selector: 'app-lottie-view',
  template: '<div class="lottie-view-wrapper" #wrapper></div>',
  styles: `
    :host {
      display: block;
      width: 100%;
      height: 100%;
    }
    .lottie-view-wrapper {
      width: 100%;
      height: 100%;
      margin: 0 auto;
      overflow: hidden;
    }
  `,
})
export class LottieViewComponent {
  readonly options = input.required<LottieViewOptions>();
  /** For callers that control the playback. */
  readonly animCreated = output<AnimationItem>();

  private readonly wrapper = viewChild.required<ElementRef<HTMLElement>>('wrapper');
  private readonly zone = inject(NgZone);
  private readonly destroyRef = inject(DestroyRef);

  constructor() {
    // In the zone every frame would check the whole app
    afterNextRender(() => this.zone.runOutsideAngular(() => void this.load()));
  }

  private async load(): Promise<void> {
    const { default: lottie } = await import('lottie-web/build/player/lottie_light');
    // The component may have gone while the player was loading. An animation started now would
    // have nobody left to destroy it.
    if (this.destroyRef.destroyed) return;
    const { path = '', renderer = 'svg', loop, autoplay, rendererSettings = {} } = this.options();
    // With reduced motion the animation is loaded but does not start by itself. A caller can still
    // play it through the item from `animCreated`.
    const wantsMotion = !matchMedia('(prefers-reduced-motion: reduce)').matches;
    const animation = lottie.loadAnimation({
      container: this.wrapper().nativeElement,
      path,
      renderer,
      loop: loop !== false,
      autoplay: autoplay !== false && wantsMotion,
      rendererSettings,
    });
    this.destroyRef.onDestroy(() => animation.destroy());
    // Back into the zone, so that what the listeners change gets rendered.
    this.zone.run(() => this.animCreated.emit(animation));
  }
}
