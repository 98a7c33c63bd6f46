/*
 * Checks the addresses that the navigation methods lead to, using Angular's real router and
 * Ionic's real controller. A wildcard route accepts any path, so the router's url after a call
 * shows just what the method built. The remaining tests cover going back, the event for an opened
 * part of a studyset, and the phone's back button.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';
import { FakeAnalytics } from '@/core/analytics/analytics.testing';
import { AnalyticsService } from './analytics.service';
import { NavigationService } from './navigation.service';

@Component({ template: '' })
class PageComponent {}

describe('NavigationService', () => {
  const analytics = new FakeAnalytics();
  let service: NavigationService;

  beforeEach(() => {
    // The fake is shared by all tests here, so calls recorded by an earlier one must go.
    analytics.trackEvent.mockClear();
    TestBed.configureTestingModule({
      providers: [
        provideRouter([{ path: '**', component: PageComponent }]),
        { provide: AnalyticsService, useValue: analytics },
      ],
    });
    service = TestBed.inject(NavigationService);
  });

  // An empty tracking source leaves no query behind, and "a&b" arrives encoded as a%26b. In the
  // last row there is no page to go back to, so the library opens instead.
  it.each<[string, (navigation: NavigationService) => Promise<boolean>]>([
    ['/studyset/create', (to) => to.navigateToCreateStudyset()],
    [
      '/studyset/create?trackingSource=feed',
      (to) => to.navigateToCreateStudyset({ root: true, trackingSource: 'feed' }),
    ],
    ['/studyset/5/edit', (to) => to.navigateToEditStudyset(5)],
    ['/studyset/5/edit?shouldReturnToStudyset=true', (to) => to.navigateToEditStudyset(5, true)],
    ['/studyset/5/flashcards/learn', (to) => to.navigateToLearnFlashcards(5, { trackingSource: '' })],
    [
      '/studyset/5/flashcards/learn/9?trackingSource=a%26b',
      (to) => to.navigateToLearnFlashcards(5, { flashcardId: 9, trackingSource: 'a&b' }),
    ],
    ['/studyset/5', (to) => to.navigateBackToStudyset(5)],
    ['/studyset/5', (to) => to.goBack({ toStudyset: { id: 5 } })],
    ['/studyset/5?selection=flashcards', (to) => to.navigateBackToStudyset(5, undefined, 'flashcards')],
    ['/studyset/5?selection=all', (to) => to.navigateForwardToStudyset(5)],
    ['/tabs/search?subjectId=3', (to) => to.navigateToSearch({ queryParams: { subjectId: 3 } })],
    ['/tabs/library', (to) => to.goBack()],
  ])('opens %s', async (url, navigate) => {
    // The router's url changes only once the navigation has finished.
    await navigate(service);
    expect(TestBed.inject(Router).url).toBe(url);
  });

  it('goes back one page where there is one', async () => {
    // A pop that reports success must keep the library from opening, so the address stays at "/".
    const pop = vi.spyOn(TestBed.inject(NavController), 'pop').mockResolvedValue(true);
    await service.goBack();
    expect(pop).toHaveBeenCalledOnce();
    expect(TestBed.inject(Router).url).toBe('/');
  });

  it('reports which content of a studyset is opened, and nothing for the studyset as a whole', async () => {
    // Three openings give one event, since "all" and "exercises" have no entry in the service's
    // table of events.
    for (const selection of ['all', 'documents', 'exercises'] as const)
      await service.navigateForwardToStudyset(5, 'feed', selection);
    expect(analytics.trackEvent.mock.calls).toEqual([[{ action: 'subjects_open_documents' }]]);
  });

  it('leaves the press of the back button to others, too', () => {
    const subscribe = vi.spyOn(TestBed.inject(Platform).backButton, 'subscribeWithPriority');
    const calls: string[] = [];
    service.subscribeToBackButtonEvent(() => void calls.push('page'));
    // The second argument of the subscription is the service's own callback. It is called here as
    // Ionic would, with a function that passes the press on, and the page's handler has to come
    // first.
    void subscribe.mock.calls[0]?.[1](() => void calls.push('others'));
    expect(calls).toEqual(['page', 'others']);
  });
});
