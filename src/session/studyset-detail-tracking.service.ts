/*
 * Sends two kinds of analytics event: one when a studyset opens, one when a tab is switched. The
 * source is held here between two calls, so `setCurrentTrackingSource` has to come before
 * `trackStudysetOpen`, which uses it up. Tabs are reported under short fixed names.
 */
import { Injectable, inject } from '@angular/core';
import { AnalyticsEvent } from '@/core/analytics/analytics-event';
import { StudysetDetailTab } from '@/models/studyset-detail-tab';
import { AnalyticsService } from './analytics.service';

/**
 * The `Record` over the whole enum makes a new tab without a name a type error.
 */
const StudysetTabTrackingNames: Readonly<Record<StudysetDetailTab, string>> = {
  [StudysetDetailTab.ALL_CONTENT_OVERVIEW]: 'all',
  [StudysetDetailTab.FLASHCARD_OVERVIEW]: 'flashcards',
  [StudysetDetailTab.DOCUMENT_OVERVIEW]: 'documents',
  [StudysetDetailTab.NOTES_OVERVIEW]: 'notes',
  [StudysetDetailTab.EXPLANATION_OVERVIEW]: 'explanations',
  [StudysetDetailTab.EXERCISE_OVERVIEW]: 'exercises',
};

/** Reports from where studyset pages are opened, and how their tabs are changed. */
@Injectable({ providedIn: 'root' })
export class StudysetDetailTrackingService {
  private readonly analyticsService = inject(AnalyticsService);
  private source: string | undefined;

  /** Of the next page that opens. */
  setCurrentTrackingSource(source: string | undefined): void {
    this.source = source;
  }

  trackStudysetOpen(): void {
    this.analyticsService.trackEvent({ action: AnalyticsEvent.STUDYSET_OPEN, properties: { source: this.source } });
    // Forgotten once reported, so that a later opening without a source of its own does not repeat
    // this one.
    this.source = undefined;
  }

  trackTabChange(tab: StudysetDetailTab, action = 'tab_click'): void {
    this.analyticsService.trackEvent({
      action: AnalyticsEvent.STUDYSET_TAB_SWITCH,
      properties: { location: StudysetTabTrackingNames[tab], action },
    });
  }
}
