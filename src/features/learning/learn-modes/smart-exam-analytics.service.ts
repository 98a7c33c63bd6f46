/*
 * Sends two separate analytics events about help for the exam, one for the click on the help and
 * one for opening the article. Neither method keeps state or calls the other, so callers choose
 * which to send.
 */
import { Injectable, inject } from '@angular/core';
import { AnalyticsEvent } from '@/core/analytics/analytics-event';
import { AnalyticsService } from '@/session/analytics.service';

/** Counts who wants to know how the exam works. */
@Injectable({ providedIn: 'root' })
export class SmartExamAnalyticsService {
  private readonly analyticsService = inject(AnalyticsService);

  trackExamHelpClick(): void {
    this.analyticsService.trackEvent({ action: 'smart_exam_help_click' });
  }

  trackOpenHelp(): void {
    this.analyticsService.trackEvent({
      action: AnalyticsEvent.OPEN_HELP_CLICK,
      properties: { destination: 'zendesk_article', location: 'subject_progress_area', topic: 'Smart Exam' },
    });
  }
}
