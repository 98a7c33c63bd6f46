import { TestBed } from '@angular/core/testing';
import { TranslationService } from '@/core/i18n/translation.service';
import { ElapsedDurationPipe } from './elapsed-duration.pipe';

const MINUTE = 60;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

it.each([
  [-HOUR, 'SECONDS'],
  [59.9, 'SECONDS'],
  [HOUR - 1, 'MINUTE 59'],
  [DAY - 1, 'HOUR 23'],
  [DAY, 'DAY 1'],
  [7 * DAY - 1, 'DAY 6'],
  [7 * DAY, 'WEEKS'],
  [NaN, 'SECONDS'],
])('%d seconds ago reads "%s"', (seconds, text) => {
  vi.useFakeTimers({ now: new Date('2026-06-01T12:00:00Z') });
  // Gives the end of the key and the count, such as "DAY 6"; without a count the join leaves a
  // space at the end, hence the trim.
  const get = (key: string, { count }: { count?: number } = {}) => [key.split('.').at(-1), count].join(' ').trim();
  TestBed.configureTestingModule({
    providers: [ElapsedDurationPipe, { provide: TranslationService, useValue: { get } }],
  });
  expect(TestBed.inject(ElapsedDurationPipe).transform(new Date(Date.now() - 1000 * seconds))).toBe(text);
  vi.useRealTimers();
});
