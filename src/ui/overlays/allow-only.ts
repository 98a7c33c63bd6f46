import { OVERLAYS } from './overlay-back-button';

let allowed: Element | undefined;
let isListening = false;

/**
 * Closes every overlay but this one, and whatever opens later before it shows. For what ends this run of the app: a
 * question above it would be answered for nothing.
 */
export function allowOnly(overlay?: HTMLElement): void {
  allowed = overlay;
  document.querySelectorAll<HTMLIonModalElement>(OVERLAYS).forEach(closeUnlessAllowed);
  if (isListening) return;
  isListening = true;
  document.addEventListener('willPresent', ({ target }) => {
    const opening = target as HTMLIonModalElement;
    if (opening.matches(OVERLAYS)) closeUnlessAllowed(opening);
  });
}

function closeUnlessAllowed(overlay: HTMLIonModalElement): void {
  if (overlay === allowed) return;
  overlay.style.display = 'none';
  // As if it had been cancelled, so that nobody waits for its answer
  void overlay.dismiss(undefined, 'backdrop');
}
