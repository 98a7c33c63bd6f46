/*
 * Builds each dialog from an overlay, a container and a DialogRef, and keeps the open ones in a
 * stack. Opening puts a dialog on top, makes all below it inert and moves the focus into it. Once
 * it has closed, the afterClosed handler takes it off the stack, frees what is now on top and
 * gives the focus back.
 */
import { createGlobalPositionStrategy, createOverlayRef } from '@angular/cdk/overlay';
import { ComponentPortal } from '@angular/cdk/portal';
import { ApplicationRef, Injectable, Injector, type TemplateRef, type Type, inject } from '@angular/core';
import { Router } from '@angular/router';
import { Platform } from '@ionic/angular/platform';
import { type DialogConfig, DialogDataToken } from './dialog-config';
import { DialogContainerComponent, type DialogTemplateContext } from './dialog-container.component';
import { DialogRef } from './dialog-ref';

/** Opens the kit's own dialogs. Only the topmost takes input, while the rest of the app waits. */
@Injectable({ providedIn: 'root' })
export class DialogService {
  private readonly applicationRef = inject(ApplicationRef);
  private readonly injector = inject(Injector);
  private readonly router = inject(Router);
  /**
   * Oldest first; the last one is the topmost.
   */
  private openDialogs: readonly DialogRef[] = [];
  /**
   * Only rises, so generated ids are not used twice, even after dialogs have closed.
   */
  private openedCount = 0;

  constructor() {
    // Before the screen framework, which would close a sheet below the dialog or leave the page
    inject(Platform).backButton.subscribeWithPriority(101, (passOn) => {
      const top = this.getTop();
      // A dialog with disableClose stays open but still uses up the key press, as passOn is not
      // called.
      if (top) top.doCloseIfDismissible();
      else passOn();
    });
  }

  open<Result = unknown, Content = unknown>(
    content: Type<Content> | TemplateRef<DialogTemplateContext>,
    config: DialogConfig = {},
  ): DialogRef<Result, Content> {
    const id = `dialog-${this.openedCount++}`;
    // Read before the overlay exists, since the focus moves into the dialog below.
    const previousFocus = document.activeElement;
    const { dialogRef, container } = this.createDialog<Result, Content>({ ...config, id: config.id ?? id });
    dialogRef.componentInstance = container.attach(content, dialogRef);

    this.openDialogs = [...this.openDialogs, dialogRef];
    this.letOnlyTopTakeInput();
    dialogRef.overlay.overlayElement.querySelector<HTMLElement>('ui-dialog-container')?.focus();
    // Comes after the exit animation, when the overlay is already disposed.
    dialogRef.afterClosed.subscribe(() => {
      this.openDialogs = this.openDialogs.filter((dialog) => dialog !== dialogRef);
      // Has to come before the focus returns: an inert element can't take it.
      this.letOnlyTopTakeInput();
      if (previousFocus instanceof HTMLElement) previousFocus.focus();
    });
    return dialogRef;
  }

  /** Closes the dialog with that id, or the topmost one. */
  dismiss(result?: unknown, id?: string): void {
    const dialog = id === undefined ? this.getTop() : this.openDialogs.find(({ config }) => config.id === id);
    dialog?.doClose(result);
  }

  getTop(): DialogRef | undefined {
    return this.openDialogs.at(-1);
  }

  private createDialog<Result, Content>(config: DialogConfig & { readonly id: string }) {
    // The caller's overlayConfig is spread last and so wins over these defaults.
    const overlay = createOverlayRef(this.injector, {
      positionStrategy: createGlobalPositionStrategy(this.injector).centerHorizontally().centerVertically(),
      hasBackdrop: true,
      backdropClass: 'ui-dialog-backdrop',
      ...config.overlayConfig,
    });
    // The container reads its data while it is being constructed, so the data must come by
    // injector and not by input.
    const injector = Injector.create({
      parent: this.injector,
      providers: [{ provide: DialogDataToken, useValue: config.data }],
    });
    const container = overlay.attach(new ComponentPortal(DialogContainerComponent, config.viewContainerRef, injector));
    container.setInput('showCloseButton', config.showCloseButton ?? true);
    container.setInput('hasContainerSpacing', config.hasContainerSpacing ?? true);
    // For "dialog-0" this gives "dialog-0-title dialog-0-subtitle", the ids that the title and
    // subtitle slots build for themselves.
    container.setInput('labelledBy', `${config.id}-title ${config.id}-subtitle`);
    // Makes the place for the content
    container.changeDetectorRef.detectChanges();
    // Subscribes to the container's `opened` at once, before the content is attached.
    const dialogRef = new DialogRef<Result, Content>(config, overlay, container.instance, this.router);
    return { dialogRef, container: container.instance };
  }

  /**
   * Works everything out anew from the stack. With two dialogs open, the app's roots and the first
   * dialog are inert and the second is not; with none open, the roots are freed.
   */
  private letOnlyTopTakeInput(): void {
    const top = this.getTop();
    const roots = this.applicationRef.components.map(({ location }) => location.nativeElement as HTMLElement);
    for (const root of roots) setInert(root, !!top);
    for (const dialog of this.openDialogs) setInert(dialog.overlay.hostElement, dialog !== top);
  }
}

/**
 * The mere presence of the attribute makes an element inert, so switching it off means removing
 * it.
 */
function setInert(element: HTMLElement, isInert: boolean): void {
  if (isInert) element.setAttribute('inert', 'inert');
  else element.removeAttribute('inert');
}
