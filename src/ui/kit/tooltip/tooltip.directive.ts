/*
 * Turns pointer events on an element into the delayed coming and going of a TooltipComponent in a
 * CDK overlay. Entering, leaving and a press outside feed one subject, whose pipeline waits for
 * the delay and then calls show() or hide(). Overlay and body are created on the first show, kept
 * for later ones and disposed of with the directive. Text, variant and position are handed to the
 * body on each show, so a change while it is visible waits for the next one.
 */
import {
  ConnectedPosition,
  FlexibleConnectedPositionStrategy,
  OverlayRef,
  createFlexibleConnectedPositionStrategy,
  createOverlayRef,
} from '@angular/cdk/overlay';
import { ComponentPortal } from '@angular/cdk/portal';
import {
  ComponentRef,
  DestroyRef,
  Directive,
  ElementRef,
  HostAttributeToken,
  Injector,
  TemplateRef,
  computed,
  inject,
  input,
  numberAttribute,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { EMPTY, Subject, concat, defer, fromEvent, map, switchMap, take, timer } from 'rxjs';
import { getScrollableParent } from '@/core/util/scrolling';
import { TooltipComponent, TooltipPosition, TooltipVariant } from './tooltip.component';

const OFFSET = 5;
/** The body of a shortcut has a margin already. */
const SHORTCUT_OFFSET = 3;
/**
 * The keys have to be names of inputs of TooltipComponent, since show() passes each of them to
 * setInput.
 */
const SHORTCUT_LOOK = {
  backgroundColor: 'var(--clr-surface-accent)',
  borderRadius: 'var(--border-radius-md)',
  boxShadow: 'var(--webapp-box-shadow-small)',
};

/**
 * For 'top' with an offset of 5, the bottom edge of the body meets the top edge of the element and
 * is then moved by -5 pixels, up and away from it. Each case replaces one axis of `center`, so the
 * other stays centred.
 */
function toPlacement(position: TooltipPosition, offset: number): ConnectedPosition {
  const center = { originX: 'center', originY: 'center', overlayX: 'center', overlayY: 'center' } as const;
  switch (position) {
    case 'top':
      return { ...center, originY: 'top', overlayY: 'bottom', offsetY: -offset };
    case 'bottom':
      return { ...center, originY: 'bottom', overlayY: 'top', offsetY: offset };
    case 'left':
      return { ...center, originX: 'start', overlayX: 'end', offsetX: -offset };
    case 'right':
      return { ...center, originX: 'end', overlayX: 'start', offsetX: offset };
  }
}

/** Shows a text or a template beside the element while a mouse is over it; fingers never see it. */
@Directive({
  selector: '[uiTooltip]',
  host: {
    class: 'uiTooltip',
    '[class]': 'uiTooltipPosition()',
    '[attr.aria-label]': 'ariaLabel()',
    '(pointerenter)': 'onEnter($event)',
    '(pointerleave)': 'isHovered$.next(false)',
  },
})
export class TooltipDirective {
  readonly uiTooltip = input<string | TemplateRef<unknown>>();
  readonly uiTooltipVariant = input<TooltipVariant>('standard');
  readonly uiTooltipPosition = input<TooltipPosition>();
  /** In milliseconds, before it comes and before it goes. */
  readonly uiTooltipDelay = input(200, { transform: (delay: unknown) => numberAttribute(delay, 0) });
  /**
   * Read on entering only: switching it off does not hide a tooltip that is already there.
   */
  readonly uiTooltipIsEnabled = input(true);
  readonly uiTooltipNotchEnabled = input(false);

  protected readonly isHovered$ = new Subject<boolean>();
  protected readonly ariaLabel = computed(() => {
    const content = this.uiTooltip();
    return typeof content === 'string' ? content : this.ownLabel;
  });

  /**
   * The aria-label binding writes over the static attribute, so its value is read here and given
   * back when the tooltip is a template or has no content.
   */
  private readonly ownLabel = inject(new HostAttributeToken('aria-label'), { optional: true });
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);
  private readonly injector = inject(Injector);
  /** The page moves its elements, but not what lies above them. */
  private readonly scrolledAway$ = defer(() =>
    fromEvent(getScrollableParent(this.host.nativeElement)!, 'scroll').pipe(
      take(1),
      map(() => false),
    ),
  );
  private overlay?: OverlayRef;
  private positionStrategy?: FlexibleConnectedPositionStrategy;
  private body?: ComponentRef<TooltipComponent>;

  /**
   * A new value drops the timer and the scroll listener of the one before. With a delay of 200,
   * entering at 0 and leaving at 150 cancels the show, and the hide at 350 may find no body yet.
   * The scroll listener starts once the delay is over, and its false hides without a further
   * delay.
   */
  constructor() {
    this.isHovered$
      .pipe(
        // Who comes or goes again before the time is up changes nothing
        switchMap((isHovered) =>
          concat(timer(this.uiTooltipDelay()).pipe(map(() => isHovered)), isHovered ? this.scrolledAway$ : EMPTY),
        ),
        takeUntilDestroyed(),
      )
      .subscribe((isHovered) => void (isHovered ? this.show() : this.body?.instance.hide()));
    inject(DestroyRef).onDestroy(() => this.overlay?.dispose());
  }

  /**
   * Leaving is not filtered, so a tooltip that was shown before it was disabled still goes away.
   */
  protected onEnter({ pointerType }: PointerEvent): void {
    if (this.uiTooltipIsEnabled() && pointerType !== 'touch') this.isHovered$.next(true);
  }

  private async show(): Promise<void> {
    const position = this.uiTooltipPosition() ?? 'top';
    const isShortcut = this.uiTooltipVariant() === 'shortcut';
    // Has to come before the lines below, because createBody() also sets the strategy and the
    // overlay that they use.
    const body = (this.body ??= this.createBody());
    this.positionStrategy?.withPositions([toPlacement(position, isShortcut ? SHORTCUT_OFFSET : OFFSET)]);
    const inputs = {
      content: this.uiTooltip(),
      variant: this.uiTooltipVariant(),
      notchPosition: isShortcut || this.uiTooltipNotchEnabled() ? position : '',
      ...(isShortcut && SHORTCUT_LOOK),
    };
    for (const [name, value] of Object.entries(inputs)) body.setInput(name, value);
    await body.instance.show();
    // The body has no size while its display is 'none', so it can be placed properly only after
    // its show() has given it one.
    this.overlay?.updatePosition();
  }

  private createBody(): ComponentRef<TooltipComponent> {
    this.positionStrategy = createFlexibleConnectedPositionStrategy(this.injector, this.host)
      .withFlexibleDimensions(false)
      .withPositions([toPlacement('top', OFFSET)]);
    this.overlay = createOverlayRef(this.injector, { positionStrategy: this.positionStrategy });
    // The element itself lies outside the overlay too, so pressing it also sends the tooltip away,
    // after the usual delay. The overlay stays attached between shows, which is why one
    // subscription is enough.
    this.overlay.outsidePointerEvents().subscribe(() => this.isHovered$.next(false));
    return this.overlay.attach(new ComponentPortal(TooltipComponent));
  }
}
