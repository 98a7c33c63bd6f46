/*
 * Turns the three lists of counts into three coloured lines over a shared row of labels. The base
 * class asks getData() for them whenever the input changes and draws them with the configuration
 * given here. The same datasets feed the spoken description, so their order is also the order of
 * the numbers read out there.
 */
import { Component, inject, input } from '@angular/core';
import {
  CategoryScale,
  Chart,
  ChartConfiguration,
  ChartData,
  Legend,
  LineController,
  LineElement,
  LinearScale,
  PointElement,
  Tooltip,
} from 'chart.js';
import { TranslationService } from '@/core/i18n/translation.service';
import { ColorVariable } from '@/ui/kit/color/colors';
import { FlashcardProgressStatistics } from './statistics.service';
import { CHART_TEMPLATE, StatsChart, categoryAxis, chartOptions, themeColor, valueAxis } from './stats-chart';

// Chart.js knows only the parts that are registered, and creating a chart with a missing
// controller or scale throws. The legend is needed here because three lines have to be told apart.
Chart.register(CategoryScale, Legend, LineController, LineElement, LinearScale, PointElement, Tooltip);

/** How many cards are understood, unsure and unclear, as lines. */
@Component({ selector: 'app-stats-progress-chart', template: CHART_TEMPLATE })
export class StatsProgressChartComponent extends StatsChart {
  readonly chartData = input.required<FlashcardProgressStatistics & { readonly labels: readonly string[] }>();

  private readonly translationService = inject(TranslationService);

  /**
   * One object for the life of the component, since nothing in it depends on an input.
   */
  protected readonly configuration: Omit<ChartConfiguration, 'data'> = {
    type: 'line',
    options: {
      ...chartOptions,
      // A finger anywhere above or below the points finds them
      interaction: { mode: 'index', intersect: false },
      plugins: {
        // Its types know only fixed colours here
        legend: {
          labels: {
            color: themeColor(ColorVariable.TEXT_SUBTLE) as unknown as string,
            usePointStyle: true,
            boxHeight: 8,
          },
        },
        tooltip: { yAlign: 'center' },
      },
      scales: { x: { ...categoryAxis, grid: { ...categoryAxis.grid, drawOnChartArea: false } }, y: valueAxis },
    },
  };

  /**
   * The lists are copied because Chart.js wants arrays it may change, and it hooks into the data
   * arrays it gets.
   */
  protected getData(): ChartData {
    const { labels, stateGood, stateMedium, stateBad } = this.chartData();
    return {
      labels: [...labels],
      datasets: [
        this.toLine('STATS.RATE.UNDERSTOOD', stateGood, ColorVariable.FEEDBACK_GOOD),
        this.toLine('STATS.RATE.UNSURE', stateMedium, ColorVariable.FEEDBACK_MEDIUM),
        this.toLine('STATS.RATE.UNCLEAR', stateBad, ColorVariable.FEEDBACK_BAD),
      ],
    };
  }

  /**
   * Line and fill share one colour function, so the filled point in the legend matches its line.
   */
  private toLine(nameKey: string, counts: readonly number[], variable: ColorVariable) {
    const color = themeColor(variable);
    return {
      label: this.translationService.get(nameKey),
      data: [...counts],
      borderColor: color,
      backgroundColor: color,
      tension: 0.2,
    };
  }
}
