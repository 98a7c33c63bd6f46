/*
 * Sorts out touches on the frame that holds the pages. One class turns two fingers into zooming
 * and moving, by stretching the pages with a transform and asking the kit for the real zoom at the
 * end. The other holds back pointer events so that the same fingers do not draw. They do not call
 * each other: the first listens to touch events, the second mostly to pointer events, so stopping
 * the latter leaves the pinch working.
 */
import { ViewportScope } from '@embedpdf/plugin-viewport';
import { ZoomScope } from '@embedpdf/plugin-zoom';

/**
 * How things were when the pinch began; each move is compared with this, not with the move before.
 */
interface Pinch {
  readonly zoom: number;
  readonly distance: number;
  readonly center: Point;
}

interface Point {
  readonly x: number;
  readonly y: number;
}

export const MIN_ZOOM = 0.1;
export const MAX_ZOOM = 8;

/**
 * Undefined with fewer than two fingers; a third one is ignored.
 */
function measure({ touches }: TouchEvent): { readonly distance: number; readonly center: Point } | undefined {
  const [first, second] = touches;
  if (!first || !second) return undefined;
  return {
    distance: Math.hypot(first.clientX - second.clientX, first.clientY - second.clientY),
    center: { x: (first.clientX + second.clientX) / 2, y: (first.clientY + second.clientY) / 2 },
  };
}

/** Two fingers zoom and move the pages with every tool, which then must not draw. */
export class PinchGesture {
  private pages?: HTMLElement;
  /**
   * Set exactly while a pinch is going on, which is what the other methods check.
   */
  private pinch?: Pinch;
  private shown = { scale: 1, x: 0, y: 0 };

  constructor(
    private readonly frame: HTMLElement,
    private readonly zoom: ZoomScope,
    private readonly viewport: ViewportScope,
  ) {
    frame.addEventListener('touchstart', (event) => this.start(event), { passive: false });
    frame.addEventListener('touchmove', (event) => this.move(event), { passive: false });
    frame.addEventListener('touchend', () => this.end());
    frame.addEventListener('touchcancel', () => this.end());
  }

  private start(event: TouchEvent): void {
    const fingers = measure(event);
    // Looked up at each touch, as the view may have been drawn after the constructor ran or have
    // replaced the element.
    this.pages = this.frame.querySelector<HTMLElement>('.pdf-pages') ?? undefined;
    if (!fingers || !this.pages || this.pinch) return;
    event.preventDefault();
    this.pinch = { ...fingers, zoom: this.zoom.getState().currentZoomLevel };
    const { left, top } = this.pages.getBoundingClientRect();
    // Relative to the pages' own corner, so that the spot between the fingers stays under them
    // while the scale changes.
    this.pages.style.transformOrigin = `${fingers.center.x - left}px ${fingers.center.y - top}px`;
  }

  private move(event: TouchEvent): void {
    const fingers = measure(event);
    if (!fingers || !this.pages || !this.pinch) return;
    event.preventDefault();
    const { zoom, distance, center } = this.pinch;
    // Keeps the resulting zoom within its limits: starting from 2, the scale may go from 0.05 to
    // 4, so fingers five times as far apart still end at 8.
    const scale = Math.max(MIN_ZOOM / zoom, Math.min(fingers.distance / distance, MAX_ZOOM / zoom));
    this.shown = { scale, x: fingers.center.x - center.x, y: fingers.center.y - center.y };
    this.pages.style.transform = `translate(${this.shown.x}px, ${this.shown.y}px) scale(${scale})`;
  }

  /** Until here only the picture was stretched; now the pages take their new size. */
  private end(): void {
    // Runs when the first of the two fingers is lifted; the second then finds no pinch and changes
    // nothing.
    if (!this.pages || !this.pinch) return;
    const { zoom, center } = this.pinch;
    const { scale, x, y } = this.shown;
    this.pinch = undefined;
    this.shown = { scale: 1, x: 0, y: 0 };
    this.pages.style.transform = '';
    const { left, top } = this.frame.getBoundingClientRect();
    // Listens just for the duration of the request. The kit's target scroll position accounts for
    // the zoom but not for the movement of the fingers: pages dragged 30px to the right need a
    // scroll position 30 less.
    const stop = this.zoom.onZoomChange(({ desiredScrollLeft, desiredScrollTop }) => {
      this.viewport.scrollTo({ x: desiredScrollLeft - x, y: desiredScrollTop - y, behavior: 'instant' });
    });
    // The fixed point of the zoom is given relative to the frame, from where the pinch began.
    this.zoom.requestZoom(zoom * scale, { vx: center.x - left, vy: center.y - top });
    stop();
  }
}

/** Keeps from the tools what is not meant to draw: a second finger, or every finger where only the pencil draws. */
export class FingerFilter {
  /**
   * Fingers now on the screen, with the element that each one went down on.
   */
  private readonly fingers = new Map<number, EventTarget | null>();
  private isZooming = false;
  isStylusOnly = false;

  constructor(frame: HTMLElement) {
    for (const type of ['pointerdown', 'pointermove', 'pointerup', 'pointercancel'] as const) {
      // In the capture phase the frame sees events before the pages inside it, and can stop them
      // there.
      frame.addEventListener(type, (event) => this.filter(event), { capture: true });
    }
    frame.addEventListener('touchstart', (event) => this.keepStill(event), { passive: false });
  }

  private filter(event: PointerEvent): void {
    // The cancel events that takeBack dispatches are not trusted and have to pass, or the tools
    // would never learn of them.
    if (event.pointerType !== 'touch' || !event.isTrusted) return;
    if (event.type === 'pointerdown') {
      this.fingers.set(event.pointerId, event.target);
      if (this.fingers.size === 2) this.takeBack();
    }
    // Comes before the finger is forgotten below, so that the lift of the last finger of a pinch
    // is withheld as well.
    if (this.isZooming || this.isStylusOnly) event.stopPropagation();
    if (event.type === 'pointerup' || event.type === 'pointercancel') {
      this.fingers.delete(event.pointerId);
      // One finger that stays after a pinch must not start to draw, so zooming lasts until none is
      // left.
      this.isZooming &&= this.fingers.size > 0;
    }
  }

  /** What the first finger began was no stroke. */
  private takeBack(): void {
    this.isZooming = true;
    for (const [pointerId, target] of this.fingers) {
      // Tells the tools, which may already have a stroke from the first finger, to drop it.
      target?.dispatchEvent(new PointerEvent('pointercancel', { pointerId, pointerType: 'touch', bubbles: true }));
    }
  }

  /** The pages follow fingers then, but must not follow the pencil. */
  private keepStill(event: TouchEvent): void {
    // Not every browser reports touchType, nor do the types know it, hence the cast; without it
    // nothing is prevented.
    const [touch] = event.touches as unknown as readonly { readonly touchType?: string }[];
    if (this.isStylusOnly && touch?.touchType === 'stylus') event.preventDefault();
  }
}
