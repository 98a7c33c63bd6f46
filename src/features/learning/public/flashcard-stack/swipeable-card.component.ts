import { Component, DestroyRef, Directive, ElementRef, NgZone, inject, input, output } from '@angular/core';
import { animate, place } from '@/core/util/animations';
import { PlatformService } from '@/core/platform/platform.service';
import { ScreenDimensionsService } from '@/core/platform/screen-dimensions.service';
import { DeferredTutorialBaseService } from '@/features/guidance/public/deferred-tutorial.service';

export const SwipeDirection = { LEFT: 0, RIGHT: 1, UP: 2, DOWN: 3 } as const;
export type SwipeDirection = (typeof SwipeDirection)[keyof typeof SwipeDirection];

/** Moves sideways by less than this, in px for each px up or down, belong to scrolling. */
const MIN_SIDEWAYS_RATIO = 0.6;
/** In px. No finger moves as far between two events: it has been put down elsewhere. */
const MAX_JUMP = 100;
/** In milliseconds. */
const SNAP_BACK_DURATION = 200;
/** So much faster a card flies out when the finger is there for the next one. */
const HURRY = 4;
/** In degrees. */
const EXTRA_ROTATION = 10;

interface Point {
  readonly x: number;
  readonly y: number;
}

@Directive({ selector: '[appSwipeableCardContent]' })
export class SwipeableCardContentDirective {}

/**
 * Follows a finger sideways and tells where it is let go. A finger that comes while the last card still flies out takes the
 * next one as soon as that is there.
 */
@Component({
  selector: 'app-swipeable-card',
  template: '<ng-content select="[appSwipeableCardContent]" /><ng-content />',
  styles: `
    :host {
      display: block;
      will-change: transform;
    }
  `,
})
export class SwipeableCardComponent {
  /** In px, like all offsets. */
  readonly panEndThresholdPx = input(100);
  /** Comes outside the zone, with every move of the finger. */
  readonly panHorizontally = output<number>();
  /** Beyond the threshold. */
  readonly panEnd = output<number>();
  /** Within the threshold: the card is to be brought back. */
  readonly panCancel = output<number>();

  private readonly deferredTutorialService = inject(DeferredTutorialBaseService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly ngZone = inject(NgZone);
  private readonly screenDimensionsService = inject(ScreenDimensionsService);
  /** Degrees for each px of the offset. */
  private readonly angleFactor = inject(PlatformService).isTablet ? 0.02 : 0.05;

  private start: Point | undefined;
  private current: Point | undefined;
  /** Once the card has moved, the finger keeps it until it is lifted. */
  private isDragging = false;
  private lastOffset = 0;
  private gesturesEnabled = true;

  constructor() {
    const listeners = new AbortController();
    const { signal } = listeners;
    inject(DestroyRef).onDestroy(() => listeners.abort());
    // The card itself may be on its way out from under the finger
    const surroundings = this.host.parentElement!;
    this.ngZone.runOutsideAngular(() => {
      surroundings.addEventListener('touchstart', (event) => this.onTouchStart(event), { signal, passive: true });
      // Not passive: a drag has to keep the card from scrolling
      surroundings.addEventListener('touchmove', (event) => this.onTouchMove(event), { signal, passive: false });
      surroundings.addEventListener('touchend', (event) => this.onTouchEnd(event), { signal });
      surroundings.addEventListener('touchcancel', (event) => this.onTouchEnd(event), { signal });
    });
  }

  setGesturesEnabled(isEnabled: boolean): void {
    this.gesturesEnabled = isEnabled;
    if (isEnabled && this.isDragging) this.follow(this.offset);
  }

  /** Puts the card back in place at once. */
  reset(): void {
    this.lastOffset = this.offset;
    place(this.host, { transform: 'none', pointerEvents: 'auto' });
  }

  /** Answers when the card is back in place. */
  async reverseSwipeAnimation(offset: number): Promise<void> {
    await animate(this.host, this.moveTo(offset), this.moveTo(0), SNAP_BACK_DURATION);
    this.gesturesEnabled = true;
  }

  /** Answers when the card has left the screen. The duration is in milliseconds. */
  async animateSwiping(direction: SwipeDirection, offset: number, duration: number): Promise<void> {
    const { screenHeight, screenWidth } = this.screenDimensionsService;
    const rotation = offset * this.angleFactor;
    const [from, to] = {
      [SwipeDirection.LEFT]: [this.moveTo(offset), transform(-1.2 * screenWidth, 0, rotation - EXTRA_ROTATION)],
      [SwipeDirection.RIGHT]: [this.moveTo(offset), transform(1.2 * screenWidth, 0, rotation + EXTRA_ROTATION)],
      [SwipeDirection.UP]: [this.moveTo(0), transform(0, -1.1 * screenHeight, 0)],
      [SwipeDirection.DOWN]: [this.moveTo(0), transform(0, 1.1 * screenHeight, 0)],
    }[direction] as [Keyframe, Keyframe];
    // A touch that begins on its content would end with that
    this.host.style.pointerEvents = 'none';
    await animate(this.host, from, to, duration);
  }

  private onTouchStart({ touches }: TouchEvent): void {
    this.deferredTutorialService.removeAllTooltips();
    if (touches.length !== 1) return;
    this.start = this.current = toPoint(touches[0]!);
    this.isDragging = false;
    if (!this.gesturesEnabled) for (const animation of this.host.getAnimations()) animation.updatePlaybackRate(HURRY);
  }

  private onTouchMove(event: TouchEvent): void {
    if (event.touches.length !== 1 || !this.start || !this.current) return;
    const point = toPoint(event.touches[0]!);
    // Some phones also tell that the finger presses harder
    if (point.x === this.current.x && point.y === this.current.y) return;
    const sidewaysRatio = Math.abs(point.x - this.current.x) / Math.abs(point.y - this.current.y);
    if (!this.isDragging && !(sidewaysRatio > MIN_SIDEWAYS_RATIO)) {
      this.forgetGesture();
      return;
    }
    this.current = point;
    this.isDragging ||= this.offset !== 0;
    event.stopPropagation();
    if (event.cancelable) event.preventDefault();
    if (this.gesturesEnabled) this.follow(this.offset);
  }

  private onTouchEnd(event: Event): void {
    const { isDragging, offset } = this;
    this.forgetGesture();
    if (!isDragging || !this.gesturesEnabled) return;
    event.stopPropagation();
    this.ngZone.run(() => {
      if (Math.abs(offset) > this.panEndThresholdPx()) {
        this.panEnd.emit(offset);
      } else {
        this.gesturesEnabled = false;
        this.panCancel.emit(offset);
      }
    });
  }

  private follow(offset: number): void {
    if (Math.abs(offset - this.lastOffset) >= MAX_JUMP) return;
    this.lastOffset = offset;
    // Straight onto the element: a binding would have the whole view checked for every px
    Object.assign(this.host.style, this.moveTo(offset));
    this.panHorizontally.emit(offset);
  }

  private forgetGesture(): void {
    this.start = this.current = undefined;
    this.isDragging = false;
  }

  private get offset(): number {
    return this.start && this.current ? Math.round(this.current.x - this.start.x) : 0;
  }
  private moveTo(offset: number): Keyframe {
    return transform(offset, 0, offset * this.angleFactor);
  }
}

function transform(x: number, y: number, rotation: number): Keyframe {
  return { transform: `translate(${x}px, ${y}px) rotate(${rotation}deg)` };
}
function toPoint({ clientX, clientY }: Touch): Point {
  return { x: clientX, y: clientY };
}
