/*
 * Gives the rest of the app access to the slidesets in the store. Reads are selectors wrapped as
 * observables, and writes are dispatched actions that the reducer handles. Adding and removing
 * also set off effects that change the slideset counts of studysets.
 */
import { Injectable } from '@angular/core';
import { Update } from '@ngrx/entity';
import { Observable } from 'rxjs';
import { StoreFacade } from '@/core/util/store.facade';
import { filterDefined } from '@/core/util/stream-operators';
import { Slideset } from '@/models/slideset';
import { SlidesetsEffects } from './slidesets.effects';
import { SlidesetsActions, slidesetsFeature } from './slidesets.slice';

@Injectable({ providedIn: 'root' })
export class SlidesetsStoreFacade extends StoreFacade {
  constructor() {
    super();
    // Runs when the service is first injected, so the slice and its effects come with the facade.
    this.addSlice(slidesetsFeature, SlidesetsEffects);
  }

  /** In the order in which the studyset shows them. */
  slidesetIds(studysetId: number): Observable<readonly number[]> {
    return this.store.select(slidesetsFeature.selectSlidesetIds(studysetId));
  }
  slidesetOrder(studysetId: number): Observable<readonly number[]> {
    // The stored order as it is, which may contain ids that slidesetIds leaves out.
    return this.store.select(slidesetsFeature.selectSlidesetOrder(studysetId));
  }
  /** Silent while the store lacks the document. */
  slidesetById(id: number): Observable<Slideset> {
    return this.store.select(slidesetsFeature.selectSlideset(id)).pipe(filterDefined());
  }

  setSlidesets(studysetId: number, slidesets: readonly Slideset[], slidesetOrder: readonly number[]): void {
    this.dispatch(SlidesetsActions.setSlidesets({ studysetId, slidesets, slidesetOrder }));
  }
  setSlidesetOrder(studysetId: number, slidesetOrder: readonly number[]): void {
    // Ids that the studyset does not hold are dropped, and an unknown studyset is left alone.
    this.dispatch(SlidesetsActions.setSlidesetOrder({ studysetId, slidesetOrder }));
  }
  /** For a new one, which the studyset then counts and shows first. */
  addSlideset(studysetId: number, slideset: Slideset): void {
    this.dispatch(SlidesetsActions.addSlideset({ studysetId, slideset }));
  }
  setSlideset(studysetId: number, slideset: Slideset): void {
    // Stores the slideset just as addSlideset does, but without raising any count.
    this.dispatch(SlidesetsActions.setSlideset({ studysetId, slideset }));
  }
  /** Changes nothing when the store lacks the document. */
  updateSlideset(update: Update<Slideset>): void {
    this.dispatch(SlidesetsActions.updateSlideset({ update }));
  }
  removeSlideset(studysetId: number, slideset: Slideset): void {
    // Takes the slideset out of every studyset in the store; the given id matters for the counts.
    this.dispatch(SlidesetsActions.removeSlideset({ studysetId, slideset }));
  }
}
