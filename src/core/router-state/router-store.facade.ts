import { Injectable } from '@angular/core';
import { RouterReducerState, getRouterSelectors } from '@ngrx/router-store';
import { createSelector } from '@ngrx/store';
import { Observable, distinctUntilChanged, map } from 'rxjs';
import { TabName } from '@/core/config/routes';
import { StoreFacade } from '@/core/util/store.facade';
import { filterNotNil } from '@/core/util/stream-operators';

// Without this function the store warns at every start that the slice is empty before the first navigation
const { selectUrl, selectRouteParam, selectQueryParam } = getRouterSelectors(
  ({ router }: { router: RouterReducerState }) => router,
);

/** A subtopic's page belongs to the subtopic, not to the studyset above it. */
const selectStudysetId = createSelector(
  selectRouteParam('subtopicId'),
  selectRouteParam('studysetId'),
  selectQueryParam('studysetId'),
  (...ids) => Number(ids.find((id) => !!id)) || undefined,
);

/** Where the user is, for services; a page reads its own `ActivatedRoute`. */
@Injectable({ providedIn: 'root' })
export class RouterStoreFacade extends StoreFacade {
  readonly url$ = this.store.select(selectUrl).pipe(filterNotNil());
  readonly studysetIdFromRoute$ = this.store.select(selectStudysetId);

  /** Whether a tab shows its first page. Its page gets no hook from Ionic when one outside the tabs covers it. */
  isTabOpen(tab: TabName): Observable<boolean> {
    return this.url$.pipe(
      map((url) => url.split(/[?#]/)[0] === `/tabs/${tab}`),
      distinctUntilChanged(),
    );
  }

  /** Of the innermost page. */
  routeParam(name: string): Observable<string | undefined> {
    return this.store.select(selectRouteParam(name));
  }
  queryParam(name: string): Observable<string | undefined> {
    return this.store.select(selectQueryParam(name)) as Observable<string | undefined>;
  }
}
