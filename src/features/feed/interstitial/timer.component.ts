/*
 * Waits for `shouldStartTimer`, then derives the number and the ring from one `tick` signal that
 * an RxJS timer sets. The first true is final: turning the input off or on again neither stops nor
 * restarts the count. When the ticks run beyond `timeInSeconds`, the stream completes and
 * `timerFinished` is emitted.
 */
import { Component, computed, input, output, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { filter, switchMap, take, takeWhile, timer } from 'rxjs';
import { CircleMultipleProgressbarComponent } from '@/ui/kit/circle-multiple-progressbar/circle-multiple-progressbar.component';

/** In milliseconds, like the next one. */
const DELAY = 500;
const TICK = 100;
const TICKS_PER_SECOND = 1000 / TICK;

/** Counts a few seconds down, once. */
@Component({
  selector: 'app-timer',
  imports: [CircleMultipleProgressbarComponent],
  template: `
    <ui-circle-multiple-progressbar strokeWidth="20" [progressSections]="sections()">
      {{ secondsLeft() }}
    </ui-circle-multiple-progressbar>
  `,
  styles: `
    ui-circle-multiple-progressbar {
      width: 36px;
      height: 36px;
      font-size: var(--font-size-body-small);
      font-variant-numeric: tabular-nums;
    }
  `,
  host: { 'aria-hidden': 'true' },
})
export class TimerComponent {
  readonly timeInSeconds = input(3);
  readonly shouldStartTimer = input(false);
  readonly timerFinished = output();

  private readonly tick = signal(0);
  /**
   * With 3 seconds, ticks 0 to 9 show 3, tick 10 shows 2 and tick 30 shows 0.
   */
  protected readonly secondsLeft = computed(() => this.timeInSeconds() - Math.floor(this.tick() / TICKS_PER_SECOND));
  /**
   * Moves with each tick, not each second: tick 15 gives 100 * (1 - 1.5 / 3) = 50.
   */
  protected readonly sections = computed(() => [
    { color: '--clr-icon-default', progress: 100 * (1 - this.tick() / TICKS_PER_SECOND / this.timeInSeconds()) },
  ]);

  constructor() {
    // With 3 seconds, tick 0 comes at 500 ms and tick 30 at 3500 ms. Tick 31, at 3600 ms, fails
    // `takeWhile` and completes the stream, so the 0 can be seen for one tick.
    toObservable(this.shouldStartTimer)
      .pipe(
        filter(Boolean),
        take(1),
        switchMap(() => timer(DELAY, TICK)),
        takeWhile((tick) => tick <= this.timeInSeconds() * TICKS_PER_SECOND),
        takeUntilDestroyed(),
      )
      .subscribe({ next: (tick) => this.tick.set(tick), complete: () => this.timerFinished.emit() });
  }
}
