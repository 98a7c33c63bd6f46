/*
 * Runs the loading cycle of a statistics card: refresh() triggers a request for the current scope,
 * and the answer becomes chart data with labels. Subclasses supply the request and the number of
 * points, and their template must mark the chart with #chart.
 */
import { Directive, OnInit, computed, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { EMPTY, Observable, Subject, catchError, debounceTime, filter, finalize, skip, switchMap, tap } from 'rxjs';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { LoggerService } from '@/core/errors/logger.service';
import { StatisticsScope } from './statistics-scope';
import { StatsLabelsService } from './stats-labels.service';

/** Until a turned page has its new size. */
const ROTATION_MS = 50;

/** What the cards with a chart have in common. */
@Directive()
export abstract class StatisticsCard<Statistics extends object> implements OnInit {
  private readonly loggerService = inject(LoggerService);
  private readonly statsLabelsService = inject(StatsLabelsService);

  private readonly chart = viewChild<{ recreateChart(): void }>('chart');
  private readonly loads$ = new Subject<void>();
  /**
   * Scope and figures change together, so the labels still fit the old figures while another scope
   * is loading.
   */
  private readonly shown = signal<{ readonly scope: StatisticsScope; readonly statistics: Statistics } | undefined>(
    undefined,
  );

  readonly currentScope = signal<StatisticsScope>('daily');
  /**
   * Starts as true, or the card would report a failure before its first request.
   */
  protected readonly isLoading = signal(true);
  protected readonly hasFailed = computed(() => !this.isLoading() && !this.shown());
  /** Also speaks another language when the user does. */
  protected readonly chartData = computed(() => {
    const shown = this.shown();
    if (!shown) return undefined;
    const labels = this.statsLabelsService.getStatisticsLabels(shown.scope, this.countPoints(shown.scope));
    return { ...shown.statistics, labels };
  });

  constructor() {
    this.loads$
      .pipe(
        switchMap(() => this.loadCurrentScope()),
        takeUntilDestroyed(),
      )
      .subscribe();
    // The first orientation is only the starting state. Without a rendered chart, chart() is
    // undefined and nothing happens.
    inject(AppStoreFacade)
      .screenOrientation$.pipe(
        skip(1),
        debounceTime(ROTATION_MS),
        filter((orientation) => !!orientation?.includes('portrait')),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.chart()?.recreateChart());
  }

  /**
   * Not in the constructor, since the subclass sets the fields that load() uses only after it.
   */
  ngOnInit(): void {
    this.refresh();
  }

  protected abstract countPoints(scope: StatisticsScope): number;
  protected abstract load(scope: StatisticsScope, dataPoints: number): Observable<Statistics>;

  /** An answer that is still on its way no longer counts. */
  refresh(): void {
    this.loads$.next();
  }
  onScopeChange(scope: StatisticsScope): void {
    if (scope === this.currentScope()) return;
    this.currentScope.set(scope);
    this.refresh();
  }

  private loadCurrentScope(): Observable<Statistics> {
    const scope = this.currentScope();
    // switchMap has already ended the former request, whose finalize set this to false, so the
    // order leaves it true.
    this.isLoading.set(true);
    return this.load(scope, this.countPoints(scope)).pipe(
      tap((statistics) => this.shown.set({ scope, statistics })),
      catchError((error: unknown) => {
        // Caught inside the inner stream, as an error that reached loads$ would end all later
        // refreshes. If weekly fails while daily is shown, the tab returns to daily.
        this.loggerService.warn('The statistics did not load:', error);
        // The chart still shows the former scope, and the tab can be tapped again
        this.currentScope.set(this.shown()?.scope ?? scope);
        return EMPTY;
      }),
      finalize(() => this.isLoading.set(false)),
    );
  }
}
