/*
 * Finds the exact millisecond at which the header gets its close button, for both ways the
 * countdown can begin: a loaded image, or the end of the wait for one.
 */
import { TestBed } from '@angular/core/testing';
import { Platform } from '@ionic/angular/platform';
import { AdsBaseService } from '../public/ads.service';
import { InterstitialNimbraComponent } from './interstitial-nimbra.component';

it.each([
  ['soon after it has come', true, 3600, 1],
  ['in the end when it never comes, which is no view of it', false, 13_600, 0],
])('an offer on the whole screen can be closed %s', (_, loads, wait, views) => {
  vi.useFakeTimers();
  const sendImpressionEvent = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      { provide: AdsBaseService, useValue: { sendImpressionEvent } },
      { provide: Platform, useValue: { backButton: { subscribeWithPriority: () => ({ unsubscribe: vi.fn() }) } } },
    ],
  });
  const fixture = TestBed.createComponent(InterstitialNimbraComponent);
  fixture.componentRef.setInput('ad', { id: 1, imageLandscape: 'https://ads.example/a' });
  const page = fixture.nativeElement as HTMLElement;
  // Rendering first lets effects set their timers at the present fake time; rendering again shows
  // the button.
  const pass = (time: number) => {
    fixture.detectChanges();
    vi.advanceTimersByTime(time);
    fixture.detectChanges();
    return !!page.querySelector('header button');
  };
  pass(0);
  if (loads) page.querySelector('img')!.dispatchEvent(new Event('load'));
  else pass(10_000);
  // 3600 is 500 of delay plus 31 ticks of 100. Without a load 10 000 go first, which leaves 13 600
  // - 10 001 = 3599, and then the last 1.
  expect([pass(loads ? wait - 1 : wait - 10_001), pass(1)]).toEqual([false, true]);
  expect(sendImpressionEvent).toHaveBeenCalledTimes(views);
  vi.useRealTimers();
});
