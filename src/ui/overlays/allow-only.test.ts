/*
 * Runs allowOnly against stub popovers whose dismiss is a mock, so being closed means that dismiss
 * was called.
 */
import { allowOnly } from './allow-only';

/** As much of an overlay as the function needs. */
function open(): { overlay: HTMLElement; isClosed: () => boolean } {
  const dismiss = vi.fn();
  const overlay = Object.assign(document.createElement('ion-popover'), { dismiss });
  document.body.append(overlay);
  // Has to bubble, since allowOnly listens on the document.
  overlay.dispatchEvent(new Event('willPresent', { bubbles: true }));
  return { overlay, isClosed: () => dismiss.mock.calls.length > 0 };
}

it('leaves one dialog alone on the screen, until another one takes its place', () => {
  const [before, update] = [open(), open()];
  allowOnly(update.overlay);
  const question = open();
  expect([before, update, question].map(({ isClosed }) => isClosed())).toEqual([true, false, true]);
  // Without an argument no overlay is allowed, so the one spared before is closed too.
  allowOnly();
  expect(update.isClosed()).toBe(true);
});
