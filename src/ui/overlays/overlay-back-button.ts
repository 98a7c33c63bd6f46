import { inject } from '@angular/core';
import { Platform } from '@ionic/angular/platform';

const OVERLAYS = ['ion-alert', 'ion-action-sheet', 'ion-loading', 'ion-modal', 'ion-popover'];
/** Just after Ionic's own handler, which closes the top overlay if a tap beside it would. */
const PRIORITY = 99;

/**
 * Keeps the phone's back button from changing the page below an open overlay: Ionic lets the press through when the
 * overlay must be answered, and when a toast lies on top of it.
 */
export function keepBackButtonInOverlays(): void {
  inject(Platform).backButton.subscribeWithPriority(PRIORITY, (passOn) => {
    const isOpen = (overlay: Element) => !overlay.classList.contains('overlay-hidden');
    const top = [...document.querySelectorAll<HTMLIonModalElement>(OVERLAYS.join())].filter(isOpen).at(-1);
    if (!top) passOn();
    else if (top.backdropDismiss) void top.dismiss(undefined, 'backdrop');
  });
}
