/*
 * Shows the breadcrumbs its parent hands in, scrolls to the newest one, and on a click tracks the
 * choice and reports it upwards with its index. The list belongs to the parent: a click changes
 * nothing here until a new list comes in.
 */
import { Component, ElementRef, afterRenderEffect, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { AnalyticsService } from '@/session/analytics.service';
import { SearchBreadcrumb } from '../public/search-breadcrumbs.store';

/** The way to what is searched for now. The little house leads back to its start, with the index -1. */
@Component({
  selector: 'app-search-breadcrumbs',
  imports: [TranslatePipe],
  templateUrl: './search-breadcrumbs.component.html',
  styleUrl: './search-breadcrumbs.component.css',
})
export class SearchBreadcrumbsComponent {
  readonly breadcrumbs = input<readonly SearchBreadcrumb[]>([]);
  readonly breadcrumbClicked = output<{ readonly index: number; readonly breadcrumb: SearchBreadcrumb }>();

  private readonly analyticsService = inject(AnalyticsService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);

  constructor() {
    // Runs after rendering, so scrollWidth already covers a breadcrumb just added; measured
    // earlier, the bar would stop short of it. Reading the signal in here makes a new list scroll
    // again.
    afterRenderEffect(() => {
      const { nativeElement: bar } = this.host;
      // The newest one is the last
      if (this.breadcrumbs().length) bar.scrollTo({ left: bar.scrollWidth, behavior: 'smooth' });
    });
  }

  protected select(breadcrumb: SearchBreadcrumb, index: number): void {
    this.analyticsService.trackEvent({
      action: 'search_breadcrumb_click',
      properties: { index, topic: breadcrumb.text },
    });
    this.breadcrumbClicked.emit({ index, breadcrumb });
  }
}
