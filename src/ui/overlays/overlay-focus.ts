import { DestroyRef, ElementRef, inject } from '@angular/core';
import { findTopOverlay } from './overlay-back-button';

/** Ionic's sign on an overlay that no longer takes back the focus. */
const FREE = 'ion-disable-focus-trap';

/**
 * Lets what a choice in a sheet has opened keep the focus, such as a new text field: Ionic would take it back into the
 * sheet for as long as that moves out, and what is typed would go nowhere.
 */
export function letFocusLeaveClosingOverlays(): void {
  for (const event of ['ionModalWillDismiss', 'ionPopoverWillDismiss'])
    document.addEventListener(event, ({ target }) => {
      const { classList } = target as Element;
      if (classList.contains(FREE)) return;
      classList.add(FREE);
      // Some open again
      target!.addEventListener('didDismiss', () => classList.remove(FREE), { once: true });
    });
}

/**
 * Lets the element that calls this take the focus while an overlay is open below it. Ionic would give it back to the
 * overlay at once, and no key would arrive.
 */
export function takeFocusAboveOverlays(): void {
  const host = inject<ElementRef<Element>>(ElementRef).nativeElement;
  const release = (event: FocusEvent) => {
    if (event.composedPath().includes(host)) findTopOverlay()?.classList.add(FREE);
  };
  // The window hears of it before the document, where Ionic listens
  window.addEventListener('focus', release, { capture: true });
  inject(DestroyRef).onDestroy(() => window.removeEventListener('focus', release, { capture: true }));
}

/**
 * Gives the page back to screen readers once nothing is open above it. Ionic does so only when the last overlay is also
 * the last to start closing, and not when a sheet closes below an alert.
 */
export function showPageAfterOverlays(): void {
  for (const overlay of ['Modal', 'Popover', 'Alert', 'ActionSheet', 'Loading'])
    document.addEventListener(`ion${overlay}DidDismiss`, () => {
      // By then it has left the document
      setTimeout(() => {
        if (findTopOverlay()) return;
        document.querySelector('ion-router-outlet')?.removeAttribute('aria-hidden');
        document.body.classList.remove('backdrop-no-scroll');
      });
    });
}
