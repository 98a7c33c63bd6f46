/*
 * Puts overlays into the body as plain markup and checks what the handler of
 * keepBackButtonInOverlays does with a press: pass it on, close the top overlay or hold it.
 */
import { TestBed } from '@angular/core/testing';
import { Platform } from '@ionic/angular/platform';
import { keepBackButtonInOverlays } from './overlay-back-button';

let pressBack: (passOn: () => void) => void;

beforeEach(() => {
  // Catches the handler in place of registering it, so that a test can press back by calling it.
  const subscribeWithPriority = (_: number, handler: typeof pressBack) => (pressBack = handler);
  TestBed.configureTestingModule({
    providers: [{ provide: Platform, useValue: { backButton: { subscribeWithPriority } } }],
  });
  TestBed.runInInjectionContext(keepBackButtonInOverlays);
});

it.each([
  ['no overlay', '', 'passed on'],
  ['a closed one', '<ion-modal class="overlay-hidden"></ion-modal>', 'passed on'],
  ['only a toast', '<ion-toast></ion-toast>', 'passed on'],
  ['one that must be answered', '<ion-popover id="asks"></ion-popover>', 'held'],
  ['a toast over one that may be closed', '<ion-modal></ion-modal><ion-toast></ion-toast>', 'closed ion-modal'],
  [
    'one to close below one that must be answered',
    '<ion-modal></ion-modal><ion-popover id="asks"></ion-popover>',
    'held',
  ],
])('with %s a back press is handled rightly', (_, html, result) => {
  document.body.innerHTML = html;
  const events: string[] = [];
  for (const overlay of document.body.children) {
    const dismiss = () => events.push(`closed ${overlay.localName}`);
    // The markup has no Ionic behaviour here, so the two members that the handler uses are added
    // by hand.
    Object.assign(overlay, { backdropDismiss: overlay.id !== 'asks', dismiss });
  }
  pressBack(() => events.push('passed on'));
  // A held press records nothing, and the empty join then turns into 'held'.
  expect(events.join() || 'held').toBe(result);
});
