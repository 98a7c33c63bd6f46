import { inject } from '@angular/core';
import { CanActivateChildFn, Router } from '@angular/router';

/** Frames stand still while the app is in the background. */
const LONGEST_WAIT_MS = 100;

let waitedFor: number | undefined;

/** Lets the pressed button show before the next page is built, which can take a phone a third of a second. */
export const nextFrameGuard: CanActivateChildFn = async () => {
  const router = inject(Router);
  const id = router.currentNavigation()?.id;
  // Asked for each level of the address, and at the start there is nothing to show yet
  if (router.navigated && id !== waitedFor) await nextFrame();
  waitedFor = id;
  return true;
};

function nextFrame(): Promise<void> {
  return new Promise((resolve) => {
    // Runs before the frame is painted, and the timer after it
    requestAnimationFrame(() => setTimeout(resolve));
    setTimeout(resolve, LONGEST_WAIT_MS);
  });
}
