/*
 * Checks which events the modal reports, and in which order, between its creation and its
 * destruction. Each case collects the events from a fake analytics service as short strings, taps
 * one button and destroys the component.
 */
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { AnalyticsBaseService } from '@/core/analytics/analytics-base.service';
import { TrackedEvent } from '@/core/analytics/analytics-event';
import { provideTexts } from '@/core/i18n/texts.testing';
import { TryWebModalComponent } from './try-web-modal.component';

// The fake clock also drives Date.now, so it must be in place before the component notes its time
// of creation.
beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

it.each([
  ['TRY_WEBAPP.CONFIRM_BUTTON', ['show', 'tap', 'open 2.5']],
  ['TRY_WEBAPP.CANCEL_BUTTON', ['show', 'close', 'open 2.5']],
])('after a tap on %s it reports %s', (label, expected) => {
  const events: string[] = [];
  // Drops the common prefix and appends the values of the properties, which makes 'open 2.5' of an
  // open event with an elapsedTime of 2.5.
  const trackEvent = ({ action, properties }: TrackedEvent) =>
    events.push([action.replace('modal_webappconversion_', ''), ...Object.values(properties ?? {})].join(' '));
  TestBed.configureTestingModule({
    providers: [
      { provide: AnalyticsBaseService, useValue: { trackEvent } },
      { provide: NavController, useValue: { navigateForward: () => Promise.resolve(true) } },
      provideTexts(),
    ],
  });
  const fixture = TestBed.createComponent(TryWebModalComponent);
  fixture.detectChanges();
  // 2500 ms on the fake clock are the 2.5 s that both cases expect.
  vi.advanceTimersByTime(2500);
  const buttons = [...(fixture.nativeElement as HTMLElement).querySelectorAll('button')];
  buttons.find(({ textContent }) => textContent.includes(label))?.click();
  // No ion-modal surrounds the component here, so a tap on either button dismisses nothing. The
  // last events come only with this call.
  fixture.destroy();
  expect(events).toEqual(expected);
});
