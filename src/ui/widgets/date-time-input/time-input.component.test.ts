/*
 * Gives one input a row of usable and unusable times on a fixed clock, then checks what it told
 * and what it shows.
 */
import { TestBed } from '@angular/core/testing';
import { provideTexts } from '@/core/i18n/texts.testing';
import { TimeInputComponent } from './time-input.component';

it('starts at the next quarter of an hour, and tells this and every time that it is given', () => {
  vi.useFakeTimers({ now: new Date(2026, 5, 30, 23, 50) });
  TestBed.configureTestingModule({ providers: [provideTexts()] });
  const fixture = TestBed.createComponent(TimeInputComponent);
  const told: string[] = [];
  fixture.componentInstance.timeChange.subscribe((time) => told.push(time));
  for (const time of [undefined, '18:00:00', '', 'soon', '7:5']) {
    fixture.componentRef.setInput('time', time);
    fixture.detectChanges();
  }
  // 23:50 leads to 00:00, "18:00:00" loses its seconds, and "" and "soon" keep 18:00, which is not
  // told twice.
  expect(told).toEqual(['00:00', '18:00', '7:5']);
  expect(fixture.nativeElement.textContent).toContain('7:05');
  vi.useRealTimers();
});
