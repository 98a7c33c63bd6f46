/*
 * Tests how LoginSignupService brings people into the app or tells them what went wrong, from the
 * call down to the HTTP request. Fakes write alerts, events, resets and navigation into one shared
 * log, so that a test can check what happened and in which order. A typical test calls the
 * service, lets answer flush the expected request, and compares the log. The setup builds a new
 * injector, log and phone before each test.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { firstValueFrom, lastValueFrom } from 'rxjs';
import { MessageService } from '@/core/bus/message.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { FakePhone } from '@/core/platform/phone.testing';
import { AmplitudeService } from '@/session/amplitude.service';
import { AnalyticsService } from '@/session/analytics.service';
import { ScreenRecordingService } from '@/session/screen-recording.service';
import { SessionService } from '@/session/session.service';
import { ContextualTutorialService } from '@/features/guidance/public/contextual-tutorial.service';
import { PageViewTrackingService } from '@/features/guidance/public/page-view-tracking.service';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { LoginSignupService } from './login-signup.service';
import { NativeSignInService } from './native-sign-in.service';
import { OnboardingStore } from '../public/onboarding.store';
import { SocialLoginProvider } from './social-login-provider';

describe('LoginSignupService', () => {
  /** What the user and analytics notice, in this order. */
  let log: unknown[];
  let phone: FakePhone;
  let isLoading: boolean;
  // Read anew at each call of the fake, so a test can replace it after the injector is set up.
  let signIn: () => Promise<string | undefined>;
  let service: LoginSignupService;
  let http: HttpTestingController;

  beforeEach(() => {
    // The service writes to this storage and reads from it, so a leftover entry would reach the
    // next test.
    localStorage.clear();
    log = [];
    phone = new FakePhone();
    signIn = () => Promise.resolve('from-provider');
    // AuthService, MessageService and LoadingService are not replaced in this list, so the tests
    // also cover how the service works with them.
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        phone.providers,
        { provide: NativeSignInService, useValue: { signIn: () => signIn() } },
        { provide: AmplitudeService, useValue: { getDeviceId: () => Promise.resolve(undefined) } },
        { provide: ScreenRecordingService, useValue: { handleScreenRecording: () => undefined } },
        { provide: SessionService, useValue: { reset: () => log.push('first session') } },
        { provide: PageViewTrackingService, useValue: { reset: () => log.push('no visits') } },
        {
          provide: ContextualTutorialService,
          useValue: { reset: () => log.push('tutorials'), isEnabledDuringTesting: () => false },
        },
        {
          provide: AnalyticsService,
          useValue: {
            // An event without properties is logged as a bare string, one with them as a pair,
            // which lets a test tell the two apart.
            trackEvent: ({ action, properties }: { action: string; properties?: object }) =>
              log.push(properties ? [action, properties] : action),
            trackSingularEvent: () => undefined,
            trackFacebookEvent: () => undefined,
            linkUserId: (id: number) => log.push(`user ${id}`),
          },
        },
        {
          provide: CustomDialogService,
          useValue: {
            showAlertMessage: (key: string) => log.push(key),
            // Gets text that has been through the translation already. The texts are answered with
            // empty objects here, so the tests expect the key itself.
            showAlert: ({ text }: { text: string }) => log.push(text),
          },
        },
        { provide: NavController, useValue: { navigateRoot: (path: string) => log.push(path) } },
        { provide: OnboardingStore, useValue: { startOnboarding: () => log.push('onboarding') } },
      ],
    });
    // Its constructor subscribes to the invitations, so the service has to exist before a test
    // sends one.
    service = TestBed.inject(LoginSignupService);
    http = TestBed.inject(HttpTestingController);
    TestBed.inject(LoadingService).isLoading$.subscribe((value) => (isLoading = value));
    // The indicator waits for its text
    http.match(({ url }) => url.startsWith('assets')).forEach((request) => request.flush({}));
  });

  // A timer runs after the promise callbacks that are already queued, so those steps have passed
  // when it resolves.
  const settle = () => new Promise((resolve) => setTimeout(resolve));
  // expectOne fails on a missing request and also on a second one. The indicator has to be off
  // after any answer, a failed one included.
  async function answer(url: string, body: object, status = 200) {
    await settle();
    http.expectOne(`/api/${url}`).flush(body, { status, statusText: String(status) });
    await settle();
    expect(isLoading).toBe(false);
  }

  // Status 200 doesn't mean success: '001' has to arrive as an error, since only the error branch
  // of logIn shows ERROR.ERROR_LOGIN. Another code, such as '007', gets the generic text.
  it.each<[string, body: object, status: number, expected: unknown[]]>([
    ['a known user', { id: 4, token: 't' }, 200, ['login_complete_mail', 'login_complete', '/tabs']],
    ['an answer without a token', { id: 4 }, 200, ['ERROR.ERROR_GENERIC']],
    ['wrong credentials', { error_code: '001' }, 200, ['ERROR.ERROR_LOGIN']],
    ['an unknown code', { error_code: '007' }, 200, ['ERROR.ERROR_GENERIC']],
    ['a broken server', {}, 500, ['ERROR.ERROR_GENERIC']],
  ])('logs in: %s', async (_, body, status, expected) => {
    service.logIn('lea@example.org', 'flashcards1');
    await answer('api-token-auth/', body, status);
    expect(log).toEqual(expected);
  });

  it('switches to the language of the login before the tabs open', async () => {
    const useLanguage = vi.spyOn(TestBed.inject(TranslationService), 'useLanguage');
    service.logIn('lea@example.org', 'flashcards1');
    await answer('api-token-auth/', { id: 4, token: 't', language: 'fr' });
    expect(useLanguage).toHaveBeenCalledWith('fr');
  });

  // While the first request is under way, the second call completes without a value. lastValueFrom
  // would reject that if it had no default.
  it('signs up who was invited, and forgets who invited them', async () => {
    const messageService = TestBed.inject(MessageService);
    messageService.sendOnRetrievedRefIdOfInvitingUser('ref-9');
    const done = lastValueFrom(service.signUp('lea@example.org', 'flashcards1'));
    await settle();
    // A second Enter key
    await lastValueFrom(service.signUp('lea@example.org', 'flashcards1'), { defaultValue: undefined });
    await answer('users/', { id: 4, token: 't' });
    await done;
    const origin = { ref: true, contributor: false };
    // The resets come before the onboarding starts. The tutorials are among them although
    // isEnabledDuringTesting gives false, so the environment here isn't named 'E2E'.
    const entered = ['tutorials', 'no visits', 'first session', 'onboarding'];
    expect(log).toEqual(['user 4', ['signup_complete', origin], 'signup_mail_complete', ...entered]);
    expect(await firstValueFrom(messageService.onRetrievedRefIdOfInvitingUser())).toBe('');
  });

  it.each<[string, body: object, expected: unknown[], isPassedOn: boolean]>([
    ['a known address', { user: ['Already exists'] }, ['ERROR.ERROR_SIGNUP'], false],
    ['a refused password', { errors: ['This password is too common.'] }, [], true],
  ])('tells of %s itself, or leaves it to the form', async (_, body, expected, isPassedOn) => {
    let isFailed = false;
    service.signUp('lea@example.org', 'flashcards1').subscribe({ error: () => (isFailed = true) });
    await answer('users/', body, 400);
    // Events with properties are pairs and left out here; the bare strings include the alerts.
    expect(log.filter((entry) => !Array.isArray(entry))).toEqual(expected);
    expect(isFailed).toBe(isPassedOn);
  });

  // All three start from 'signup', yet new_user in the answer decides between onboarding and tabs.
  // The provider is stored as JSON, hence the inner quotes.
  it.each<[string, body: object, expected: unknown[], stored: string | null]>([
    [
      'a newcomer',
      { id: 4, token: 't', new_user: true },
      ['signup_complete', 'signup_complete_social', 'onboarding'],
      '"apple-id"',
    ],
    [
      'a known user',
      { id: 4, token: 't', new_user: false },
      ['login_complete_social', 'login_complete', '/tabs'],
      '"apple-id"',
    ],
    ['an answer without a token', { id: 4, new_user: true }, ['ERROR.ERROR_APPLE'], null],
  ])('takes %s in with an account of another provider', async (_, body, expected, stored) => {
    service.socialSignIn(SocialLoginProvider.APPLE, 'signup');
    await answer('social/apple-id/', body);
    // flat() frees the event names from their pairs. arrayContaining minds neither the order nor
    // further entries, such as the properties.
    expect(log.flat()).toEqual(expect.arrayContaining(expected));
    expect(localStorage.getItem('social_login_provider')).toBe(stored);
  });

  // No token ends in silence, a failure of Facebook or Google in an alert. With Apple it depends
  // on the number: 1000 alerts, 1003 doesn't.
  it.each<[SocialLoginProvider, () => Promise<string | undefined>, expected: string[]]>([
    [SocialLoginProvider.FACEBOOK, () => Promise.resolve(undefined), []],
    [SocialLoginProvider.FACEBOOK, () => Promise.reject(new Error('No app')), ['ERROR.ERROR_FACEBOOK']],
    [SocialLoginProvider.GOOGLE, () => Promise.reject(new Error('No app')), ['ERROR.ERROR_GOOGLE']],
    [
      SocialLoginProvider.APPLE,
      () => Promise.reject(new Error('(com.apple.AuthenticationServices.AuthorizationError error 1000.)')),
      ['ERROR.ERROR_APPLE'],
    ],
    [
      SocialLoginProvider.APPLE,
      () => Promise.reject(new Error('(com.apple.AuthenticationServices.AuthorizationError error 1003.)')),
      [],
    ],
  ])('without a token of %s it goes no further', async (provider, outcome, expected) => {
    signIn = outcome;
    service.socialSignIn(provider, 'login');
    await settle();
    // The clicks on Facebook and Google are logged too, so just the alerts are compared.
    expect(log.filter((entry) => String(entry).startsWith('ERROR'))).toEqual(expected);
    expect(isLoading).toBe(false);
    http.expectNone(`/api/social/${provider}/`);
  });

  it('says without a connection that one is needed', async () => {
    phone.isConnected = false;
    service.logIn('lea@example.org', 'flashcards1');
    await settle();
    // Resolves without a default, as the service settles the offline error itself and still emits.
    await lastValueFrom(service.signUp('lea@example.org', 'flashcards1'));
    const text = 'OFFLINE_MODE.ERROR.INTERNET_CONNECTION_REQUIRED';
    expect(log).toEqual([text, text]);
  });
});
