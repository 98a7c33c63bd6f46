/*
 * Shows the learning time as bars, on top of the loading, failure and scope handling of the shared
 * card base. The scope decides how many points are requested, and the answer decides the unit,
 * which in turn picks the heading. The chart itself is created only once its place scrolls into
 * view.
 */
import { Component, computed, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { ListStateComponent } from '@/ui/widgets/list-state/list-state.component';
import { StatisticsCard } from './statistics-card';
import { StatisticsScope } from './statistics-scope';
import { StatisticsScopeSelectorComponent } from './statistics-scope-selector.component';
import { StatisticsService, UsageTimeStatistics } from './statistics.service';
import { StatsTimeChartComponent } from './stats-time-chart.component';

/**
 * The Record type makes the compiler demand a number here for each scope that is added to
 * StatisticsScope.
 */
const scopePointAmountMap: Readonly<Record<StatisticsScope, number>> = { daily: 7, weekly: 10, monthly: 12 };

/** For how long the user has learned. */
@Component({
  selector: 'app-learning-time-stats',
  imports: [ListStateComponent, StatisticsScopeSelectorComponent, StatsTimeChartComponent, TranslatePipe],
  template: `
    <h2>{{ titleKey() | translate }}</h2>
    <app-statistics-scope-selector [currentScope]="currentScope()" (currentScopeChange)="onScopeChange($event)" />
    <div class="chart">
      @if (chartData(); as data) {
        @defer (on viewport) {
          <app-stats-time-chart #chart [chartData]="data" />
        } @placeholder {
          <div></div>
        }
      } @else if (hasFailed()) {
        <app-list-state errorKey="STATS.NOT_LOADED" (retried)="refresh()" />
      }
    </div>
  `,
  styleUrl: './statistics-card.css',
})
export class LearningTimeStatsComponent extends StatisticsCard<UsageTimeStatistics> {
  private readonly statisticsService = inject(StatisticsService);

  /**
   * Until the first answer is there, timeUnit is undefined and the heading speaks of minutes.
   */
  protected readonly titleKey = computed(() =>
    this.chartData()?.timeUnit === 'hours' ? 'STATS.STUDY_HOURS' : 'STATS.STUDY_MINUTES',
  );

  /**
   * For 'weekly' this gives 10, so ten weeks are requested and ten week labels are made.
   */
  protected countPoints(scope: StatisticsScope): number {
    return scopePointAmountMap[scope];
  }
  protected load(scope: StatisticsScope, dataPoints: number): Observable<UsageTimeStatistics> {
    return this.statisticsService.getUsageTimeStatistics(scope, dataPoints);
  }
}
