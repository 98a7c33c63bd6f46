/*
 * Checks when a change of connection, a return of the server or a direct call begins a
 * synchronization run, and when such a call is dropped or put behind the run that is going. The
 * studyset part is replaced by promises that stay open until a test ends them, so a test can act
 * in the middle of a run. Tests move the connection with connect, end runs with endRun and count
 * how many have begun.
 */
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { Subject } from 'rxjs';
import { ConnectionState, appStateFeature } from '@/core/app-state/app-state.slice';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { AuthStore } from '@/core/auth/auth.store';
import { ServerContactService } from '@/core/http/server-contact.service';
import { FakePhone } from '@/core/platform/phone.testing';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { User } from '@/models/user';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { userFeature } from '@/data/store/user/user.slice';
import { GlobalSynchronizationService } from './global-synchronization.service';
import { StudysetSynchronizationService } from './studyset-synchronization.service';
import { SynchronizationService } from './synchronization.service';

const { OFFLINE, CELLULAR, WIFI } = ConnectionState;
/**
 * A timer fires after the pending promise callbacks, so the awaits between a trigger and the start
 * of its run are through by then.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve));

describe('SynchronizationService', () => {
  let phone: FakePhone;
  /** One for each run that has begun: ends it. */
  let runs: ((error?: Error) => void)[];
  let isComplete: boolean;
  let globalRunCount: number;

  const serverReturns$ = new Subject<void>();

  beforeEach(() => {
    phone = new FakePhone();
    runs = [];
    isComplete = true;
    globalRunCount = 0;
    // isComplete is read when the run ends, not when it begins, so a test can set it at any time
    // before endRun.
    const run = () =>
      new Promise((resolve, reject) => runs.push((error) => (error ? reject(error) : resolve(isComplete))));
    TestBed.configureTestingModule({
      providers: [
        provideStore({
          [appStateFeature.name]: appStateFeature.reducer as never,
          [userFeature.name]: userFeature.reducer as never,
        }),
        phone.providers,
        { provide: ServerContactService, useValue: { returns$: serverReturns$ } },
        { provide: StudysetSynchronizationService, useValue: { synchronizeAllStudysets: run } },
        {
          provide: GlobalSynchronizationService,
          useValue: { synchronizeGlobalChanges: async () => void globalRunCount++ },
        },
      ],
    });
    logIn(1);
    TestBed.inject(SynchronizationService).init();
  });
  afterEach(() => localStorage.clear());

  function logIn(id: number): void {
    TestBed.inject(AuthStore).setAuthData({ id, token: `token-${id}` });
    TestBed.inject(UserStoreFacade).setUser(User.fromJson({ id, user: {}, settings: {}, testgroups: [] }));
  }
  async function connect(...states: readonly ConnectionState[]): Promise<void> {
    for (const connectionState of states) {
      const isConnected = connectionState !== OFFLINE;
      phone.isConnected = isConnected;
      TestBed.inject(AppStoreFacade).setConnectionInfo({ isConnected, connectionState });
      await settled();
    }
  }
  async function endRun(error?: Error): Promise<void> {
    // Ends the latest run only. Before the first run this does nothing, and a second call for the
    // same run has no effect because its promise is settled.
    runs.at(-1)?.(error);
    await settled();
  }

  it.each([
    ['not at the start', [WIFI], 0],
    ['when the connection comes back', [OFFLINE, WIFI], 1],
    ['when it gets better', [CELLULAR, WIFI], 1],
    ['not when it gets worse or goes', [WIFI, CELLULAR, OFFLINE], 0],
  ])('begins a run %s', async (_, states, count) => {
    await connect(...states);
    expect(runs).toHaveLength(count);
  });

  // The attempt without a connection records OFFLINE as the previous state. Without that, WIFI
  // alone would begin nothing, as in the first row of the table above.
  it('makes up for the run that a start without a connection has missed', async () => {
    phone.isConnected = false;
    await TestBed.inject(SynchronizationService).triggerSynchronizeAll();
    await connect(WIFI);
    expect(runs).toHaveLength(1);
  });

  it('runs once more for Wi-Fi after a run over the mobile network, and for nothing else', async () => {
    await connect(OFFLINE, CELLULAR, WIFI);
    // The change to WIFI has already queued a second run. These three calls do not ask to be
    // queued, so they are dropped.
    for (let i = 0; i < 3; i++) void TestBed.inject(SynchronizationService).triggerSynchronizeAll();
    await settled();
    expect(runs).toHaveLength(1);
    // A failure must not block the next one
    await endRun(new Error('The server is down'));
    // The rejected run never reaches the global part, hence 0. Its failure and the Wi-Fi set the
    // same flag, so one run follows, not two.
    expect([runs.length, globalRunCount]).toEqual([2, 0]);
    await endRun();
    expect([runs.length, globalRunCount]).toEqual([2, 1]);
  });

  it('runs once more after a failure, which can come later than the connection, and with each return of the server', async () => {
    isComplete = false;
    await connect(OFFLINE, CELLULAR);
    // The first call ends the run and begins its repeat, the second ends the repeat, which is not
    // repeated again, and the third finds it settled: 2 runs.
    for (let i = 0; i < 3; i++) await endRun();
    expect(runs).toHaveLength(2);
    serverReturns$.next();
    await settled();
    expect(runs).toHaveLength(3);
  });

  it('does not load twice what may come over the mobile network', async () => {
    // Has to be stored before connect, because the setting is read at the change to WIFI. With it
    // the trigger does not queue.
    localStorage.setItem(AppStorageKey.DOWNLOAD_VIA_MOBILE_NETWORK, 'true');
    await connect(OFFLINE, CELLULAR, WIFI);
    await endRun();
    expect(runs).toHaveLength(1);
  });

  it('begins anew for the next user when the run of the one before still ends', async () => {
    await connect(OFFLINE, WIFI);
    TestBed.inject(AuthStore).setAuthData(undefined);
    logIn(2);
    // Queued although it does not ask for that: the run that is going belongs to user 1, and user
    // 2 is logged in now.
    void TestBed.inject(SynchronizationService).triggerSynchronizeAll();
    await settled();
    await endRun();
    expect(runs).toHaveLength(2);
  });
});
