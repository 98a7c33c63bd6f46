/*
 * Binds a Chart.js chart to the life of an Angular component. Subclasses supply configuration and
 * data; the base creates the chart after the first render, swaps its data when the signals behind
 * getData() change, redraws it for a new theme and destroys it at the end. The colours in the
 * shared axis options are functions, so that a redraw picks up the new theme.
 */
import { DestroyRef, Directive, ElementRef, afterRenderEffect, computed, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Chart, ChartConfiguration, ChartData } from 'chart.js';
import { skip } from 'rxjs';
import { ThemingStore } from '@/session/theming.store';
import { ColorUtils } from '@/ui/kit/color/color-utils';
import { ColorVariable } from '@/ui/kit/color/colors';

/** A canvas, in which the chart fills its host. */
export const CHART_TEMPLATE = '<canvas #canvas role="img" [attr.aria-label]="description()"></canvas>';

/** Read at each drawing, and so from the theme of that moment. */
export const themeColor = (variable: ColorVariable) => () => ColorUtils.getAppColor(variable);
const subtlest = themeColor(ColorVariable.TEXT_SUBTLEST);
const hairline = themeColor(ColorVariable.BORDER);

/**
 * Without the fixed aspect ratio the chart takes its height from its container.
 */
export const chartOptions = {
  animation: false,
  maintainAspectRatio: false,
  layout: { padding: { top: 24 } },
} as const;
export const categoryAxis = { ticks: { color: subtlest }, border: { display: false }, grid: { color: hairline } };
/**
 * With precision 0 the ticks stand at whole numbers.
 */
export const valueAxis = {
  beginAtZero: true,
  ticks: { color: subtlest, maxTicksLimit: 5, padding: 8, precision: 0 },
  border: { display: false },
  grid: { color: hairline },
};

/** What the charts have in common. */
@Directive()
export abstract class StatsChart {
  /**
   * Found by the name in CHART_TEMPLATE, so a subclass with another template needs a #canvas too.
   */
  private readonly canvas = viewChild.required<ElementRef<HTMLCanvasElement>>('canvas');
  private chart?: Chart;

  /** For those who cannot see it. */
  protected readonly description = computed(() => {
    const { labels = [], datasets } = this.getData();
    return labels.map((label, i) => `${label}: ${datasets.map(({ data }) => data[i]).join(', ')}`).join('; ');
  });

  constructor() {
    // Runs only after rendering, when the canvas exists and the subclass has set its fields.
    afterRenderEffect(() => this.show(this.getData()));
    inject(ThemingStore)
      .darkThemeActive$.pipe(skip(1), takeUntilDestroyed())
      // The page has its new colours only in the next frame
      .subscribe(() => requestAnimationFrame(() => this.chart?.update()));
    inject(DestroyRef).onDestroy(() => this.chart?.destroy());
  }

  /**
   * Read at each creation of the chart; show() exchanges nothing but the data.
   */
  protected abstract readonly configuration: Omit<ChartConfiguration, 'data'>;
  protected abstract getData(): ChartData;

  /** For a page that was turned. */
  recreateChart(): void {
    if (!this.chart) return;
    const { data } = this.chart;
    // Must come before create(), as Chart.js refuses a canvas that another chart still uses.
    this.chart.destroy();
    this.create(data);
  }

  private show(data: ChartData): void {
    if (!this.chart) return this.create(data);
    this.chart.data = data;
    this.chart.update();
  }
  private create(data: ChartData): void {
    // A default for all charts on the page, set first because the new chart draws at once.
    Chart.defaults.font.family = getComputedStyle(document.body).fontFamily;
    this.chart = new Chart(this.canvas().nativeElement, { ...this.configuration, data });
  }
}
