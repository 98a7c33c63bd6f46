/** Two taps that are no further apart are one double tap. */
const MAX_PAUSE_MS = 350;
const MAX_DISTANCE_PX = 24;

const LAYERS = 'ion-modal, ion-popover, ion-alert, ion-action-sheet, ion-toast, .cdk-overlay-container, [popover]';

/**
 * Lets the second tap of a double tap do nothing when the first one has opened or closed something: it would press what
 * has come to lie under the finger, such as a button of the dialog, or the one behind it.
 */
export function keepDoubleTapsInOneLayer(): void {
  let last: PointerEvent | undefined;
  /** What the finger first came down on; null for a page. */
  let layer: Element | null;
  document.addEventListener(
    'click',
    (event) => {
      const tapped = (event.target as Element).closest(LAYERS);
      if (!last || !isDoubleTap(last, event)) layer = tapped;
      else if (tapped !== layer) {
        event.stopImmediatePropagation();
        event.preventDefault();
      }
      last = event;
    },
    { capture: true },
  );
}

function isDoubleTap(first: PointerEvent, second: PointerEvent): boolean {
  // Keys and scripts click as well. A mouse counts its clicks itself, a finger does not on every phone
  if (!second.detail || (second.pointerType === 'mouse' && second.detail === 1)) return false;
  const distance = Math.hypot(second.clientX - first.clientX, second.clientY - first.clientY);
  return second.timeStamp - first.timeStamp < MAX_PAUSE_MS && distance < MAX_DISTANCE_PX;
}
