/*
 * Shows the parts of a note one below the other and handles clicks on links for all of them in one
 * listener on the host. A link that carries the ids of a note is looked up on the server first,
 * and opens inside the app if that note has text. Other links, and those whose note was not found,
 * go to the in-app browser service by their `href`. The tracked event tells the three outcomes
 * apart.
 */
import { Component, booleanAttribute, inject, input } from '@angular/core';
import { firstValueOrNull } from '@/core/util/stream-operators';
import { SummaryService } from '@/data/api/summaries/summary.service';
import { SummaryElement } from '@/models/summary';
import { AnalyticsService } from '@/session/analytics.service';
import { InAppBrowserService } from '@/session/in-app-browser.service';
import { NavigationService } from '@/session/navigation.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { SummaryRichTextViewComponent } from './rich-text-summary-view.component';

/** What a link to another note carries beside its address. */
export const SummaryLinkAttribute = {
  STUDYSET_ID: 'data-studyset-id',
  SUMMARY_ID: 'data-summary-id',
} as const;

/** A note to be read. Its links open other notes here, and everything else outside the app. */
@Component({
  selector: 'app-summary-view',
  imports: [SummaryRichTextViewComponent],
  template: `
    @for (element of summaryElements(); track element.id) {
      <app-rich-text-summary-view [html]="element.text" />
    }
  `,
  // Only the first heading of all stands at the top
  styles: `
    app-rich-text-summary-view:not(:first-child) ::ng-deep .rich-text-view > :is(h1, h2, h3, h4, h5, h6):first-child {
      margin-top: var(--heading-gap);
    }
  `,
  host: { '(click)': 'openLink($event)' },
})
export class SummaryViewComponent {
  readonly summaryElements = input.required<readonly SummaryElement[]>();
  readonly isOriginalStudyset = input(false, { transform: booleanAttribute });
  readonly isOwnSummary = input(false, { transform: booleanAttribute });

  private readonly analyticsService = inject(AnalyticsService);
  private readonly inAppBrowserService = inject(InAppBrowserService);
  private readonly loadingService = inject(LoadingService);
  private readonly navigationService = inject(NavigationService);
  private readonly summaryService = inject(SummaryService);

  protected async openLink(event: Event): Promise<void> {
    // The click may land on something inside the link, such as bold text, so the search goes
    // upwards from there.
    const link = (event.target as Element).closest('a');
    if (!link) return;
    // Has to come before the first `await`: by the time that resumes, the browser would have
    // followed the link already.
    event.preventDefault();
    const href = link.getAttribute('href') ?? '';
    const studysetId = readId(link, SummaryLinkAttribute.STUDYSET_ID);
    const summaryId = readId(link, SummaryLinkAttribute.SUMMARY_ID);
    // An id of 0 counts as none, so such a link is treated as an ordinary one.
    if (studysetId && summaryId) {
      const exists = await this.isThere(studysetId, summaryId);
      // A second tap while that is looked up
      if (exists === null) return;
      if (exists) {
        void this.navigationService.navigateToSummary(studysetId, summaryId);
        return this.analyticsService.trackEvent({ action: 'summary_link_open_internal' });
      }
    }
    // The flag is true only if the note is neither the user's own nor from an original studyset.
    // Both inputs are false by default, so leaving them out sets it.
    this.inAppBrowserService.openLinkExternal(href, !this.isOwnSummary() && !this.isOriginalStudyset());
    if (studysetId && summaryId)
      this.analyticsService.trackEvent({
        action: 'summary_link_open_internal_error',
        properties: { href, subjectId: studysetId, summaryId },
      });
    else this.analyticsService.trackEvent({ action: 'summary_link_open_external', properties: { href } });
  }

  /**
   * Three results: true for a note with text, false for one that is empty or could not be fetched,
   * and null when `whileLoading` ended without running the work to a result.
   */
  private isThere(studysetId: number, summaryId: number): Promise<boolean | null> {
    return firstValueOrNull(
      this.loadingService.whileLoading(async () => {
        // A failed request is caught here, so that it leads to the external link and not to a
        // rejected click handler.
        const summary = await firstValueOrNull(this.summaryService.getSummary(studysetId, summaryId)).catch(() => null);
        return !!summary?.summaryElements.some(({ text }) => text);
      }),
    );
  }
}

/** Other people's text, which becomes part of a request's path. */
function readId(link: Element, attribute: string): number | undefined {
  const value = link.getAttribute(attribute) ?? '';
  // The whole value has to be digits: `12` gives 12, while `-1` or `12/3` give undefined and
  // cannot alter the path.
  return /^\d+$/.test(value) ? Number(value) : undefined;
}
