import { Component, booleanAttribute, input, output, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { delay, filter, mergeMap, tap, timer } from 'rxjs';

/** Milliseconds that sliding in or out takes, as `--duration-flip`. */
const SlideDuration = 500;

/**
 * Praise that slides in from an edge of the area that holds it, stays for a moment and slides out again.
 * That area has `position: relative` and clips what leaves it.
 */
@Component({
  selector: 'app-animated-toast',
  template: `
    @if (show()) {
      <img alt="" [src]="source()" />
      <span>{{ text() }}</span>
    }
  `,
  styleUrl: './animated-toast.component.css',
  host: { role: 'status', '[class]': "top() ? 'top' : 'bottom'", '[class.slid-in]': 'isSlidIn()' },
})
export class AnimatedToastComponent {
  readonly show = input(false);
  /** Address of a picture, as in `EmoteGif`. */
  readonly source = input<string>();
  readonly text = input<string>();
  /** How long the toast rests, in milliseconds. */
  readonly duration = input(2000);
  /** Belongs to the top edge, else to the bottom edge. */
  readonly top = input(false, { transform: booleanAttribute });
  /** It has slid out, and `show` should become false. */
  readonly closeRequest = output();

  protected readonly isSlidIn = signal(false);

  constructor() {
    toObservable(this.show)
      .pipe(
        filter((show) => show),
        tap(() => this.isSlidIn.set(true)),
        mergeMap(() => timer(SlideDuration + this.duration())),
        tap(() => this.isSlidIn.set(false)),
        delay(SlideDuration),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.closeRequest.emit());
  }
}
