import {
  Component,
  DestroyRef,
  ElementRef,
  NgZone,
  afterNextRender,
  booleanAttribute,
  inject,
  input,
  viewChild,
} from '@angular/core';
import confetti from 'canvas-confetti';

const Defaults = {
  particleCount: 100,
  spread: 60,
  angle: 55,
  startVelocity: 100,
  colors: [
    '#e51235',
    '#d81b60',
    '#8e24aa',
    '#6e45c1',
    '#4959cc',
    '#1e88e5',
    '#039be5',
    '#00acc1',
    '#00897b',
    '#43a047',
    '#7cb342',
    '#c0ca33',
    '#ffc215',
    '#ffab00',
    '#ff6d00',
    '#f4511e',
  ],
} satisfies confetti.Options;

declare global {
  interface Window {
    /** Fires the confetti of the canvas that was created last. */
    triggerConfetti?: (options?: confetti.Options) => Promise<void>;
  }
}

/** Throws confetti from both lower corners to celebrate something. Taps pass through. */
@Component({
  selector: 'ui-confetti-canvas',
  template: '<canvas #canvas aria-hidden="true"></canvas>',
  styleUrl: './confetti-canvas.component.css',
  host: { '[class.full-screen]': 'showFullscreen()' },
})
export class ConfettiCanvasComponent {
  readonly showFullscreen = input(true, { transform: booleanAttribute });
  readonly shouldPreventParallelConfetti = input(true, { transform: booleanAttribute });

  private readonly canvas = viewChild.required<ElementRef<HTMLCanvasElement>>('canvas');
  private readonly zone = inject(NgZone);
  private fire?: confetti.CreateTypes;
  private isRunning = false;

  constructor() {
    afterNextRender(() => {
      this.fire = confetti.create(this.canvas().nativeElement, { resize: true, disableForReducedMotion: true });
    });
    const trigger = (options?: confetti.Options) => this.triggerConfetti(options);
    window.triggerConfetti = trigger;
    // It would keep the whole page that was left in memory
    inject(DestroyRef).onDestroy(() => {
      if (window.triggerConfetti === trigger) delete window.triggerConfetti;
    });
  }

  /** Answers when the last piece has fallen; at once while a burst is still running. */
  async triggerConfetti(options: confetti.Options = {}): Promise<void> {
    const { fire } = this;
    if (!fire || (this.isRunning && this.shouldPreventParallelConfetti())) return;
    this.isRunning = true;
    const burst = { ...Defaults, ...options };
    // In the zone every frame would check the whole app
    await this.zone.runOutsideAngular(() =>
      Promise.all([
        fire({ ...burst, origin: { x: 1, y: 1 }, angle: 180 - burst.angle }),
        fire({ ...burst, origin: { x: 0, y: 1 } }),
      ]),
    );
    this.isRunning = false;
  }
}
