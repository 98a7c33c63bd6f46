/*
 * Turns a date into a text about how long ago it was, in the largest unit that fits. The limits
 * are tried from a week downwards, and the units between carry a count, while weeks and seconds
 * have a fixed text without one.
 */
import { Pipe, PipeTransform, inject } from '@angular/core';
import { TranslationService } from '@/core/i18n/translation.service';
import { DateValue, DurationSeconds, secondsSince } from '@/core/util/dates';

/** "3 days ago". Impure, as all texts: they can come after the date, and in another language. */
@Pipe({ name: 'elapsedDuration', pure: false })
export class ElapsedDurationPipe implements PipeTransform {
  private readonly translationService = inject(TranslationService);

  transform(date: DateValue): string {
    // A date in the future gives a negative number and an invalid one NaN; neither passes a
    // comparison, so both end at the text for seconds.
    const seconds = secondsSince(date);
    if (seconds >= DurationSeconds.WEEK) return this.translationService.get('GLOBAL.ELAPSED_TIME.WEEKS');
    if (seconds >= DurationSeconds.DAY) return this.count('DAY', seconds / DurationSeconds.DAY);
    if (seconds >= DurationSeconds.HOUR) return this.count('HOUR', seconds / DurationSeconds.HOUR);
    if (seconds >= DurationSeconds.MINUTE) return this.count('MINUTE', seconds / DurationSeconds.MINUTE);
    return this.translationService.get('GLOBAL.ELAPSED_TIME.SECONDS');
  }

  private count(unit: string, count: number): string {
    // Only full units count: a second less than a day is 23.99 hours and reads 23.
    return this.translationService.get(`GLOBAL.ELAPSED_TIME.${unit}`, { count: Math.floor(count) });
  }
}
