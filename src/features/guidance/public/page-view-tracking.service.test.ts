/*
 * Runs the tracking service with a stubbed address stream and seeded local storage, and checks
 * both what observers receive and what is persisted.
 */
import { TestBed } from '@angular/core/testing';
import { BehaviorSubject } from 'rxjs';
import { RouterStoreFacade } from '@/core/router-state/router-store.facade';
import { PageViewPattern } from './page-view-pattern';
import { PageViewTrackingService } from './page-view-tracking.service';

it('counts the page that is open and each that follows, and tells of coming visits alone', () => {
  localStorage.setItem('page_views', JSON.stringify({ [PageViewPattern.LIBRARY_TAB]: 4 }));
  const url$ = new BehaviorSubject('/tabs/search');
  TestBed.configureTestingModule({ providers: [{ provide: RouterStoreFacade, useValue: { url$ } }] });
  const service = TestBed.inject(PageViewTrackingService);
  const visits: unknown[] = [];
  service.observe(PageViewPattern.LIBRARY_TAB).subscribe((count) => visits.push(count));
  service
    .observeMany([PageViewPattern.LEARN_FLASHCARDS, PageViewPattern.SPACED_REPETITION])
    .subscribe((counts) => visits.push(Object.values(counts)));

  // Tracking is still off, so nothing is counted yet. Enabling it makes the BehaviorSubject replay
  // this address, and the stored 4 becomes 5.
  url$.next('/tabs/library');
  expect(visits).toEqual([]);
  service.enableTracking();
  expect(visits).toEqual([5]);
  url$.next('/studyset/7/flashcards/learn/spaced-repetition?mode=review');
  // Made offline
  url$.next('/studyset/-7?selection=all');
  url$.next('/studyset/7?selection=flashcards');
  // The second [1, 1] comes from the last address: observeMany compares with the numbers at
  // subscription, so once they differ, a count for other pages emits again.
  expect(visits).toEqual([5, [1, 1], [1, 1]]);
  expect(JSON.parse(localStorage.getItem('page_views')!)).toMatchObject({
    [PageViewPattern.LIBRARY_TAB]: 5,
    [PageViewPattern.STUDYSET_DETAIL]: 1,
    [PageViewPattern.STUDYSET_DETAIL_FLASHCARD_TAB]: 1,
  });
});
