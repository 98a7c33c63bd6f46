/*
 * Checks the timing and the order of signals in the message service. Fake timers replace the
 * clock, so minutes pass at once.
 */
import { MessageService } from './message.service';

let messages: MessageService;
beforeEach(() => {
  vi.useFakeTimers();
  messages = new MessageService();
});
afterEach(() => vi.useRealTimers());

it('gives every call its own delay for the carousels', () => {
  const times: number[] = [];
  const start = Date.now();
  messages.onUpdateSwipers().subscribe(() => times.push(Date.now() - start));
  // Sent at 0, 50 and 100 ms, the signals arrive 500 ms later each. A debounce would let only the
  // last through, at 600.
  [0, 50, 100].forEach((time) => setTimeout(() => messages.sendOnUpdateSwipers(), time));
  vi.advanceTimersByTime(1000);
  expect(times).toEqual([500, 550, 600]);
});

it('tells of a learning page that closes, not of one that was never open', () => {
  const closed = vi.fn();
  messages.onLearnFlashcardsPageClosed().subscribe(closed);
  // Only the second and the last value follow an open page, hence two signals; the repeated false
  // gives none.
  [true, false, false, true, false].forEach((isOpen) => messages.sendLearnFlashcardsPageOpenChange(isOpen));
  expect(closed).toHaveBeenCalledTimes(2);
});

it.each([
  [4, 0],
  [6, 1],
])('a document open for %i of 5 minutes gives %i signals, also to a late listener', (minutes, signals) => {
  const closed = vi.fn();
  messages.sendDocumentOpenChange(false);
  messages.sendDocumentOpenChange(true);
  // Subscribes after the document has opened, yet the time since opening must count.
  messages.onDocumentClosedAfter(5 * 60_000).subscribe(closed);
  vi.advanceTimersByTime(minutes * 60_000);
  messages.sendDocumentOpenChange(false);
  expect(closed).toHaveBeenCalledTimes(signals);
});
