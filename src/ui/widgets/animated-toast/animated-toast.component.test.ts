/*
 * Runs one toast through its whole life on a fake clock and reads, just before and at each change,
 * whether it is slid in and how often it has asked to be hidden.
 */
import { TestBed } from '@angular/core/testing';
import { AnimatedToastComponent } from './animated-toast.component';

test('a toast slides in, rests, slides out, and only then asks to be hidden', async () => {
  vi.useFakeTimers();
  const fixture = TestBed.createComponent(AnimatedToastComponent);
  const closeRequest = vi.fn();
  fixture.componentInstance.closeRequest.subscribe(closeRequest);
  fixture.componentRef.setInput('show', true);
  const stateAfter = async (milliseconds: number) => {
    await vi.advanceTimersByTimeAsync(milliseconds);
    fixture.detectChanges();
    return [(fixture.nativeElement as HTMLElement).classList.contains('slid-in'), closeRequest.mock.calls.length];
  };
  fixture.detectChanges();
  // Sliding in (500 ms) and the default rest (2000 ms) end at 2500 ms.
  expect(await stateAfter(2499)).toEqual([true, 0]);
  expect(await stateAfter(1)).toEqual([false, 0]);
  expect(await stateAfter(499)).toEqual([false, 0]);
  expect(await stateAfter(1)).toEqual([false, 1]);
});
