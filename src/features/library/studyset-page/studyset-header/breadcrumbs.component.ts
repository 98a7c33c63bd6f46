/*
 * Shows the studysets above the current one as a row of buttons that can scroll sideways. The list
 * of ancestors is derived from the breadcrumbs input, an effect scrolls the row to its end after
 * rendering, and a click is tracked before the navigation to that ancestor starts.
 */
import { Component, ElementRef, afterRenderEffect, computed, inject, input } from '@angular/core';
import { StudysetBreadcrumb } from '@/models/studyset';
import { AnalyticsService } from '@/session/analytics.service';
import { NavigationService } from '@/session/navigation.service';

/** The studysets above a subtopic, each a way there. */
@Component({
  selector: 'app-breadcrumbs',
  template: `
    @for (ancestor of ancestors(); track ancestor.studysetId; let isFirst = $first) {
      @if (!isFirst) {
        <i class="app-icon-chevron-forward" aria-hidden="true"></i>
      }
      <button type="button" (click)="goToStudyset(ancestor.studysetId)">{{ ancestor.name }}</button>
    }
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      overflow-x: auto;
      scrollbar-width: none;
    }
    button {
      flex: none;
      min-height: var(--tap-size);
      padding: 0 var(--spacer-xs) 0 0;
      border: 0;
      background: none;
      color: inherit;
      font-size: var(--font-size-body-small);
      white-space: nowrap;
    }
  `,
})
export class BreadcrumbsComponent {
  /** From the root down to the studyset itself. */
  readonly breadcrumbs = input.required<readonly StudysetBreadcrumb[]>();

  private readonly analyticsService = inject(AnalyticsService);
  private readonly navigationService = inject(NavigationService);

  /**
   * The last breadcrumb is the studyset itself and is cut off: root, chapter, section gives root,
   * chapter. A list of one or none gives no buttons.
   */
  protected readonly ancestors = computed(() => this.breadcrumbs().slice(0, -1));

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // The nearest one stays in view
    afterRenderEffect(() => {
      // Read just to make the effect depend on it. Without this read the row would not scroll
      // again when the breadcrumbs change.
      this.ancestors();
      host.scrollLeft = host.scrollWidth;
    });
  }

  protected goToStudyset(studysetId: number): void {
    this.analyticsService.trackEvent({ action: 'breadcrumb_clicked', properties: { subjectId: studysetId } });
    void this.navigationService.navigateForwardToStudyset(studysetId, 'breadcrumbs');
  }
}
