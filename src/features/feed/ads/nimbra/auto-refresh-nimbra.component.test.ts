/*
 * Runs the rotating offers on fake timers with three stub offers, and reads from the picture's alt
 * text which one is showing.
 */
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { AppActiveService } from '@/core/platform/app-active.service';
import { AnalyticsService } from '@/session/analytics.service';
import { AdLocation } from '@/models/ad-location';
import { AdsBaseService } from '../../public/ads.service';
import { AutoRefreshNimbraComponent } from './auto-refresh-nimbra.component';

it('gives every offer half a minute, and the next one its turn after a long absence only', () => {
  vi.useFakeTimers();
  const ads = ['a', 'b', 'c'].map((name, id) => ({
    id,
    campaignName: name,
    imageLandscape: `https://ads.example/${name}`,
  }));
  // This stub never reports anything, so only the `isVisible` input hides the offer here.
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      observe = vi.fn();
      disconnect = vi.fn();
    },
  );
  TestBed.configureTestingModule({
    providers: [
      { provide: AdsBaseService, useValue: { getAds: () => of(ads) } },
      { provide: AnalyticsService, useValue: {} },
      { provide: AppActiveService, useValue: { isAppActive$: of(true) } },
    ],
  });
  const fixture = TestBed.createComponent(AutoRefreshNimbraComponent);
  fixture.componentRef.setInput('location', AdLocation.MOBILE_CREATE_FLASHCARD);
  // Renders before the clock moves, so that the new visibility takes effect, and again afterwards
  // to bring the timer's result into the page.
  const shownAfter = (seconds: number, isVisible = true) => {
    fixture.componentRef.setInput('isVisible', isVisible);
    fixture.detectChanges();
    vi.advanceTimersByTime(1000 * seconds);
    fixture.detectChanges();
    return (fixture.nativeElement as HTMLElement).querySelector('img')?.alt;
  };
  // The seconds add up from call to call: 0 + 29 + 1 makes 30 and brings b, and after c the row
  // starts over.
  expect([0, 29, 1, 30, 30].map((seconds) => shownAfter(seconds))).toEqual(['a', 'a', 'b', 'c', 'a']);
  // Five seconds away are within the patience, so the period runs on: 5 + 24 + 1 = 30.
  expect([shownAfter(5, false), shownAfter(24), shownAfter(1)]).toEqual(['a', 'a', 'b']);
  // Fifteen seconds away stop the period. On return c comes at once and has a full turn of its
  // own, so it is still there after 29 seconds.
  expect([shownAfter(15, false), shownAfter(0), shownAfter(29)]).toEqual(['b', 'c', 'c']);
  vi.useRealTimers();
  vi.unstubAllGlobals();
});
