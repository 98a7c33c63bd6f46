/*
 * Lays a dark canvas over the window and erases holes in it where the highlighted elements are.
 * Showing creates the canvas, which starts the drawing through an effect; hiding removes it, which
 * ends the drawing. The highlights are kept in a subject, so they may be set before the canvas
 * exists and be replaced while it is there. Since the canvas takes the taps, it works out itself
 * which element was meant.
 */
import { Component, ElementRef, NgZone, effect, inject, output, signal, viewChild } from '@angular/core';
import {
  BehaviorSubject,
  Observable,
  animationFrames,
  concat,
  distinctUntilChanged,
  ignoreElements,
  map,
  switchMap,
  takeWhile,
  tap,
} from 'rxjs';
import { isPointerEventInsideElement, resolveHighlightElement } from '@/core/util/element-geometry';
import { GlobalElementId } from '@/core/util/element-ids';
import { filterNotNil } from '@/core/util/stream-operators';
import { HighlightInfo, HighlightLayerConfigData } from '../../public/highlight-info';
import { findHoles } from './highlight-holes';

const BACKDROP_COLOR = '#000000';
const BACKDROP_ALPHA = 0.4;
const FRAME_INTERVAL_MS = 1000 / 120;
/**
 * Steps count per 1/120 of a second, whatever the real frame rate: the backdrop goes from 0 to 0.4
 * in 36 of them, and the holes from 0.4 to 1 in 36 as well, 300 ms each.
 */
const BACKDROP_FADE_STEP = 1 / 90;
const HOLE_FADE_STEP = 1 / 60;

/** Darkens the screen but for some elements, and takes the taps. */
@Component({
  selector: 'app-highlight-layer',
  template: `
    @if (visible()) {
      <canvas
        #canvas
        data-cy="highlight-layer-canvas"
        aria-hidden="true"
        [id]="GlobalElementId.HIGHLIGHT_LAYER_CANVAS"
        (click)="onClick($event)"
      ></canvas>
    }
  `,
  styles: `
    canvas {
      position: fixed;
      top: 0;
      left: 0;
      z-index: var(--layer-highlight);
    }
  `,
})
export class HighlightLayerComponent {
  // eslint-disable-next-line @angular-eslint/no-output-native -- only dialog elements have such an event
  readonly close = output<void>();

  protected readonly GlobalElementId = GlobalElementId;
  protected readonly visible = signal(false);

  private readonly config = inject(HighlightLayerConfigData, { optional: true });
  private readonly canvas = viewChild<ElementRef<HTMLCanvasElement>>('canvas');
  /**
   * Undefined until the first call of show, and then no holes are drawn; an empty list does draw,
   * a backdrop without holes.
   */
  private readonly highlights$ = new BehaviorSubject<readonly HighlightInfo[] | undefined>(undefined);

  constructor() {
    const zone = inject(NgZone);
    // Follows the canvas in and out of the template. Drawing runs at every frame, so it stays
    // outside the zone to spare the app a change detection each time.
    effect((onCleanup) => {
      const canvas = this.canvas()?.nativeElement;
      if (!canvas) return;
      const drawing = zone.runOutsideAngular(() => this.draw(canvas).subscribe());
      onCleanup(() => drawing.unsubscribe());
    });
  }

  show(highlights: readonly HighlightInfo[]): void {
    this.visible.set(true);
    this.highlights$.next(highlights);
  }
  hide(): void {
    this.visible.set(false);
  }
  clearHighlights(): void {
    this.highlights$.next([]);
  }

  protected onClick(event: MouseEvent): void {
    const highlights = this.highlights$.value ?? [];
    // The first highlight under the pointer that has a handler wins. One without a handler is
    // passed over, so a tap on it counts as a tap on the backdrop.
    const tapped = highlights.find(({ elementInfo, onClick }) => {
      const element = resolveHighlightElement(elementInfo);
      return !!element && !!onClick && isPointerEventInsideElement(element, event);
    });
    tapped?.onClick?.();
    if (tapped ? tapped.dismissOnHighlightClick : this.config?.dismissOnBackdropClick) this.close.emit();
  }

  /** First the screen gets dark, then the holes open. They follow their elements, and the canvas the window. */
  private draw(canvas: HTMLCanvasElement): Observable<unknown> {
    // The inclusive takeWhile still lets the full 0.4 be painted and then completes, which concat
    // needs before it opens the holes.
    const darken$ = fade(0, BACKDROP_ALPHA, BACKDROP_FADE_STEP).pipe(
      takeWhile((alpha) => alpha < BACKDROP_ALPHA, true),
      tap((alpha) => fillCanvas(canvas, alpha)),
      ignoreElements(),
    );
    // New highlights start the fade of the holes again, but not the darkening. The frames go on
    // after the fade to notice elements that move; a frame is painted only if the opacity, the
    // outline or the window's size has changed.
    const openHoles$ = this.highlights$.pipe(
      filterNotNil(),
      switchMap((highlights) =>
        fade(BACKDROP_ALPHA, 1, HOLE_FADE_STEP).pipe(
          map((holeAlpha) => ({ holeAlpha, holes: findHoles(highlights, canvas) })),
          distinctUntilChanged(
            (a, b) =>
              a.holeAlpha === b.holeAlpha &&
              a.holes === b.holes &&
              canvas.width === innerWidth &&
              canvas.height === innerHeight,
          ),
        ),
      ),
      tap(({ holeAlpha, holes }) => {
        // Resizing the canvas in fillCanvas also resets the context, so the erasing mode of the
        // last frame doesn't spoil the new backdrop. Erasing with 0.4 leaves 0.24 of the
        // backdrop's 0.4, with 1 nothing.
        const context = fillCanvas(canvas, BACKDROP_ALPHA);
        context.globalCompositeOperation = 'destination-out';
        context.globalAlpha = holeAlpha;
        context.fill(new Path2D(holes));
      }),
    );
    return concat(darken$, openHoles$);
  }
}

/** Goes on at every frame, also when the end is reached. */
function fade(from: number, to: number, step: number): Observable<number> {
  return animationFrames().pipe(map(({ elapsed }) => Math.min(to, from + (elapsed / FRAME_INTERVAL_MS) * step)));
}

function fillCanvas(canvas: HTMLCanvasElement, alpha: number): CanvasRenderingContext2D {
  // This also clears it
  canvas.width = innerWidth;
  canvas.height = innerHeight;
  const context = canvas.getContext('2d')!;
  context.fillStyle = BACKDROP_COLOR;
  context.globalAlpha = alpha;
  context.fillRect(0, 0, canvas.width, canvas.height);
  return context;
}
