/*
 * Runs the device service against a small backend made of one HTTP interceptor, and checks which
 * requests go out and what is left in the browser storage and in the store. `start` sets the scene
 * from a case: the ids the backend knows, the id the phone has stored and a method that fails.
 * `answer` then plays the backend and records each request with its token. Both share the module
 * variables below, so `start` has to run first in a test.
 */
import { HttpErrorResponse, HttpResponse, provideHttpClient, withInterceptors } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { EMPTY, firstValueFrom, of, throwError } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { PlatformService } from '@/core/platform/platform.service';
import { User } from '@/models/user';
import { UserUpdateBuilder } from '@/models/user-update.builder';
import { deviceFeature } from '@/data/store/device/device.slice';
import { DeviceStoreFacade } from '@/data/store/device/device-store.facade';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { userFeature } from '@/data/store/user/user.slice';
import { UserService } from '../user/user.service';
import { DeviceService } from './device.service';

interface Case {
  readonly title: string;
  /** What the backend and the phone know before. */
  readonly known?: readonly string[];
  readonly stored?: string;
  /** Without it notifications are switched off. */
  readonly newId?: string;
  /** Method that fails, and how; 0 ends the request without an answer, as a maintenance does. */
  readonly failing?: readonly [method: string, status: number];
  /**
   * Method and id in the order of sending; the check appends the token to each.
   */
  readonly requests: readonly string[];
  readonly storedAfter: string | null;
  /**
   * The id in the store. It can differ from the stored one: after a refused POST the storage holds
   * "a" while the store holds null.
   */
  readonly shown: string | null;
}

let requests: string[];
let known: Set<string>;
let failing: Case['failing'];
/**
 * Emits undefined at once. The typed parameter lets the last test read the builder out of
 * `mock.calls`.
 */
const updateUser = vi.fn((builder: UserUpdateBuilder) => of(void builder));

/**
 * Puts `stored` into both the storage and the store, as an earlier registration would have left
 * them. The user gets a time zone, so the service has no reason to update the user unless a test
 * replaces that user.
 */
function start({ known: ids = [], stored, failing: failure }: Partial<Case> = {}): DeviceService {
  requests = [];
  known = new Set(ids);
  failing = failure;
  updateUser.mockClear();
  localStorage.clear();
  if (stored) localStorage.setItem('registrationIdForNotifications', stored);
  // The interceptor answers by itself and passes nothing on, so no request reaches a network.
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(withInterceptors([({ method, url, body, headers }) => answer(method, url, body, headers)])),
      provideStore({ deviceState: deviceFeature.reducer, userState: userFeature.reducer }),
      { provide: PlatformService, useValue: { platform: 'android' } },
      { provide: UserService, useValue: { updateUser } },
    ],
  });
  TestBed.inject(AuthStore).setAuthData({ id: 1, token: 'mia' });
  TestBed.inject(UserStoreFacade).setUser({ id: 1, timeZone: 'Europe/Berlin' } as User);
  TestBed.inject(DeviceStoreFacade).setRegistrationId(stored ?? null);
  return TestBed.inject(DeviceService);
}

function answer(method: string, url: string, body: unknown, headers: { get(name: string): string | null }) {
  // GET and DELETE carry the encoded id as the fourth part of the address, so "a%3A1" is read as
  // "a:1" again. In a POST that part is empty, and the id comes from the body.
  const id = decodeURIComponent(url.split('/')[3] ?? '') || (body as { registration_id: string }).registration_id;
  requests.push(`${method} ${id} ${headers.get('Authorization')}`);
  const isUnknown = method !== 'POST' && !known.has(id);
  // A planned failure takes precedence over the 404 for an unknown id. With `['DELETE', 0]` the
  // status is 0, and the stream ends without a value.
  const status = failing?.[0] === method ? failing[1] : isUnknown ? 404 : 200;
  if (!status) return EMPTY;
  if (status !== 200) return throwError(() => new HttpErrorResponse({ status }));
  // Only a successful request gets here, so a refused POST or DELETE leaves the known ids as they
  // were.
  if (method === 'POST') known.add(id);
  if (method === 'DELETE') known.delete(id);
  return of(new HttpResponse({ body: null }));
}

const shownId = () => firstValueFrom(TestBed.inject(DeviceStoreFacade).selectRegistrationId$);

it.each<Case>([
  {
    title: 'registers a phone, whose id of digits stays a text',
    newId: '0123',
    requests: ['GET 0123', 'POST 0123'],
    storedAfter: '0123',
    shown: '0123',
  },
  {
    title: 'leaves a registered phone alone',
    known: ['a:1'],
    stored: 'a:1',
    newId: 'a:1',
    requests: ['GET a:1'],
    storedAfter: 'a:1',
    shown: 'a:1',
  },
  {
    title: 'gives up an id that the phone has no more',
    known: ['old'],
    stored: 'old',
    newId: 'new',
    requests: ['DELETE old', 'GET new', 'POST new'],
    storedAfter: 'new',
    shown: 'new',
  },
  {
    title: 'switches off',
    known: ['a'],
    stored: 'a',
    requests: ['DELETE a'],
    storedAfter: null,
    shown: null,
  },
  {
    title: 'counts as off when the backend knows nothing of the phone',
    stored: 'a',
    requests: ['DELETE a'],
    storedAfter: null,
    shown: null,
  },
  {
    title: 'is still on when the backend keeps the phone',
    known: ['a'],
    stored: 'a',
    failing: ['DELETE', 500],
    requests: ['DELETE a'],
    storedAfter: 'a',
    shown: 'a',
  },
  {
    title: 'is still on when a maintenance holds the request back',
    known: ['a'],
    stored: 'a',
    failing: ['DELETE', 0],
    requests: ['DELETE a'],
    storedAfter: 'a',
    shown: 'a',
  },
  {
    title: 'does not claim a registration that the backend has refused, but remembers to take it back',
    newId: 'a',
    failing: ['POST', 500],
    requests: ['GET a', 'POST a'],
    storedAfter: 'a',
    shown: null,
  },
])('$title', async ({ newId, storedAfter, shown, ...options }) => {
  // Keeps the output quiet, since some cases fail on purpose.
  vi.spyOn(console, 'error').mockReturnValue();
  const service = start(options);
  await firstValueFrom(service.updateDeviceNotificationRegistrationId(newId));
  expect(requests).toEqual(options.requests.map((request) => `${request} Token mia`));
  expect(localStorage.getItem('registrationIdForNotifications')).toBe(storedAfter);
  expect(await shownId()).toBe(shown);
  // The user from `start` already has a time zone, which must not be overwritten.
  expect(updateUser).not.toHaveBeenCalled();
});

it('ends as it was last switched, however quickly that follows', async () => {
  const service = start();
  // `firstValueFrom` subscribes at once, so all four updates are asked for before the first has
  // finished. If they overlapped, the second could read the storage before the first has put "a"
  // there, find nothing to remove, and leave the phone registered.
  const updates = ['a', undefined, 'a', undefined].map((id) =>
    firstValueFrom(service.updateDeviceNotificationRegistrationId(id)),
  );
  await Promise.all(updates);
  expect([...known]).toEqual([]);
  expect(await shownId()).toBeNull();
});

it('takes the phone from the account that has just logged out, and gives it to the next', async () => {
  const service = start({ known: ['a'], stored: 'a' });
  TestBed.inject(AuthStore).setAuthData(undefined);
  // The token is picked on subscription, here still "mia", although the request itself may go out
  // after the next login.
  const removal = firstValueFrom(service.updateDeviceNotificationRegistrationId());
  TestBed.inject(AuthStore).setAuthData({ id: 2, token: 'oliver' });
  await Promise.all([removal, firstValueFrom(service.updateDeviceNotificationRegistrationId('a'))]);
  // The removal comes first and with the old token. The backend then no longer knows "a", so the
  // second account needs a POST after its GET.
  expect(requests).toEqual(['DELETE a Token mia', 'GET a Token oliver', 'POST a Token oliver']);
});

it('tells the time zone of a user who has none', async () => {
  const service = start();
  TestBed.inject(UserStoreFacade).setUser({ id: 1 } as User);
  await firstValueFrom(service.updateDeviceNotificationRegistrationId());
  // Read from the same source as in the service, so the test holds in whatever zone it runs.
  const { timeZone: timezone } = Intl.DateTimeFormat().resolvedOptions();
  expect(updateUser.mock.calls.map(([builder]) => builder.getBackendBody())).toEqual([{ timezone }]);
});
