/*
 * Draws one bar for each value, coloured by a gradient that runs over the whole canvas and not
 * over the single bar. The base class creates and updates the chart. The gradient can be made only
 * while Chart.js is drawing, when context and height are known, so the colour is passed as a
 * function.
 */
import { Component, booleanAttribute, input } from '@angular/core';
import {
  BarController,
  BarElement,
  CategoryScale,
  Chart,
  ChartConfiguration,
  ChartData,
  LinearScale,
  ScriptableContext,
  Tooltip,
} from 'chart.js';
import { ColorUtils } from '@/ui/kit/color/color-utils';
import { ColorVariable } from '@/ui/kit/color/colors';
import { CHART_TEMPLATE, StatsChart, categoryAxis, chartOptions, themeColor, valueAxis } from './stats-chart';

Chart.register(BarController, BarElement, CategoryScale, LinearScale, Tooltip);

/** How long the user has learned, as bars. */
@Component({ selector: 'app-stats-time-chart', template: CHART_TEMPLATE })
export class StatsTimeChartComponent extends StatsChart {
  readonly chartData = input.required<{ readonly labels: readonly string[]; readonly values: readonly number[] }>();
  /**
   * The bare attribute in a template counts as true.
   */
  readonly showTooltips = input(false, { transform: booleanAttribute });

  private gradient?: CanvasGradient;

  /**
   * A getter, because a field would be set before the inputs arrive and would see showTooltips as
   * false. Without tooltips the empty events list makes the chart ignore the pointer, so hover
   * colours do not appear either. With autoSkip off, no label is dropped when space is short.
   */
  protected get configuration(): Omit<ChartConfiguration, 'data'> {
    return {
      type: 'bar',
      options: {
        ...chartOptions,
        ...(!this.showTooltips() && { events: [] }),
        plugins: { legend: { display: false }, tooltip: { displayColors: false } },
        scales: {
          x: { ...categoryAxis, grid: { display: false }, ticks: { ...categoryAxis.ticks, autoSkip: false } },
          y: valueAxis,
        },
      },
    };
  }

  protected getData(): ChartData {
    const { labels, values } = this.chartData();
    return {
      labels: [...labels],
      datasets: [
        {
          data: [...values],
          backgroundColor: (context: ScriptableContext<'bar'>) => this.getGradient(context.chart),
          hoverBackgroundColor: themeColor(ColorVariable.ACTIVE),
          borderRadius: 5,
        },
      ],
    };
  }

  /** Over the height of the canvas, which is 0 at first. */
  private getGradient({ ctx, height }: Chart): CanvasGradient | undefined {
    // At height 0 nothing is stored, so a later call tries again. Once made, the gradient is
    // reused.
    if (this.gradient || !height) return this.gradient;
    this.gradient = ctx.createLinearGradient(0, 0, 0, height);
    const colors = ColorUtils.getFeedTimeChartColors();
    // Three colours land at 0, 0.5 and 1. There must be at least two, as a single one would divide
    // 0 by 0.
    for (const [i, color] of colors.entries()) this.gradient.addColorStop(i / (colors.length - 1), color);
    return this.gradient;
  }
}
