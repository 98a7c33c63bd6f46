/*
 * Sends notification payloads through NotificationTapService with the transitions behind it and
 * checks which URL the router ends at. Analytics, links, quiz, sharing and onboarding are replaced
 * by fakes that record calls or do nothing. The recorded events, the login flag and the onboarding
 * state are shared by all tests, so they are put back before each one.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { BehaviorSubject } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { LoggerService } from '@/core/errors/logger.service';
import { AnalyticsService } from '@/session/analytics.service';
import { InAppBrowserService } from '@/session/in-app-browser.service';
import { SharingService } from '@/session/sharing.service';
import { OnboardingStoreToken } from '@/features/account/public/onboarding-status.service';
import { OnboardingStore } from '@/features/account/public/onboarding.store';
import { FlashcardQuizService } from '@/features/quiz-ai/public/flashcard-quiz.service';
import { NotificationTapService } from './notification-tap.service';
import { DeeplinksService } from './public/deeplinks.service';

/**
 * Stands for every page, since the tests look at the URL and not at what is rendered.
 */
@Component({ template: '' })
class PageComponent {}

describe('NotificationTapService', () => {
  const events: string[] = [];
  const trackEvent = ({ action }: { action: string }) => events.push(action);
  const onDeeplinkReceived = vi.fn();
  const openLink = vi.fn();
  const shareStudysetWithId = vi.fn();
  const startOnboarding = vi.fn();
  const startQuizForStudysetId = vi.fn();
  // The services get this very object, so a test can log the user out by changing the flag after
  // the setup.
  const authStore = { isUserLoggedIn: true };
  // Has a value at once, which the transition service needs: it waits for the first value before
  // it opens anything.
  const isRunning$ = new BehaviorSubject(false);

  // Waits until the tap has been dealt with in full, so the URL is final. The router starts at
  // "/", which therefore means that no page was opened.
  async function tap(data: object): Promise<string> {
    await TestBed.inject(NotificationTapService).handleTap({ id: '1', data });
    return TestBed.inject(Router).url;
  }

  beforeEach(() => {
    // Emptied in place, because trackEvent keeps pushing to this same array.
    events.length = 0;
    authStore.isUserLoggedIn = true;
    isRunning$.next(false);
    vi.clearAllMocks();
    // The refusing route must stand before the wildcard, as the router takes the first match. With
    // it, studyset 404 is one whose page cannot be opened.
    TestBed.configureTestingModule({
      providers: [
        provideRouter([
          { path: 'studyset/404', canActivate: [() => false], component: PageComponent },
          { path: '**', component: PageComponent },
        ]),
        { provide: AnalyticsService, useValue: { trackEvent } },
        { provide: AuthStore, useValue: authStore },
        { provide: DeeplinksService, useValue: { onDeeplinkReceived } },
        { provide: FlashcardQuizService, useValue: { startQuizForStudysetId } },
        { provide: InAppBrowserService, useValue: { openLink } },
        { provide: LoggerService, useValue: { error: () => undefined } },
        { provide: OnboardingStore, useValue: { startOnboarding } },
        { provide: OnboardingStoreToken, useValue: { isRunning$ } },
        { provide: SharingService, useValue: { shareStudysetWithId } },
      ],
    });
  });

  // Transitions travel as JSON strings inside the payload, so they are encoded here as well.
  const studyset = (transition: object) => ({ page: 'studysets', studysetTransition: JSON.stringify(transition) });

  // Each row holds the final URL, the payload and the end of the second event's name. Rows without
  // a name expect the click alone. Studyset 5 without a selection opens with its flashcards, and
  // its ID goes before the courseSubjectId.
  it.each<[string, object, string?]>([
    ['/tabs/feed', { page: 'feed' }, 'feed'],
    ['/tabs/library', { page: 'subjects' }, 'subjects'],
    ['/tabs/search?subjectId=3', { page: 'search', searchTransition: '{"subjectId":3}' }],
    ['/studyset/create', { page: 'create-subject' }, 'create_subject'],
    ['/tabs/studyplan', { page: 'statistics' }, 'statistics'],
    ['/tabs/feed', { page: 'profile' }, 'profile'],
    ['/profile/feedback', { page: 'profile', profileTransition: '{"feedback":true,"uniSelection":true}' }],
    ['/code', { page: 'magic-link' }],
    ['/studyset/5?selection=flashcards', studyset({ studysetId: 5, courseSubjectId: 6 }), 'subjects_flashcards'],
    [
      '/studyset/6?selection=all',
      { page: 'subjects', subjectTransition: '{"courseSubjectId":6,"selection":"all"}' },
      'subjects',
    ],
    [
      '/studyset/5/flashcards/learn?trackingSource=notification',
      studyset({ studysetId: 5, learnFlashcards: true }),
      'flashcards_learn',
    ],
    [
      '/studyset/5/flashcards/create',
      studyset({ studysetId: 5, createFlashcard: true, learnFlashcards: true }),
      'flashcards_learn',
    ],
    ['/studyset/5/documents/7', studyset({ studysetId: 5, selection: 'documents', slidesetId: 7 }), 'documents_open'],
    ['/', studyset({ selection: 'flashcards' })],
    ['/', studyset([])],
    ['/', { page: 'profile', profileTransition: '{' }],
    ['/', {}],
  ])('opens %s for %o', async (url, data, event) => {
    expect(await tap(data)).toBe(url);
    // Other parts may track events of their own, so those with another prefix are left out. The
    // order counts: the click comes before its target.
    expect(events.filter((action) => action.startsWith('notification_'))).toEqual([
      'notification_click',
      ...(event ? [`notification_click_${event}`] : []),
    ]);
  });

  it('does nothing while nobody is logged in', async () => {
    authStore.isUserLoggedIn = false;
    expect(await tap({ page: 'feed' })).toBe('/');
    // Not even the click is tracked, because the login is checked first.
    expect(events).toEqual([]);
  });

  it('follows a link in place of opening a page', async () => {
    // The payload also names a page, which shows that the link wins. The URL stays as it was since
    // the links service is a fake.
    expect(await tap({ page: 'feed', deeplink: 'https://example.org' })).toBe('/');
    expect(onDeeplinkReceived).toHaveBeenCalledExactlyOnceWith('https://example.org');
  });

  it('takes nobody out of the first questions', async () => {
    isRunning$.next(true);
    expect(await tap(studyset({ studysetId: 5 }))).toBe('/');
  });

  it('stays in the library when the studyset cannot be had', async () => {
    // The library is opened first and the studyset on top of it. When the second step is refused,
    // the flashcards are not tried.
    expect(await tap(studyset({ studysetId: 404, learnFlashcards: true }))).toBe('/tabs/library');
  });

  it('shares a studyset in place of opening its document', async () => {
    // The steps exclude each other and sharing is asked for before the document, so slidesetId 7
    // has no effect.
    await tap(studyset({ studysetId: 5, share: true, slidesetId: 7 }));
    expect(shareStudysetWithId).toHaveBeenCalledExactlyOnceWith(5, { location: 'deeplink' });
    expect(TestBed.inject(Router).url).toBe('/studyset/5?selection=flashcards');
  });

  it('starts an exam, but not beside the documents', async () => {
    // A quiz needs the flashcards selection, which the second payload gets by leaving the
    // selection out.
    await tap(studyset({ studysetId: 5, selection: 'documents', quiz: true }));
    expect(startQuizForStudysetId).not.toHaveBeenCalled();
    await tap(studyset({ studysetId: 5, quiz: true }));
    expect(startQuizForStudysetId).toHaveBeenCalledExactlyOnceWith(5, 'link_redirect');
  });

  it('asks a student for the university again, but takes no order to ask for the school', async () => {
    await tap({ page: 'profile', profileTransition: '{"schoolSelection":true}' });
    expect(startOnboarding).not.toHaveBeenCalled();
    // The single call in total shows that the first tap added none.
    await tap({ page: 'profile', profileTransition: '{"uniSelection":true}' });
    expect(startOnboarding).toHaveBeenCalledOnce();
  });
});
