/*
 * Reports how far a page has been scrolled, as 25, 50, 75 or 100 percent. Once the host is
 * rendered, it listens to the inner scroll element of an ion-content, or to the host itself where
 * there is none. Each scroll event goes through track, which works out the quarter and sends an
 * event if the set of tracked breakpoints does not hold it yet.
 */
import { DestroyRef, Directive, ElementRef, NgZone, afterNextRender, inject, input } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent } from 'rxjs';
import { AnalyticsService } from '@/session/analytics.service';

/** Tells analytics how far down a page people come, in quarters, each once: `<ion-content appTrackScrollBreakpoints>` */
@Directive({ selector: '[appTrackScrollBreakpoints]' })
export class TrackScrollBreakpointsDirective {
  /** The page, for analytics. */
  readonly location = input.required<string>();

  private readonly analyticsService = inject(AnalyticsService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly zone = inject(NgZone);
  private readonly host = inject<ElementRef<HTMLElement & Partial<HTMLIonContentElement>>>(ElementRef).nativeElement;
  private readonly trackedBreakpoints = new Set<number>();

  constructor() {
    afterNextRender(async () => {
      const element = (await this.host.getScrollElement?.()) ?? this.host;
      // Scroll events come in quick succession; outside the zone they do not set off change
      // detection.
      this.zone.runOutsideAngular(() =>
        fromEvent(element, 'scroll', { passive: true })
          .pipe(takeUntilDestroyed(this.destroyRef))
          .subscribe(() => this.track(element)),
      );
    });
  }

  private track({ scrollTop, scrollHeight, clientHeight }: HTMLElement): void {
    // Rounds to the nearest quarter: scrollTop 300 of 1800 - 800 gives 1.2, so 25 percent. Without
    // any overflow 0 / 0 is NaN, which the next check also catches.
    const quarters = Math.round((4 * scrollTop) / (scrollHeight - clientHeight));
    // A page that does not scroll has none
    if (!quarters) return;
    // It can bounce beyond both ends
    const breakpoint = Math.min(Math.max(quarters, 1), 4) * 25;
    if (this.trackedBreakpoints.has(breakpoint)) return;
    this.trackedBreakpoints.add(breakpoint);
    this.analyticsService.trackEvent({
      action: 'page_scroll',
      properties: { location: this.location(), scroll_perc: breakpoint },
    });
  }
}
