import { OverlayRef, createGlobalPositionStrategy, createOverlayRef } from '@angular/cdk/overlay';
import { TemplatePortal } from '@angular/cdk/portal';
import { DestroyRef, Injector, TemplateRef, ViewContainerRef, effect, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Subscription } from 'rxjs';
import { fromEvents } from '@/core/util/dom-streams';
import { LoadingService } from '@/ui/overlays/loading/loading.service';

/** Holds the toolbar of a text field at the bottom of the screen, above the keyboard. */
export class ToolbarOverlay {
  private readonly injector = inject(Injector);
  private readonly viewContainerRef = inject(ViewContainerRef);
  private overlay?: OverlayRef;
  private keyboard?: Subscription;

  constructor() {
    // It lies above everything, also above what covers the app while a card or picture is sent
    const isLoading = toSignal(inject(LoadingService).isLoading$, { initialValue: false });
    effect(() => {
      const visibility = isLoading() ? 'hidden' : '';
      if (this.overlay) this.overlay.overlayElement.style.visibility = visibility;
    });
    inject(DestroyRef).onDestroy(() => {
      this.detach();
      this.overlay?.dispose();
    });
  }

  attach(template: TemplateRef<unknown>): void {
    this.overlay ??= createOverlayRef(this.injector, { width: '100%', panelClass: 'richtext-toolbar-overlay-panel' });
    if (this.overlay.hasAttached()) return;
    this.place(this.overlay);
    this.overlay.attach(new TemplatePortal(template, this.viewContainerRef));
    const { visualViewport } = window;
    if (!visualViewport) return;
    this.keyboard = fromEvents(visualViewport, ['resize', 'scroll']).subscribe(() => this.place(this.overlay!));
  }

  detach(): void {
    this.keyboard?.unsubscribe();
    this.overlay?.detach();
  }

  /** The keyboard of a phone's browser covers the page, where that of the app makes it smaller. */
  private place(overlay: OverlayRef): void {
    const { height = innerHeight, offsetTop = 0 } = window.visualViewport ?? {};
    const covered = Math.max(0, Math.round(innerHeight - height - offsetTop));
    overlay.updatePositionStrategy(
      createGlobalPositionStrategy(this.injector).bottom(`${covered}px`).centerHorizontally(),
    );
  }
}
