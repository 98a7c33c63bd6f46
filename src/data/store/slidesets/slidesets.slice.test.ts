/*
 * Checks the order and the removal of slidesets through the facade, against a real store with the
 * slidesets reducer.
 */
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { firstValueFrom } from 'rxjs';
import { Slideset } from '@/models/slideset';
import { SlidesetsStoreFacade } from './slidesets-store.facade';
import { slidesetsFeature } from './slidesets.slice';

const document = (id: number): Slideset => ({ id, name: `Document ${id}`, studysetIds: [1] });

describe('the documents of a studyset', () => {
  let facade: SlidesetsStoreFacade;
  const shown = (studysetId = 1) => firstValueFrom(facade.slidesetIds(studysetId));

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideStore({ slidesets: slidesetsFeature.reducer })] });
    facade = TestBed.inject(SlidesetsStoreFacade);
    // The order lacks 3 and names 9, which is not held. It is stored as [5, 9, 3], so 5 and 3 are
    // shown.
    facade.setSlidesets(1, [document(3), document(5)], [5, 9]);
  });

  it('stand in the order of the studyset, new ones first', async () => {
    expect(await shown()).toEqual([5, 3]);
    facade.addSlideset(1, document(7));
    // Already held, so it keeps its place instead of moving to the front.
    facade.addSlideset(1, document(3));
    expect(await shown()).toEqual([7, 5, 3]);
    // 3 and 5 are missing from this order and therefore come before 7.
    facade.setSlidesetOrder(1, [7]);
    expect(await shown()).toEqual([3, 5, 7]);
  });

  it('leave every studyset that holds them', async () => {
    facade.setSlidesets(2, [document(3)], []);
    // Names studyset 1 only, yet studyset 2 must lose the document as well.
    facade.removeSlideset(1, document(3));
    expect([await shown(), await shown(2)]).toEqual([[5], []]);
  });
});
