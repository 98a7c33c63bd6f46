/*
 * Checks the pipe against a frozen clock, around the limits where a count of days gives way to the
 * date.
 */
import { TestBed } from '@angular/core/testing';
import { TranslationService } from '@/core/i18n/translation.service';
import { FormatDateDifferencePipe } from './format-date-difference.pipe';

// A begun day counts as a whole one, in both directions: 20 hours give 1, and 14 days and one hour
// give 15, which reaches the default limit.
it.each([
  ['2026-06-02T08:00:00Z', undefined, '1'],
  ['2026-05-31T16:00:00Z', undefined, '1'],
  ['2026-06-15T12:00:00Z', undefined, '14'],
  ['2026-06-15T13:00:00Z', undefined, '06/15/2026'],
  ['2026-06-07T12:00:00Z', { daysLimit: 7 }, '6'],
  ['2026-06-08T12:00:00Z', { daysLimit: 7 }, '06/08/2026'],
  [undefined, undefined, ''],
  ['', undefined, ''],
])('at noon on 1 June %s with %o reads "%s"', (date, options, text) => {
  vi.useFakeTimers({ now: new Date('2026-06-01T12:00:00Z') });
  // Returns the bare count, so the expected texts don't depend on translations.
  const translationService = { get: (_: string, { count }: { count: number }) => `${count}` };
  TestBed.configureTestingModule({
    providers: [FormatDateDifferencePipe, { provide: TranslationService, useValue: translationService }],
  });
  expect(TestBed.inject(FormatDateDifferencePipe).transform(date, options)).toBe(text);
  vi.useRealTimers();
});
