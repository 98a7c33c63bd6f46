import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { ReplaySubject, Subject, distinctUntilChanged, map, of, switchMap, timer } from 'rxjs';
import { hideSecrets } from '@/core/errors/hide-secrets';
import { LoggerService } from '@/core/errors/logger.service';
import { RouterStoreFacade } from '@/core/router-state/router-store.facade';
import { PerformanceMeasureUtil } from '@/core/util/performance-measure.util';
import { AnalyticsBaseService } from './analytics-base.service';
import { EventProperties } from './analytics-event';
import { TrackedFeature } from './tracked-feature';

const MAX_SECONDS = 120;
const MIN_SECONDS = 3;

/** Some time that the user spent in one feature. */
interface Period {
  readonly feature: TrackedFeature;
  readonly url: string;
  readonly studyset: EventProperties;
  readonly timer: PerformanceMeasureUtil;
}

/** Knows in which feature of the app the user is, and reports how long they stay. */
export abstract class FeatureTimeTrackingServiceBase {
  private readonly analyticsService = inject(AnalyticsBaseService);
  protected readonly router = inject(Router);
  private readonly loggerService = inject(LoggerService);

  private readonly latestFeature$ = new ReplaySubject<TrackedFeature>(1);
  private readonly isActive$ = new Subject<boolean>();
  private period?: Period;

  /** Also follows the user while nothing is tracked. */
  readonly feature$ = this.latestFeature$.pipe(distinctUntilChanged());

  /** One value at the beginning of each period. */
  private readonly periods$ = this.feature$.pipe(
    switchMap((feature) => timer(0, MAX_SECONDS * 1000).pipe(map(() => feature))),
  );

  constructor() {
    inject(RouterStoreFacade).url$.subscribe(() => this.setFeatureFromUrl());
    this.isActive$
      .pipe(switchMap((isActive) => (isActive ? this.periods$ : of(undefined))))
      .subscribe((feature) => this.startPeriod(feature));
  }

  protected abstract resolveFeatureFromUrl(url: string): TrackedFeature;
  /** Of the current studyset; empty without one. */
  protected abstract getStudysetEventProps(): EventProperties;

  init(): void {
    this.startTracking();
  }
  startTracking(): void {
    this.setFeatureFromUrl();
    this.isActive$.next(true);
  }
  stopTracking(): void {
    this.isActive$.next(false);
  }

  /** For what is no page of its own. */
  setFeatureManually(feature: TrackedFeature): void {
    this.latestFeature$.next(feature);
  }

  private setFeatureFromUrl(): void {
    const { url } = this.router;
    // Before the first page has opened it is "/"
    if (url.length <= 1) return;
    const feature = this.resolveFeatureFromUrl(url);
    this.loggerService.debug('[Feature Time Tracking] new feature:', feature);
    this.latestFeature$.next(feature);
  }

  /** Reports the last one; without a feature none follows. */
  private startPeriod(feature: TrackedFeature | undefined): void {
    if (this.period) this.report(this.period);
    this.period = feature && {
      feature,
      // Links from e-mails carry one-time keys to the account
      url: hideSecrets(this.router.url),
      studyset: this.getStudysetEventProps(),
      timer: new PerformanceMeasureUtil(feature),
    };
  }

  private report({ feature, url, studyset, timer: stopwatch }: Period): void {
    const seconds = Math.min(Math.round((stopwatch.measure() ?? 0) / 1000), MAX_SECONDS);
    if (seconds < MIN_SECONDS) return;
    this.analyticsService.trackEvent({
      action: 'feature_time',
      properties: {
        feature,
        seconds,
        minutes: roundTo3Decimals(seconds / 60),
        hours: roundTo3Decimals(seconds / 3600),
        ...(feature === TrackedFeature.unknown && { url }),
        ...studyset,
      },
    });
  }
}

function roundTo3Decimals(value: number): number {
  return Math.round(value * 1000) / 1000;
}
