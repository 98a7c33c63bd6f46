import { DestroyRef, ElementRef, inject } from '@angular/core';
import { Platform } from '@ionic/angular/platform';

export const OVERLAYS = 'ion-alert, ion-action-sheet, ion-loading, ion-modal, ion-popover';
/** Just before Ionic's own handler, which closes the top overlay if a tap beside it would. */
const WITHIN_OVERLAY_PRIORITY = 101;
/** Just after it. */
const PRIORITY = 99;

/**
 * Keeps the phone's back button from changing the page below an open overlay: Ionic lets the press through when the
 * overlay must be answered, and when a toast lies on top of it.
 */
export function keepBackButtonInOverlays(): void {
  inject(Platform).backButton.subscribeWithPriority(PRIORITY, (passOn) => {
    const top = findTopOverlay();
    if (!top) passOn();
    else if (top.backdropDismiss) void top.dismiss(undefined, 'backdrop');
  });
}

/**
 * Lets the phone's back button go back within the element that calls this, in place of closing the overlay or leaving the
 * page around it. `goBack` answers whether there was a way back.
 */
export function goBackWithBackButton(goBack: () => boolean): void {
  const host = inject<ElementRef<Element>>(ElementRef).nativeElement;
  const backButton = inject(Platform).backButton.subscribeWithPriority(WITHIN_OVERLAY_PRIORITY, (passOn) => {
    const isOnTop = host.closest(OVERLAYS) === findTopOverlay() && !host.closest('[inert], .ion-page-hidden');
    if (!isOnTop || !goBack()) passOn();
  });
  inject(DestroyRef).onDestroy(() => backButton.unsubscribe());
}

/** As if the user had tapped beside each of them. One that must be answered stays, and so does what lies below it. */
export async function closeOverlays(): Promise<void> {
  for (let top = findTopOverlay(); top?.backdropDismiss; top = findTopOverlay())
    if (!(await top.dismiss(undefined, 'backdrop'))) return;
}

export function findTopOverlay(): HTMLIonModalElement | null {
  const overlays = [...document.querySelectorAll<HTMLIonModalElement>(OVERLAYS)];
  return overlays.findLast(({ classList }) => !classList.contains('overlay-hidden')) ?? null;
}
