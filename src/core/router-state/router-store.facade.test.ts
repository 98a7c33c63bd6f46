/*
 * Drives a real router and router store through a handful of addresses and checks after each one
 * what the facade's streams gave last. Both streams write into one object, so a single comparison
 * covers the pair.
 */
import { Component, provideZoneChangeDetection } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { provideRouterStore, routerReducer } from '@ngrx/router-store';
import { provideStore } from '@ngrx/store';
import { RouterStoreFacade } from './router-store.facade';

@Component({ template: '' })
class PageComponent {}

it('names the studyset of the current page', async () => {
  TestBed.configureTestingModule({
    providers: [
      provideZoneChangeDetection(),
      provideRouter([
        { path: 'studyset/:studysetId', component: PageComponent },
        { path: 'studyset/:studysetId/subtopic/:subtopicId', component: PageComponent },
        { path: 'feed', component: PageComponent },
      ]),
      provideStore({ router: routerReducer }),
      provideRouterStore(),
    ],
  });
  const facade = TestBed.inject(RouterStoreFacade);
  let current: { id?: number; url?: string } = {};
  facade.studysetIdFromRoute$.subscribe((id) => (current = { ...current, id }));
  facade.url$.subscribe((url) => (current = { ...current, url }));
  // The address stream holds back until the first navigation. An id of undefined may already be
  // there, which `toEqual` treats like a missing field.
  expect(current).toEqual({});

  const harness = await RouterTestingHarness.create();
  // The subtopic's 34 wins over the studyset's 12. In the fourth address "abc" is found before the
  // query's 56, and as it is no number the result is undefined, not 56.
  for (const [url, id] of [
    ['/studyset/12', 12],
    ['/studyset/12/subtopic/34', 34],
    ['/feed?studysetId=56', 56],
    ['/studyset/abc?studysetId=56', undefined],
    ['/studyset/12', 12],
    ['/feed', undefined],
  ] as const) {
    await harness.navigateByUrl(url);
    expect(current).toEqual({ id, url });
  }
});
