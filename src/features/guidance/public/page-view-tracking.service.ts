import { Injectable, inject } from '@angular/core';
import { BehaviorSubject, EMPTY, Observable, defer, distinctUntilChanged, filter, map, switchMap } from 'rxjs';
import { PersistedComponentStore } from '@/core/component-store/persisted-component.store';
import { RouterStoreFacade } from '@/core/router-state/router-store.facade';
import { SharedStorageKey } from '@/core/storage/storage-keys';
import { PageViewPattern } from './page-view-pattern';

type PageViews = Readonly<Partial<Record<PageViewPattern, number>>>;

/** How often the user has reached a page, by the pattern of its address. */
@Injectable({ providedIn: 'root' })
export class PageViewTrackingService extends PersistedComponentStore<PageViews> {
  private readonly isEnabled$ = new BehaviorSubject(false);

  constructor() {
    super(SharedStorageKey.PAGE_VIEWS);
    const { url$ } = inject(RouterStoreFacade);
    this.isEnabled$
      .pipe(
        distinctUntilChanged(),
        switchMap((isEnabled) => (isEnabled ? url$ : EMPTY)),
      )
      .subscribe((url) => this.count(url));
  }

  /** Counts from the page on that is open now. */
  enableTracking(): void {
    this.isEnabled$.next(true);
  }
  disableTracking(): void {
    this.isEnabled$.next(false);
  }

  /** Somebody who is new has seen nothing yet. */
  reset(): void {
    this.setState({});
  }

  hasSeen(pattern: PageViewPattern): boolean {
    return !!this.get()[pattern];
  }

  /** Every coming visit of the page, by its number. */
  observe(pattern: PageViewPattern): Observable<number> {
    return defer(() => {
      const before = this.get()[pattern] ?? 0;
      return this.select((views) => views[pattern] ?? 0).pipe(filter((count) => count > 0 && count !== before));
    });
  }

  /** The numbers of visits of some pages, from the next visit of any of them on. */
  observeMany(patterns: readonly PageViewPattern[]): Observable<PageViews> {
    return defer(() => {
      const before = this.get();
      return this.state$.pipe(
        filter((views) => patterns.some((pattern) => views[pattern] !== before[pattern])),
        map((views) => Object.fromEntries(patterns.map((pattern) => [pattern, views[pattern]]))),
      );
    });
  }

  private count(url: string): void {
    const visited = Object.values(PageViewPattern).filter((pattern) => new RegExp(pattern).test(url));
    if (!visited.length) return;
    this.setState((views) => ({
      ...views,
      ...Object.fromEntries(visited.map((pattern) => [pattern, (views[pattern] ?? 0) + 1])),
    }));
  }
}
