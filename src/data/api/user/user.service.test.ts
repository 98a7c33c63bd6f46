/*
 * Runs `UserService` against a fake HTTP backend, a fake phone and a dialog service that only
 * collects what it is given. A test logs somebody in through `start`, which sets off the fetch of
 * the user, then answers by hand and looks at the store, the device's copy or the dialogs. The
 * nested group begins with user 1 already fetched and follows changes through the queue. Requests
 * have to be taken by the test that causes them, since the check after each test fails on any that
 * is left.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, TestRequest, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { provideStore } from '@ngrx/store';
import { BehaviorSubject, filter, firstValueFrom, lastValueFrom } from 'rxjs';
import { appStateFeature } from '@/core/app-state/app-state.slice';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { AuthStore } from '@/core/auth/auth.store';
import { isOfflineError } from '@/core/errors/offline-mode.error';
import { provideTexts } from '@/core/i18n/texts.testing';
import { BaseService } from '@/core/http/base.service';
import { FakePhone } from '@/core/platform/phone.testing';
import { Json } from '@/core/util/key-mapping';
import { User } from '@/models/user';
import { UserUpdateBuilder } from '@/models/user-update.builder';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { userFeature } from '@/data/store/user/user.slice';
import { provideDeviceDatabase } from '@/data/device/device-database.testing';
import { OfflineActionType } from '@/data/device/offline-action';
import { OfflineActionsRepository } from '@/data/device/offline-actions.repository';
import { UserOfflineService } from '@/data/device/user-offline.service';
import { CustomDialog } from '@/ui/overlays/custom-dialog/custom-dialog';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { UserService } from './user.service';

const userJson = (id: number, fields: Json = {}): Json => ({
  id,
  user: { first_name: `User ${id}` },
  language: 'de',
  settings: {},
  testgroups: [],
  ...fields,
});

describe('UserService', () => {
  let phone: FakePhone;
  let dialogs: CustomDialog[];
  let translationsReady$: BehaviorSubject<boolean>;

  const http = () => TestBed.inject(HttpTestingController);
  const storedUser = () => firstValueFrom(TestBed.inject(UserStoreFacade).userUnfiltered$);
  // Takes the request off the open ones, so a test that fetches twice has to call this twice.
  const expectFetch = (id: number) => http().expectOne(`/api/users/${id}/?mobile=true`);
  // The PATCH may go out some turns after `updateUser`, so this tries again until `expectOne` no
  // longer throws.
  const takePatch = (): Promise<TestRequest> => vi.waitFor(() => http().expectOne({ method: 'PATCH' }));
  /** Also the device, which loads its part with the first call. */
  const settled = async () => {
    await TestBed.inject(UserOfflineService).isAheadOfServer();
    // A plain pause, because several tests check that nothing has happened, and there is no
    // condition to wait for in that.
    await new Promise((resolve) => setTimeout(resolve, 20));
  };

  beforeEach(() => {
    phone = new FakePhone();
    dialogs = [];
    // A false is held back by the filter below, so a test that emits it before the failure keeps
    // the service waiting for its texts.
    translationsReady$ = new BehaviorSubject(true);
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideStore({
          [appStateFeature.name]: appStateFeature.reducer,
          [userFeature.name]: userFeature.reducer,
        }),
        provideDeviceDatabase(),
        phone.providers,
        provideTexts({ translationsReady$: translationsReady$.pipe(filter(Boolean)) }),
        { provide: NavController, useValue: { navigateRoot: vi.fn() } },
        {
          provide: CustomDialogService,
          // Nobody answers it
          useValue: { showCustomDialog: (dialog: CustomDialog) => new Promise(() => dialogs.push(dialog)) },
        },
      ],
    });
  });
  afterEach(() => {
    http().verify();
    TestBed.inject(AuthStore).setAuthData(undefined);
  });

  // The service fetches only when it has both a login and a first connection state, hence the two
  // calls. The state is read from `phone` here, so a test without a connection has to change that
  // first.
  function start(userId: number): UserService {
    const service = TestBed.inject(UserService);
    TestBed.inject(AuthStore).setAuthData({ id: userId, token: 'token' });
    TestBed.inject(AppStoreFacade).setConnectionInfo({ isConnected: phone.isConnected, connectionState: 'WIFI' });
    return service;
  }

  /** The login record goes in an effect of the app's. */
  function logOut(service: UserService): void {
    service.logout();
    TestBed.inject(AuthStore).setAuthData(undefined);
  }

  it('fetches the user after the login, and gives the device a copy for a start without a connection', async () => {
    start(1);
    expectFetch(1).flush(userJson(1, { user_group: 2 }));
    await vi.waitFor(async () => expect(await storedUser()).toMatchObject({ id: 1 }));
    expect(await TestBed.inject(UserOfflineService).getUser()).toMatchObject({ id: 1 });
    expect(localStorage.getItem('is_pupil')).toBe('true');
  });

  it('gives up its question at the logout', async () => {
    const service = start(1);
    const question = expectFetch(1);
    // The service filters the logout out before its `switchMap`, so the cancelling has to come
    // from within the fetch itself.
    logOut(service);
    await settled();
    expect(question.cancelled).toBe(true);
    expect(await storedUser()).toBeUndefined();
    await expect(TestBed.inject(UserOfflineService).getUser()).rejects.toSatisfy(isOfflineError);
  });

  it('never takes the user that somebody else has left on the device', async () => {
    await TestBed.inject(UserOfflineService).mirror(User.fromJson(userJson(1)));
    phone.isConnected = false;
    start(2);
    await settled();
    expect(await storedUser()).toBeUndefined();
    // The stored id 1 does not match the login 2, which ends in an offline error, and that picks
    // this text over the general one.
    expect(dialogs).toMatchObject([{ text: 'OFFLINE_MODE.ERROR.ERROR_USER_GET' }]);
  });

  it('offers once to try again when the user cannot be fetched, as soon as there are texts to say so', async () => {
    translationsReady$.next(false);
    const service = start(1);
    expectFetch(1).flush('', { status: 500, statusText: 'Broken' });
    // Both failures come before the texts do. The question of one is still pending when the other
    // arrives, so `retryQuestion` keeps it at one dialog.
    service.fetchUser().subscribe();
    expectFetch(1).flush('', { status: 500, statusText: 'Broken' });
    await settled();
    expect(dialogs).toEqual([]);
    translationsReady$.next(true);
    await settled();
    expect(dialogs).toHaveLength(1);
    const [, retry] = dialogs[0]?.buttons ?? [];
    // The question stays pending, as the fake dialog never resolves. Trying again works all the
    // same, because the handler calls `fetchUser` directly.
    retry?.handler?.();
    expectFetch(1).flush(userJson(1));
    await settled();
    expect(await storedUser()).toMatchObject({ id: 1 });
  });

  it('takes the stored user when the server fails', async () => {
    // The 500 sends `loadUser` to this copy, whose id matches the login. A 401 would not get that
    // far.
    await TestBed.inject(UserOfflineService).mirror(User.fromJson(userJson(1)));
    start(1);
    expectFetch(1).flush('', { status: 500, statusText: 'Broken' });
    await vi.waitFor(async () => expect(await storedUser()).toMatchObject({ id: 1 }));
    expect(dialogs).toEqual([]);
  });

  it('says that a login has expired, also later on, and keeps for the same user what was not sent', async () => {
    start(1);
    expectFetch(1).flush(userJson(1));
    await settled();
    const refusal = { status: 401, statusText: 'Unauthorized' };
    TestBed.inject(BaseService)
      .get('studysets/')
      .subscribe({ error: () => undefined });
    // This request has nothing to do with the user. The service reacts to its refusal with a fetch
    // of its own, and the 401 to that one brings up the dialog.
    http().expectOne('/api/studysets/').flush('', refusal);
    expectFetch(1).flush('', refusal);
    await settled();
    expect(dialogs).toMatchObject([{ text: 'ERROR.ERROR_LOGIN_EXPIRED' }]);

    const logIn = dialogs[0]?.buttons?.[0]?.handler;
    // User 1 is logged in whenever the handler runs, so it notes 1 both times. The round with 1
    // has to come first, since the copy is gone after the login of 2.
    for (const [nextId, keptId] of [
      [1, 1],
      [2, undefined],
    ] as const) {
      logIn?.();
      // Has to follow the handler, which still reads the user id from the store.
      TestBed.inject(AuthStore).setAuthData(undefined);
      TestBed.inject(AuthStore).setAuthData({ id: nextId, token: 'new' });
      // Stays unanswered, so a user found on the device below is the old copy and not a new one.
      expectFetch(nextId);
      const stored = await TestBed.inject(UserOfflineService)
        .getUser()
        .catch(() => undefined);
      expect(stored?.id).toBe(keptId);
    }
  });

  describe('changing the user', () => {
    let service: UserService;

    beforeEach(async () => {
      service = start(1);
      expectFetch(1).flush(userJson(1));
      await settled();
    });

    it('sends the next change only after the answer to the one before, even if that fails', async () => {
      const first = lastValueFrom(service.updateUser(new UserUpdateBuilder().classLevel(9)));
      const second = lastValueFrom(service.updateUser(new UserUpdateBuilder().classLevel(10)));
      // `expectOne` also throws at two open requests, so this shows that the second change is
      // still waiting.
      (await takePatch()).flush('', { status: 500, statusText: 'Broken' });
      // The caller gets the error, while `run` catches it for the queue. Otherwise `concatMap`
      // would stop and the second change would never go out.
      await expect(first).rejects.toMatchObject({ status: 500 });
      const request = await takePatch();
      expect(request.request.body).toEqual({ class_level: 10 });
      request.flush(userJson(1, { class_level: 10 }));
      await second;
      expect(await storedUser()).toMatchObject({ classLevel: 10 });
    });

    it('ends a change without sending it when somebody else is logged in by then', async () => {
      // Nobody awaits this one. The default keeps `lastValueFrom` from rejecting if the change
      // ends without a value.
      void lastValueFrom(service.updateUser(new UserUpdateBuilder().classLevel(9)), { defaultValue: undefined });
      // A change that was applied gives undefined, so 'nothing' can only mean that it ended
      // without a value.
      const waiting = lastValueFrom(service.updateUser(new UserUpdateBuilder().classLevel(10)), {
        defaultValue: 'nothing',
      });
      const request = await takePatch();
      logOut(service);
      TestBed.inject(AuthStore).setAuthData({ id: 2, token: 'token' });
      request.flush(userJson(1, { class_level: 9 }));
      expect(await waiting).toBe('nothing');
      expect(await storedUser()).toBeUndefined();
      // The login of user 2 causes this fetch. A PATCH for the waiting change is not expected
      // anywhere, so the check after the test would fail on it.
      expectFetch(2);
    });

    it('keeps a change without a connection and records it for the next synchronisation', async () => {
      phone.isConnected = false;
      const user = await storedUser();
      // The builder needs the user here: offline, `builder.user` is what goes into the store, and
      // without it the store would stay as it was.
      await lastValueFrom(service.updateUser(new UserUpdateBuilder(user).firstName('Mia').language('fr')));
      expect(await storedUser()).toMatchObject({ appUser: { firstName: 'Mia' }, language: 'fr' });
      expect(await TestBed.inject(OfflineActionsRepository).getGlobal()).toMatchObject([
        { type: OfflineActionType.USER_UPDATED, json: { name: 'Mia', language: 'fr' } },
      ]);

      phone.isConnected = true;
      const fetched = lastValueFrom(service.fetchUser());
      // The server still answers with 'User 1', as the recorded change has not been sent, and that
      // must not replace 'Mia'.
      expectFetch(1).flush(userJson(1));
      await fetched;
      expect(await storedUser()).toMatchObject({ appUser: { firstName: 'Mia' } });
    });
  });
});
