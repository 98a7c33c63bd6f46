import { inject } from '@angular/core';
import { AppStoreFacade } from './app-store.facade';

/** Switches the swipe from the left edge off while a page is open whose work would be gone with it. */
export function leaveByButtonOnly(page: HTMLElement): void {
  const appStoreFacade = inject(AppStoreFacade);
  page.addEventListener('ionViewDidEnter', () => appStoreFacade.setSwipeGestureEnabled(false));
  // The next page may switch it off again before this one has left
  page.addEventListener('ionViewWillLeave', () => appStoreFacade.setSwipeGestureEnabled(true));
}
