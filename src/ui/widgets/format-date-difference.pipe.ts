import { Pipe, PipeTransform, inject } from '@angular/core';
import { TranslationService } from '@/core/i18n/translation.service';
import { DateValue, formatLocaleDate, getDayDifference, isInvalidDate } from '@/core/util/dates';

export interface DateDifferenceOptions {
  /** From so many days on the date itself is shown. */
  readonly daysLimit?: number;
  /** Gets the days as `count`. */
  readonly translationKey?: string;
}

/** "3 days" to or since a date, or the date when it is far away. Impure: the text changes with time and language. */
@Pipe({ name: 'formatDateDifference', pure: false })
export class FormatDateDifferencePipe implements PipeTransform {
  private readonly translationService = inject(TranslationService);

  transform(
    date: DateValue | null | undefined,
    { daysLimit = 15, translationKey = 'GLOBAL.DAYS_INTERVAL' }: DateDifferenceOptions = {},
  ): string {
    if (date === null || date === undefined || isInvalidDate(new Date(date))) return '';
    const count = getDayDifference(date);
    return count >= daysLimit
      ? formatLocaleDate(new Date(date))
      : this.translationService.get(translationKey, { count });
  }
}
