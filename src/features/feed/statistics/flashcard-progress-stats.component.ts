/*
 * Fills in what the shared card base leaves open, a fixed number of points and the request for the
 * progress figures, and shows the answer as a line chart. The base starts the first load, and a
 * tap on another scope or a retry starts further ones. During a later load the old chart stays in
 * place under the spinner, because chartData keeps its value until a new answer arrives. The error
 * state needs both a finished load and nothing to show.
 */
import { Component, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { SpinnerComponent } from '@/ui/kit/spinner/spinner.component';
import { ListStateComponent } from '@/ui/widgets/list-state/list-state.component';
import { StatisticsCard } from './statistics-card';
import { StatisticsScope } from './statistics-scope';
import { StatisticsScopeSelectorComponent } from './statistics-scope-selector.component';
import { FlashcardProgressStatistics, StatisticsService } from './statistics.service';
import { StatsProgressChartComponent } from './stats-progress-chart.component';

/**
 * Used for days, weeks and months alike.
 */
const DATA_POINTS = 10;

/** How well the user has known the cards over time. */
@Component({
  selector: 'app-flashcard-progress-stats',
  imports: [
    ListStateComponent,
    SpinnerComponent,
    StatisticsScopeSelectorComponent,
    StatsProgressChartComponent,
    TranslatePipe,
  ],
  template: `
    <h2>{{ 'STATS.FLASHCARD_PROGRESS' | translate }}</h2>
    <app-statistics-scope-selector [currentScope]="currentScope()" (currentScopeChange)="onScopeChange($event)" />
    <div class="chart">
      @if (chartData(); as data) {
        @defer (on viewport) {
          <app-stats-progress-chart #chart [chartData]="data" />
        } @placeholder {
          <div></div>
        }
      } @else if (hasFailed()) {
        <app-list-state errorKey="STATS.NOT_LOADED" (retried)="refresh()" />
      }
      @if (isLoading()) {
        <div class="loading"><ui-spinner [attr.aria-label]="'GLOBAL.LOADING' | translate" /></div>
      }
    </div>
  `,
  styleUrl: './statistics-card.css',
})
export class FlashcardProgressStatsComponent extends StatisticsCard<FlashcardProgressStatistics> {
  private readonly statisticsService = inject(StatisticsService);

  /**
   * The base passes this number to load() and also makes that many labels from it.
   */
  protected countPoints(): number {
    return DATA_POINTS;
  }
  protected load(scope: StatisticsScope, dataPoints: number): Observable<FlashcardProgressStatistics> {
    return this.statisticsService.getFlashcardProgressStatistics(scope, dataPoints);
  }
}
