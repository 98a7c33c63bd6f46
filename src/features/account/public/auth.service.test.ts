/*
 * Drives AuthService and AuthStore against a faked HTTP backend, phone and analytics. A test
 * starts a call, finds the request in HttpTestingController, compares its body or flushes an
 * answer, and then looks at what the caller got, what was stored or which events were tracked. A
 * login needs settle before its request can be found, while the calls that return observables send
 * on subscribing. Storage, events and fakes start anew for each test.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Observable, firstValueFrom } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { environment } from '@/core/config/environment';
import { EnvironmentBase } from '@/core/config/environment.base';
import { isOfflineError } from '@/core/errors/offline-mode.error';
import { FakePhone } from '@/core/platform/phone.testing';
import { AmplitudeService } from '@/session/amplitude.service';
import { AnalyticsService } from '@/session/analytics.service';
import { ScreenRecordingService } from '@/session/screen-recording.service';
import { AuthService } from './auth.service';
import { SocialLoginProvider } from '../login/social-login-provider';

const signUpRequest = {
  email: 'lea@example.org',
  password: 'flashcards1',
  language: 'de',
  refIdInviter: '',
  skipEmailPassword: true,
} as const;
const socialRequest = {
  provider: SocialLoginProvider.GOOGLE,
  accessToken: 'from-google',
  language: 'de',
  refIdInviter: 'ref-4',
  studygroupToken: 'join-7',
  source: 'login',
} as const;

describe('AuthService', () => {
  let phone: FakePhone;
  // Read when the service asks for it, so a test can put another promise here after the setup.
  let deviceId: Promise<string>;
  let recordings: number;
  let service: AuthService;
  let authStore: AuthStore;
  let http: HttpTestingController;
  const events: unknown[] = [];

  beforeEach(() => {
    localStorage.clear();
    // Emptied and not replaced, as events is a const shared by the tests.
    events.length = 0;
    phone = new FakePhone();
    deviceId = Promise.resolve('device-1');
    recordings = 0;
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        { provide: EnvironmentBase, useValue: { ...environment, TARGET_MARKET: 'core' } },
        phone.providers,
        { provide: AnalyticsService, useValue: { trackEvent: (event: unknown) => events.push(event) } },
        { provide: AmplitudeService, useValue: { getDeviceId: () => deviceId } },
        { provide: ScreenRecordingService, useValue: { handleScreenRecording: () => recordings++ } },
      ],
    });
    service = TestBed.inject(AuthService);
    authStore = TestBed.inject(AuthStore);
    http = TestBed.inject(HttpTestingController);
  });

  // A timer runs after the promise callbacks that are waiting, so what login awaits before
  // sending, such as the device id, is done by then.
  const settle = () => new Promise((resolve) => setTimeout(resolve));
  // Parses the body as it would go over the wire, where JSON has dropped undefined fields.
  // expectOne fails unless exactly one request matches.
  const bodyOf = (url: string): unknown => JSON.parse(http.expectOne(url).request.serializeBody() as string);

  it.each<[string, answer: object | null, token: string | undefined]>([
    ['keeps the whole answer', { id: 4, token: 't', language: 'fr' }, 't'],
    ['stores nothing without a token', { id: 4 }, undefined],
    ['stores nothing without an answer', null, undefined],
  ])('a login %s', async (_, answer, token) => {
    const login = service.login('lea@example.org', 'flashcards1');
    await settle();
    http.expectOne('/api/api-token-auth/').flush(answer);
    await login;
    expect(authStore.userToken).toBe(token);
    if (token) expect(JSON.parse(localStorage.getItem('currentUser') ?? '')).toEqual(answer);
  });

  // The answer arrives with a successful status and even carries a token; the error code alone has
  // to make the login fail. '001' is passed on, while '002' comes out as '000'.
  it.each([
    ['001', '001'],
    ['002', '000'],
  ])('a login refused with the code %s fails with %s', async (answered, code) => {
    const login = service.login('lea@example.org', 'wrong');
    await settle();
    http.expectOne('/api/api-token-auth/').flush({ error_code: answered, token: 't' });
    await expect(login).rejects.toMatchObject({ code });
    expect(authStore.isUserLoggedIn).toBe(false);
  });

  // The table holds functions and not promises: a rejected promise made there would go unhandled
  // before its test runs.
  it.each<[string, () => Promise<string>, object]>([
    ['with the device id of product analytics', () => Promise.resolve('device-1'), { amplitude_device_id: 'device-1' }],
    ['without one when there is none', () => Promise.reject(new Error('blocked')), {}],
  ])('logs in %s', async (_, getDeviceId, expected) => {
    deviceId = getDeviceId();
    void service.login('lea@example.org', 'flashcards1', 'join-7');
    await settle();
    const login = { username: 'lea@example.org', password: 'flashcards1', studygroup_token: 'join-7' };
    expect(bodyOf('/api/api-token-auth/')).toEqual({ ...login, platform: 'android', ...expected });
  });

  it('sends the inviting user even when there is none, and leaves out what is unknown', () => {
    service.signup(signUpRequest).subscribe();
    expect(bodyOf('/api/users/')).toEqual({
      email: 'lea@example.org',
      password: 'flashcards1',
      language: 'de',
      platform: 'android',
      ref_id_inviter: '',
      skip_email_password: true,
      target_market: 'core',
    });
  });

  it('sends the tracking number and the study group of a newcomer', () => {
    localStorage.setItem('tracking_number', '42');
    service.socialLogin(socialRequest).subscribe();
    // tracking_number is stored as the text '42' and sent as a number. image goes out empty
    // although the request has none, and source stays out of the body.
    expect(bodyOf('/api/social/google-oauth2/')).toEqual({
      access_token: 'from-google',
      image: '',
      language: 'de',
      platform: 'android',
      ref_id_inviter: 'ref-4',
      tracking_number: 42,
      studygroup_token: 'join-7',
      target_market: 'core',
    });
  });

  it('stores of a sign-up only what belongs to a login, and nothing of half an answer', async () => {
    const half = firstValueFrom(service.signup(signUpRequest));
    http.expectOne('/api/users/').flush({ id: 4 });
    // toEqual takes an undefined token and a missing one for the same, so this holds either way.
    expect(await half).toEqual({ id: 4, token: undefined, new_user: true });
    expect(authStore.isUserLoggedIn).toBe(false);

    service.signup(signUpRequest).subscribe();
    http.expectOne('/api/users/').flush({ id: 4, token: 't', email: 'lea@example.org' });
    // The email from the answer is left out, and new_user is added.
    expect(JSON.parse(localStorage.getItem('currentUser') ?? '')).toEqual({ id: 4, token: 't', new_user: true });
    // Counted over both sign-ups of this test, so just one of them may call it.
    expect(recordings).toBe(1);
  });

  // A cause of undefined stands for no event at all. 'Already exists' has to be the sole entry for
  // user: with 'Too young' beside it nothing is tracked. A social login does report an unknown
  // error, as 'other'.
  it.each<[string, () => Observable<unknown>, url: string, body: object, cause: string | undefined]>([
    [
      'a known address',
      () => service.signup(signUpRequest),
      'users/',
      { user: ['Already exists'] },
      'email_is_already_in_use',
    ],
    [
      'more than a known address',
      () => service.signup(signUpRequest),
      'users/',
      { user: ['Already exists', 'Too young'] },
      undefined,
    ],
    [
      'an address that is known otherwise',
      () => service.socialLogin(socialRequest),
      'social/google-oauth2/',
      { errors: ['Email already exists'] },
      'email_is_already_in_use',
    ],
    [
      'a refused token',
      () => service.socialLogin(socialRequest),
      'social/google-oauth2/',
      { errors: ['Invalid token'] },
      'other',
    ],
  ])('reports %s, and passes the failure on', async (_, request, url, body, errorCause) => {
    // firstValueFrom subscribes at once, so the request is there for the next line.
    const answer = firstValueFrom(request());
    http.expectOne(`/api/${url}`).flush(body, { status: 400, statusText: 'Bad Request' });
    await expect(answer).rejects.toMatchObject({ error: body });
    expect(events).toEqual(
      errorCause ? [{ action: 'auth_error', properties: expect.objectContaining({ errorCause }) }] : [],
    );
  });

  it('asks nobody without a connection', async () => {
    // Set after the service was created, so the connection has to be looked up at the time of the
    // call.
    phone.isConnected = false;
    await expect(service.login('lea@example.org', 'flashcards1')).rejects.toSatisfy(isOfflineError);
    await expect(firstValueFrom(service.signup(signUpRequest))).rejects.toSatisfy(isOfflineError);
    await expect(firstValueFrom(service.socialLogin(socialRequest))).rejects.toSatisfy(isOfflineError);
    expect(http.match(({ url }) => url.startsWith('/api/'))).toEqual([]);
    expect(events).toEqual([]);
  });

  it('says of a magic link without a token that nobody is logged in', async () => {
    const isLoggedIn = firstValueFrom(service.useMagicLink('t', 'u'));
    http.expectOne('/api/use-magic-link/').flush({});
    expect(await isLoggedIn).toBe(false);
    expect(authStore.isUserLoggedIn).toBe(false);
  });

  it('takes an answer with errors for a refused code', async () => {
    const refused = firstValueFrom(service.sendLoginCode('abcdef'));
    // A success by its status, with the failure only in the body; the caller gets the bare list of
    // errors.
    http.expectOne('/api/fast-login/').flush({ errors: ['Invalid code'] });
    await expect(refused).rejects.toEqual(['Invalid code']);

    const accepted = firstValueFrom(service.sendLoginCode('abcdef'));
    http.expectOne('/api/fast-login/').flush({});
    // Undefined has to be emitted as a value: firstValueFrom rejects when a stream ends empty.
    expect(await accepted).toBeUndefined();
  });
});
