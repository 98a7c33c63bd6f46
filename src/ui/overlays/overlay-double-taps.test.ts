/*
 * Taps twice on buttons in a page and a popover and checks whether the second tap gets past the
 * capturing listener of keepDoubleTapsInOneLayer to the body.
 */
import { keepDoubleTapsInOneLayer } from './overlay-double-taps';

const heard: string[] = [];
/**
 * Runs on through all cases, because the listener remembers the last tap across them.
 */
let now = 0;

beforeAll(() => {
  document.body.innerHTML = `
    <button id="open"></button><button id="delete"></button>
    <ion-popover><button id="cancel"></button></ion-popover>`;
  document.body.onclick = ({ target }) => heard.push((target as Element).id);
  keepDoubleTapsInOneLayer();
});

function tap(id: string, pauseMs: number, where?: MouseEventInit): void {
  const event = new MouseEvent('click', { bubbles: true, detail: 1, clientX: 10, clientY: 10, ...where });
  Object.defineProperty(event, 'timeStamp', { value: (now += pauseMs) });
  document.getElementById(id)?.dispatchEvent(event);
}

// Taps are 200 ms apart at the same point unless a case says otherwise. A pause of 500 exceeds the
// limit of 350, and clientX 60 lies 50 pixels from 10, beyond the 24 allowed.
it.each<[string, string, string, boolean, number?, MouseEventInit?]>([
  ['comes down on what the first has opened', 'open', 'cancel', false],
  ['comes down on what the first has uncovered', 'cancel', 'delete', false],
  ['stays in one layer', 'open', 'open', true],
  ['comes later', 'open', 'cancel', true, 500],
  ['comes elsewhere', 'open', 'cancel', true, 200, { clientX: 60 }],
  ['comes from a key', 'open', 'cancel', true, 200, { detail: 0 }],
])('a second tap that %s ("%s", then "%s") is heard: %s', (_, first, second, isHeard, pauseMs = 200, where = {}) => {
  heard.length = 0;
  // The long pause keeps this tap from pairing with the last one of the case before.
  tap(first, 5000);
  tap(second, pauseMs, where);
  expect(heard).toEqual(isHeard ? [first, second] : [first]);
});
