import { inject } from '@angular/core';
import { EMPTY, Observable, ReplaySubject, catchError, combineLatest, map, of, retry, switchMap, timer } from 'rxjs';
import { EventPriority } from '@/core/analytics/analytics-event';
import { TrackedFeature } from '@/core/analytics/tracked-feature';
import { AuthStore } from '@/core/auth/auth.store';
import { LoggerService } from '@/core/errors/logger.service';
import { RouterStoreFacade } from '@/core/router-state/router-store.facade';
import { UsageTimeService } from '@/data/api/user/usage-time.service';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { AnalyticsService } from './analytics.service';
import { FeatureTimeTrackingService } from './feature-time-tracking.service';
import { UsageTimeMilestones } from './usage-time-milestones';

const SLOT_LENGTH_MS = 30_000;
const MIN_SECONDS = 2;
const FETCH_RETRY_DELAY_MS = 3000;
const UNKNOWN = -1;

/** Time that the user spends in one feature, with one studyset or none. */
export interface TrackingData {
  readonly studysetId: number | undefined;
  readonly feature: TrackedFeature;
  readonly startTime: Date;
}

/** Measures in short slots how long the user has the app in front of them. */
export abstract class TimeTrackingServiceBase {
  private readonly loggerService = inject(LoggerService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly authStore = inject(AuthStore);
  private readonly featureTimeTrackingService = inject(FeatureTimeTrackingService);
  private readonly routerStoreFacade = inject(RouterStoreFacade);
  private readonly usageTimeService = inject(UsageTimeService);
  private readonly userStoreFacade = inject(UserStoreFacade);

  /** Whether the app is in the foreground. */
  protected readonly trackingActive$ = new ReplaySubject<boolean>(1);

  private currentSlot?: TrackingData;
  private secondsTotal = UNKNOWN;

  /** One value at the beginning of each slot. */
  private readonly slots$ = combineLatest([
    this.routerStoreFacade.studysetIdFromRoute$,
    this.featureTimeTrackingService.feature$,
  ]).pipe(
    // Starts anew with the studyset and the feature, so that no slot belongs to two
    switchMap(([studysetId, feature]) =>
      timer(0, SLOT_LENGTH_MS).pipe(map((): TrackingData => ({ studysetId, feature, startTime: new Date() }))),
    ),
  );

  constructor() {
    this.userStoreFacade.userAvailable$
      .pipe(switchMap(() => this.fetchSecondsTotal()))
      .subscribe((secondsTotal) => (this.secondsTotal = secondsTotal));
    combineLatest([this.authStore.isUserLoggedIn$, this.trackingActive$])
      .pipe(
        switchMap(([isUserLoggedIn, isActive]) => {
          // What somebody has begun must not count for the next who logs in
          if (!isUserLoggedIn) this.currentSlot = undefined;
          return isUserLoggedIn && isActive ? this.slots$ : of(undefined);
        }),
      )
      .subscribe((slot) => {
        if (this.currentSlot) void this.closeSlot(this.currentSlot);
        this.currentSlot = slot;
      });
  }

  /** Gives how many seconds the user has learned in all, where that is known. */
  protected abstract postTimeslot(slot: TrackingData): Promise<number | null>;

  private async closeSlot(slot: TrackingData): Promise<void> {
    const seconds = (Date.now() - slot.startTime.getTime()) / 1000;
    if (seconds < MIN_SECONDS) return this.loggerService.debug('#TT timeslot blocked:', seconds);
    try {
      const secondsTotal = await this.postTimeslot(slot);
      if (secondsTotal !== null) this.checkMilestones(secondsTotal);
    } catch (error) {
      this.loggerService.warn('#TT timeslot lost:', error);
    }
  }

  private fetchSecondsTotal(): Observable<number> {
    return this.usageTimeService.getUsageTime().pipe(
      map(({ secondsTotal }) => secondsTotal),
      retry({ count: 1, delay: FETCH_RETRY_DELAY_MS }),
      catchError((error: unknown) => {
        this.loggerService.warn('#TT usage time unknown:', error);
        return EMPTY;
      }),
    );
  }

  /** At most one for each answer: the first that the user has passed since the one before. */
  private checkMilestones(secondsTotal: number): void {
    const previous = this.secondsTotal;
    if (previous === UNKNOWN) return;
    this.secondsTotal = secondsTotal;
    const milestone = UsageTimeMilestones.find(({ seconds }) => previous < seconds && secondsTotal >= seconds);
    if (!milestone) return;
    const { suffix, singularEvent, facebookEvent } = milestone;
    this.analyticsService.trackEvent({ action: `timetracking_milestone_${suffix}`, priority: EventPriority.HIGH });
    if (singularEvent) this.analyticsService.trackSingularEvent(singularEvent);
    if (facebookEvent) this.analyticsService.trackFacebookEvent(facebookEvent);
  }
}
