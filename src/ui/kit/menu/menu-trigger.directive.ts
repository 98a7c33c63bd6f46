/*
 * Attaches the template of a `MenuComponent` to an overlay beside the host element and takes it
 * off again after a fade. The trigger, the backdrop, Escape and the menu's own `close` output all
 * end in `closeMenu`. `isOpen` stays true until the fade is over, so `openMenu` does nothing
 * during it. Opening and closing share one timer, which means that starting one has to cancel what
 * the other still has pending.
 */
import {
  ConnectedPosition,
  OverlayRef,
  createFlexibleConnectedPositionStrategy,
  createOverlayRef,
  createRepositionScrollStrategy,
} from '@angular/cdk/overlay';
import { TemplatePortal } from '@angular/cdk/portal';
import {
  DestroyRef,
  Directive,
  ElementRef,
  Injector,
  ViewContainerRef,
  booleanAttribute,
  effect,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { MenuComponent } from './menu.component';

/** In milliseconds, as `--duration-slow`. */
const FadeTime = 300;

/**
 * Equal edges meet: with `before` the ends of trigger and menu align and the menu grows towards
 * the start, with `after` it is the reverse.
 */
const Horizontal = {
  before: { originX: 'end', overlayX: 'end' },
  center: { originX: 'center', overlayX: 'center' },
  after: { originX: 'start', overlayX: 'start' },
} as const;
const Vertical = {
  above: { originY: 'top', overlayY: 'bottom' },
  below: { originY: 'bottom', overlayY: 'top' },
} as const;
/** Beside its item, and where that does not fit, on the other side. */
const SubMenuPositions: ConnectedPosition[] = [
  { originX: 'end', originY: 'top', overlayX: 'start', overlayY: 'top' },
  { originX: 'start', originY: 'top', overlayX: 'end', overlayY: 'top' },
];

/** Opens and closes a menu. On an item of a menu it opens a sub-menu. */
@Directive({
  selector: '[uiMenuTriggerFor]',
  exportAs: 'uiMenuTrigger',
  host: {
    class: 'ui-menu-trigger',
    'aria-haspopup': 'menu',
    '[attr.aria-expanded]': 'isMenuOpen()',
    '[class.active]': 'isSubMenuActive()',
    '(click)': 'isMenuOpen() ? closeMenu() : openMenu()',
  },
})
export class MenuTriggerDirective {
  readonly uiMenuTriggerFor = input<MenuComponent>();
  /** Whether the menu around this trigger closes with the sub-menu. */
  readonly uiMenuTriggerCloseParent = input(false, { transform: booleanAttribute });
  readonly menuOpened = output();
  /** The menu has faded out. */
  readonly menuClosed = output();

  private readonly isOpen = signal(false);
  readonly isMenuOpen = this.isOpen.asReadonly();
  readonly isSubMenuActive = signal(false);

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);
  private readonly injector = inject(Injector);
  private readonly viewContainerRef = inject(ViewContainerRef);
  private readonly parentMenu = inject(MenuComponent, { optional: true });
  private overlay?: OverlayRef;
  private timer?: ReturnType<typeof setTimeout>;
  private isClosing = false;

  constructor() {
    effect((onCleanup) => {
      // When the input names another menu, the cleanup drops the old subscription first, so only
      // the present menu can close this trigger.
      const closeRequests = this.uiMenuTriggerFor()?.close.subscribe(() => this.closeMenu());
      onCleanup(() => closeRequests?.unsubscribe());
    });
    inject(DestroyRef).onDestroy(() => {
      // A pending fade would otherwise still emit `menuClosed` from a destroyed directive. The
      // overlay is not inside the host element and has to be removed separately.
      clearTimeout(this.timer);
      this.overlay?.dispose();
    });
  }

  openMenu(): void {
    const menu = this.uiMenuTriggerFor();
    if (!menu || this.isOpen()) return;
    this.isSubMenuActive.set(!!this.parentMenu);
    // One overlay serves every opening, so position and panel class are those the menu had at the
    // first one.
    this.overlay ??= this.createOverlay(menu);
    this.overlay.attach(new TemplatePortal(menu.templateRef(), this.viewContainerRef));
    this.isOpen.set(true);
    this.menuOpened.emit();
    // It fades in from what has been drawn
    this.timer = setTimeout(() => {
      menu.visible.set(true);
      menu.menuItemRefs()[0]?.focus();
    });
  }

  closeMenu(): void {
    if (!this.isOpen() || this.isClosing) return;
    this.isClosing = true;
    // A menu closed right after opening must not be made visible by the timer of `openMenu`.
    clearTimeout(this.timer);
    this.uiMenuTriggerFor()?.visible.set(false);
    this.isSubMenuActive.set(false);
    // The trigger of the parent menu listens to this output and runs its own `closeMenu`, so both
    // menus fade together.
    if (this.uiMenuTriggerCloseParent()) this.parentMenu?.close.emit();
    this.timer = setTimeout(() => {
      this.isClosing = false;
      this.overlay?.detach();
      this.isOpen.set(false);
      this.menuClosed.emit();
    }, FadeTime);
  }

  private createOverlay(menu: MenuComponent): OverlayRef {
    const overlay = createOverlayRef(this.injector, {
      positionStrategy: createFlexibleConnectedPositionStrategy(this.injector, this.host).withPositions(
        this.parentMenu ? SubMenuPositions : [{ ...Horizontal[menu.xPosition()], ...Vertical[menu.yPosition()] }],
      ),
      scrollStrategy: createRepositionScrollStrategy(this.injector),
      hasBackdrop: true,
      backdropClass: 'cdk-overlay-transparent-backdrop',
      panelClass: menu.panelClass(),
    });
    overlay.backdropClick().subscribe(() => this.closeMenu());
    // The focus has moved into the menu, but the key is heard from everywhere
    overlay.keydownEvents().subscribe((event) => {
      if (event.key !== 'Escape') return;
      this.closeMenu();
      // Focus returns at once, without waiting for the fade.
      this.host.nativeElement.focus();
    });
    return overlay;
  }
}
