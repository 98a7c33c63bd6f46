/*
 * Works out the text below each chart point by counting back from today in calendar units. Days
 * and months are named in the current language, weeks by their ISO number.
 */
import { Injectable, inject } from '@angular/core';
import { TranslationService } from '@/core/i18n/translation.service';
import { calendarDaysBetween } from '@/core/util/dates';
import { StatisticsScope } from './statistics-scope';

/** Names the days, weeks or months below a chart, the oldest first. */
@Injectable({ providedIn: 'root' })
export class StatsLabelsService {
  private readonly translationService = inject(TranslationService);

  getStatisticsLabels(scope: StatisticsScope, count: number): readonly string[] {
    // Taken once, so that midnight cannot fall between two labels.
    const now = new Date();
    // With a count of 6, the first label lies 5 periods back and the last 0.
    return Array.from({ length: count }, (_, i) => this.getLabel(scope, now, count - 1 - i));
  }

  private getLabel(scope: StatisticsScope, now: Date, periodsAgo: number): string {
    const locale = this.translationService.currentLanguage;
    const [year, month, day] = [now.getFullYear(), now.getMonth(), now.getDate()];
    // By the calendar: not every day has 24 hours
    switch (scope) {
      case 'daily':
        if (!periodsAgo) return this.translationService.get('STATS.TODAY');
        // A day of 0 or less rolls back into the month before.
        return new Date(year, month, day - periodsAgo).toLocaleDateString(locale, { weekday: 'short' });
      case 'weekly': {
        const week = isoWeekOf(new Date(year, month, day - 7 * periodsAgo));
        return this.translationService.get('STATS.WEEK_OF_YEAR', { weekOfYear: String(week).padStart(2, '0') });
      }
      case 'monthly':
        // Without a day this means the 1st, which every month has.
        return new Date(year, month - periodsAgo).toLocaleDateString(locale, { month: 'short' });
    }
  }
}

/** A week belongs to the year of its Thursday. */
function isoWeekOf(date: Date): number {
  // Friday 1 January 2021 gives 1 + 3 - 4 = 0, so Thursday 31 December 2020. That is 365 days
  // after 1 January, and 1 + floor(365 / 7) is week 53.
  const thursday = new Date(date.getFullYear(), date.getMonth(), date.getDate() + 3 - ((date.getDay() + 6) % 7));
  return 1 + Math.floor(calendarDaysBetween(thursday, new Date(thursday.getFullYear(), 0)) / 7);
}
