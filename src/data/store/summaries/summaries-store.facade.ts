import { Injectable } from '@angular/core';
import { concatLatestFrom } from '@ngrx/operators';
import { Observable, map } from 'rxjs';
import { compareDatesNewestFirst } from '@/core/util/dates';
import { StoreFacade } from '@/core/util/store.facade';
import { filterDefined } from '@/core/util/stream-operators';
import { Studyset } from '@/models/studyset';
import { Summary } from '@/models/summary';
import { SummariesEffects } from './summaries.effects';
import { SummariesActions, summariesFeature } from './summaries.slice';

@Injectable({ providedIn: 'root' })
export class SummariesStoreFacade extends StoreFacade {
  constructor() {
    super();
    this.addSlice(summariesFeature, SummariesEffects);
  }

  summaryIds(studysetId: number): Observable<readonly number[]> {
    return this.store.select(summariesFeature.selectSummaryIds(studysetId));
  }

  // These three emit when notes come or go, not when one of them changes. The newest is first.

  sortedSummaryIds(studysetId: number): Observable<readonly number[]> {
    return this.sortedIds(studysetId, () => true);
  }
  ownSummaryIds(studysetId: number): Observable<readonly number[]> {
    return this.sortedIds(studysetId, ({ isCreator }) => isCreator === true);
  }
  sharedSummaryIds(studysetId: number): Observable<readonly number[]> {
    return this.sortedIds(studysetId, ({ isCreator }) => isCreator === false);
  }

  /** Silent while the store lacks the note. */
  summaryById(id: number): Observable<Summary> {
    return this.store.select(summariesFeature.selectSummary(id)).pipe(filterDefined());
  }

  setSummaries(studysetId: number, summaries: readonly Summary[]): void {
    this.dispatch(SummariesActions.setSummaries({ studysetId, summaries }));
  }
  setSummary(studysetId: number, summary: Summary): void {
    this.dispatch(SummariesActions.setSummary({ studysetId, summary }));
  }
  /** For a new one, which the studyset then counts. */
  addSummary(studyset: Studyset, summary: Summary): void {
    this.dispatch(SummariesActions.addSummary({ studyset, summary }));
  }
  deleteSummary(studyset: Studyset, summaryId: number): void {
    this.dispatch(SummariesActions.deleteSummary({ studyset, summaryId }));
  }

  private sortedIds(studysetId: number, isWanted: (summary: Summary) => boolean): Observable<readonly number[]> {
    return this.summaryIds(studysetId).pipe(
      concatLatestFrom(() => this.store.select(summariesFeature.selectEntities)),
      map(([ids, summaries]) =>
        ids
          .map((id) => summaries[id])
          .filter((summary): summary is Summary => !!summary && isWanted(summary))
          .sort((a, b) => compareDatesNewestFirst(a.created, b.created))
          .map(({ id }) => id),
      ),
    );
  }
}
