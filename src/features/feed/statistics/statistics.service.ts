/*
 * Fetches the statistics of the signed-in user and reshapes them for the charts. Both public
 * methods go through one helper that builds the user's path. Progress points are turned from a
 * list of records into one list for each rating, and usage times from seconds into a common unit.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, forkJoin, map } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { BaseService } from '@/core/http/base.service';
import { DurationSeconds } from '@/core/util/dates';
import { isList, mapperOf, readList } from '@/core/util/key-mapping';
import { StatisticsScope } from './statistics-scope';

/** How many cards had each rating, the oldest number first. */
export interface FlashcardProgressStatistics {
  /**
   * The same index in the three lists means the same point in time.
   */
  readonly stateBad: readonly number[];
  readonly stateMedium: readonly number[];
  readonly stateGood: readonly number[];
}

export type TimeUnit = 'minutes' | 'hours';
export interface UsageTimeStatistics {
  readonly timeUnit: TimeUnit;
  /** In that unit, the oldest first. */
  readonly values: readonly number[];
}

interface ProgressPoint {
  readonly stateBad: number;
  readonly stateMedium: number;
  readonly stateGood: number;
}
const ProgressPoint = mapperOf<ProgressPoint>({
  stateBad: 'state_bad',
  stateMedium: 'state_medium',
  stateGood: 'state_good',
});

/** What the user has learned, and for how long. */
@Injectable({ providedIn: 'root' })
export class StatisticsService {
  private readonly authStore = inject(AuthStore);
  private readonly baseService = inject(BaseService);

  /**
   * Two points with 1 and 4 bad cards become stateBad [1, 4]. An answer that is no list gives
   * three empty lists.
   */
  getFlashcardProgressStatistics(scope: StatisticsScope, dataPoints: number): Observable<FlashcardProgressStatistics> {
    return this.get('statistics/flashcards_progress', { type: scope, data_points: dataPoints }).pipe(
      map((json) => (isList(json) ? readList(json, ProgressPoint.fromJson) : [])),
      map((points) => ({
        stateBad: points.map(({ stateBad }) => stateBad),
        stateMedium: points.map(({ stateMedium }) => stateMedium),
        stateGood: points.map(({ stateGood }) => stateGood),
      })),
    );
  }

  /**
   * Emits once both requests have answered, and fails as soon as one of them does.
   */
  getUsageTimeStatistics(scope: StatisticsScope, dataPoints: number): Observable<UsageTimeStatistics> {
    return forkJoin([
      this.get<{ readonly total_sum?: number }>('app-statistics/benchmarks', { type: scope }),
      this.get('app-statistics', { type: scope, data_points: dataPoints }),
    ]).pipe(
      map(([{ total_sum: total = Infinity }, seconds]) => {
        // The total picks one unit for all values, so the bars stay comparable: with 3000 seconds
        // in all, a value of 1500 becomes 25 minutes.
        const timeUnit = total < DurationSeconds.HOUR ? 'minutes' : 'hours';
        const divisor = timeUnit === 'minutes' ? DurationSeconds.MINUTE : DurationSeconds.HOUR;
        return {
          timeUnit,
          values: isList(seconds) ? seconds.map((value) => Math.round((Number(value) / divisor) * 10) / 10) : [],
        };
      }),
    );
  }

  /**
   * The user id is read at the call, not at the subscription. Answer is only claimed by the caller
   * and not checked here, hence the isList tests above.
   */
  private get<Answer>(path: string, params: Readonly<Record<string, unknown>>): Observable<Answer> {
    return this.baseService.get(`users/${this.authStore.userId}/${path}/`, { params });
  }
}
